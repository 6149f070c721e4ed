// The stage controller of tower defence: waves march on the hero's base, and he builds towers. All
// health and damage there count in hits, so that everybody plays the same game, whatever he wears.
#pragma once

#include "game/stage/GameControl.h"

class CharacterParameters;

class TowerDefenceGameControl : public GameControl {
public:
    static int BaseDamage();  // of a hero without items: one hit in the templates and tables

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
    void OnWaveEnded();  // it has come

    bool _showMultipleSkillsScreen = false;  // several skills at once, in place of one
    Ref<CharacterParameters> strength;       // the hero's, before he chose his skills
};
