// The pause screen: shows what the hero has gained so far. While it is open, the stage stays
// paused, unless a partner plays on.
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
    static bool PausesStage();  // true if there is no partner

    // Includes all animators and particle effects. Other reasons for a pause stay in force.
    void FreezeStage();
    void UnfreezeStage();

protected:
    void OnFrame() override;

private:
    void ShowJoystick(GameControl& stage) const;

    bool isStageFrozen = false;

    Ref<CustomScreen> screen;
    Ref<LootDisplay> lootDisplay;
    Ref<SkillUIControl> singlePlayerSkillControl;
    Ref<SkillUIControlMultiplayer> PartnerSkills;
    Ref<SceneObject> loot;     // the loot display and its title
    Ref<SceneObject> warning;  // says that the fight goes on
};
