// The popup with the quests of the day: done ones on top, claimed ones at the bottom. As long as
// the menu is there it also looks whether the next day has brought new ones.
#pragma once

#include "engine/Template.h"
#include "game/services/MonoAwakeSingleton.h"

class DailyQuestProgressBarControl;
class DailyQuestUI;
class Label;
class Rect;
class RewardImageInstantiator;

class DailyQuestPopupControl : public MonoAwakeSingleton<DailyQuestPopupControl> {
public:
    void RefreshPopup();  // after each change of the quests
    void SendXP(const SceneObject& place);

    // For the game's makers: what is shown, and what the backend thinks of it.
    void ProgressBarButton();
    void QuestBarButton();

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
    Ref<DailyQuestProgressBarControl> progressBar;
    Ref<RewardImageInstantiator> flights;

    std::vector<Ref<DailyQuestUI>> _dailyQuestUIs;
    RoutineHandle settling;
};
