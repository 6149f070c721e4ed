// The screen behind the pause button: what the hero has gained so far. While it is open nothing
// gets the stage going, unless a partner plays on.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class CustomScreen;
class GameControl;
class LootDisplay;
class SkillUIControl;
class SkillUIControlMultiplayer;

class PauseScreen : public MonoAwakeSingleton<PauseScreen> {
public:
    void Init();
    static bool HoldsStage();  // nobody else plays here

    // With all that moves. What holds the stage besides the button keeps on holding it.
    void StopStage();
    void LetStageGoOn();

protected:
    void OnFrame() override;

private:
    void ShowJoystick(GameControl& stage) const;

    bool isStageStopped = false;

    Ref<CustomScreen> screen;
    Ref<LootDisplay> lootDisplay;
    Ref<SkillUIControl> singlePlayerSkillControl;
    Ref<SkillUIControlMultiplayer> PartnerSkills;
    Ref<SceneObject> loot;     // with its title
    Ref<SceneObject> warning;  // that the fight goes on
};
