// The popup with the quests of the day: done ones on top, claimed ones at the bottom. As long as
// the menu is there it also looks whether the next day has brought new ones.
#pragma once

#include "engine/Template.h"
#include "game/services/MonoAwakeSingleton.h"

class DailyQuestUI;
class Label;
class Rect;

class DailyQuestPopupControl : public MonoAwakeSingleton<DailyQuestPopupControl> {
public:
    void RefreshPopup();  // after each change of the quests

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void Rise();
    Routine Settle();
    Routine FollowDays();

    Template<DailyQuestUI> _dailyQuestUI;
    Ref<Rect> _content;
    Ref<Label> _resetText;
    Ref<Label> locked;  // in place of the quests

    std::vector<Ref<DailyQuestUI>> _dailyQuestUIs;
    RoutineHandle settling;
};
