// Locks an event's card until the player has got far enough and the event's rooms are available.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "game/backend/records/Offers.h"

class Label;

struct EventUnlockControlData {
    int EventID = 0;
    int ChapterID = 0;  // which the player must have reached
};

class EventUnlockControl : public Component {
public:
    void SetUnlockText(const GamesparksData::EventParameters& event);

private:
    std::vector<EventUnlockControlData> EventUnlockControlDatas;  // unlisted events need no chapter
    Ref<SceneObject> Panel, EnterButton;
    Ref<Label> UnlockText;
};
