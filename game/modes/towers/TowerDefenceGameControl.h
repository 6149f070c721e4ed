// The stage controller of tower defence: waves march on the hero's base, and he builds towers.
// Health and damage are measured in hits, so the game is equally hard whatever the hero's
// equipment.
#pragma once

#include "game/stage/GameControl.h"

class CharacterParameters;

class TowerDefenceGameControl : public GameControl {
public:
    static int BaseDamage();  // an unequipped hero's; counts as one hit in the templates and tables

    void ScaleEnemy(EnemyParameters& stats) const override;
    Routine ShowLevelUpScreen() override;
    void OnStageEnd() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    Routine MeasureHero();
    Routine StartWaveSpawning();
    void OnWaveEnded();  // called when a wave has spawned

    bool _showMultipleSkillsScreen = false;  // several skills at once instead of one
    Ref<CharacterParameters> strength;       // the hero's, before he chose his skills
};
