// The stage controller of tower defence: waves march on the hero's base, and he builds towers. All
// health and damage there count in hits, so that everybody plays the same game, whatever he wears.
#pragma once

#include "game/stage/GameControl.h"

class TowerDefenceGameControl : public GameControl {
public:
    static int BaseDamage();  // of a hero without items: one hit in the templates and tables

    Routine ShowLevelUpScreen() override;
    void OnStageEnd() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    Routine StartWaveSpawning();
    void OnWaveEnded();  // it has come
    Routine ScaleEnemies();

    bool _showMultipleSkillsScreen = false;  // several skills at once, in place of one
    ObjectMap<SceneObject, Ref<EnemyBehavior>> _scaledEnemies;
};
