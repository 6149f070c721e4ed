#include "game/progression/events/DailyEvent.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksLoad.h"
#include "game/progression/events/CustomEvent.h"
#include "game/services/Timer.h"
#include "game/stage/SceneControl.h"

DESCRIBE(DailyEventImageData, void, ID, Icon, sign)
DESCRIBE(DailyEvent, Component, _eventSequenceName, _dailyEventImages, _image, sign, _customEvent,
         timer, _timerText)

using GamesparksData::ServerTime;

static constexpr int SecondsPerDay = 24 * 60 * 60;

// Chooses the event before the card's first frame, which reads its ID.
void DailyEvent::OnCreate() {
    SetActiveImages();
}
void DailyEvent::OnFirstFrame() {
    StartRoutine(WatchForNewDay());
}
// The search for a partner hides the menu's pages, which ends their routines.
void DailyEvent::OnEnable() {
    if (HasStarted()) OnFirstFrame();
}

static bool CanBePlayed(int eventID) {
    auto event = GamesparksData::EventParametersGS.find(eventID);
    return event != GamesparksData::EventParametersGS.end() &&
           SceneControl::DoLevelsExist(event->second.Levels);
}

const DailyEventImageData* DailyEvent::FindImageData(int eventID) const {
    auto found = std::ranges::find(_dailyEventImages, eventID, &DailyEventImageData::ID);
    return found == _dailyEventImages.end() ? nullptr : &*found;
}

// If the rooms of today's event aren't available yet, the next event that has some takes its place.
void DailyEvent::SetActiveImages() {
    auto sequence = GamesparksData::DailyEventsGS.find(_eventSequenceName);
    if (!IsSignedIn() || sequence == GamesparksData::DailyEventsGS.end()) return;
    std::vector<GamesparksData::DailyEventData> events = sequence->second.Events;
    std::erase_if(events, [this](auto& event) {
        bool isUnknown = !FindImageData(event.ID);
        if (isUnknown && event.IsActive) LogError("Data is null: ", event.ID);
        return isUnknown;
    });
    auto today = std::find_if(events.rbegin(), events.rend(), [](auto& e) { return e.IsActive; });
    if (today == events.rend()) return;
    std::rotate(events.begin(), today.base() - 1, events.end());
    auto shown = std::ranges::find_if(events, [](auto& event) { return CanBePlayed(event.ID); });
    timer->SetActive(shown != events.end());
    if (shown == events.end()) shown = events.begin();
    _customEvent->ID = shown->ID;
    _image->sprite = FindImageData(shown->ID)->Icon;
    sign->sprite = FindImageData(shown->ID)->sign;
}

Routine DailyEvent::WatchForNewDay() {
    while (true) {
        _timerText->SetText(
            Timer(SecondsPerDay - int(ServerTime / 1000 % SecondsPerDay)).LargestUnits());
        co_await Seconds(1);
        GamesparksLoad::LoadNewDay("DAILYEVENTS", [self = Ref(this)] {
            if (!self) return;
            self->SetActiveImages();
            self->_customEvent->Show();
        });
    }
}
