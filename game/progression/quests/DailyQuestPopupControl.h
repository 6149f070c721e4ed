// The popup with the daily quests: completed ones at the top, claimed ones at the bottom. While the
// menu is open, it also checks whether a new day has brought new ones.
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
    void RefreshPopup();  // call after any change to the quests
    void SendXP(const SceneObject& place);

    // For developers: log the state of the chests and quests.
    void ProgressBarButton();
    void QuestBarButton();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void Rise();
    Routine Settle();
    Routine WatchForNewDay();

    Template<DailyQuestUI> _dailyQuestUI;
    Ref<Rect> _content;
    Ref<Label> _resetText;
    Ref<Label> locked;  // shown if there are no quests
    Ref<DailyQuestProgressBarControl> progressBar;
    Ref<RewardImageInstantiator> flights;

    std::vector<Ref<DailyQuestUI>> _dailyQuestUIs;
    RoutineHandle settling;
};
