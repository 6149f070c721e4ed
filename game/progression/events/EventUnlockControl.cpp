#include "game/progression/events/EventUnlockControl.h"

#include <algorithm>

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/stage/Chapters.h"
#include "game/stage/SceneControl.h"

DESCRIBE(EventUnlockControlData, void, EventID, ChapterID)
DESCRIBE(EventUnlockControl, Component, EventUnlockControlDatas, Panel, UnlockText, EnterButton)

void EventUnlockControl::SetUnlockText(const GamesparksData::EventParameters& event) {
    auto data =
        std::ranges::find(EventUnlockControlDatas, event.ID, &EventUnlockControlData::EventID);
    int chapter = data == EventUnlockControlDatas.end() ? 0 : data->ChapterID;
    bool isAvailable = SceneControl::DoLevelsExist(event.Levels);
    bool isOpen = isAvailable && chapter <= GamesparksData::PlayerData.MapProgress.Chapter;
    Panel->SetActive(!isOpen);
    EnterButton->SetActive(isOpen);
    auto text = LocalizationController::GetSingleText;
    UnlockText->SetText(isAvailable
                            ? StringExtension::Replace(text("Event_Reach_World"), "#NUMBER#",
                                                       Text(ChapterNumber(chapter)))
                            : text("Common_Coming_Soon"));
}
