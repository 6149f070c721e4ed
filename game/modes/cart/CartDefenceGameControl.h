// The stage controller of the cart escort: a cart has to be brought through the army's barricades.
// It rolls only while a player is near, and if it is destroyed, the run is lost.
#pragma once

#include "game/stage/GameControl.h"

// The numbers of hits needed, however strong the hero is.
struct SpecificEnemyScaleInfo {
    int ID = 0;           // of the enemy
    int HitsToKill = 18;  // the enemy's hits that destroy the cart; a third as many kill the hero
    int HitsToGetKilled = 3;  // the hero's hits to kill the enemy
};

class CartDefenceGameControl : public GameControl {
public:
    std::vector<Ref<class WaveTriggerCartDefence>> WaveTriggerCartDefence;

    void ScaleEnemy(EnemyParameters& stats) const override;
    Routine ShowLevelUpScreen() override;
    bool IsStageFinished() const override;
    bool HasWaves() const override { return true; }
    void OnStageEnd() override;
    // The cart belonged to the shared room and disappears with it, so it is also recreated.
    void ReinstantiateEnemies() override;
    void ReinstantiateCart(Vector3 position, Quaternion rotation, float movementSpeed,
                           int currentHP, int currentPointIndex);

protected:
    bool AreAllEnemiesBeaten() const override { return false; }  // more come while the cart rolls
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDisable() override;

private:
    void CreateCart() const;
    void LevelUpScreenClosed() { hasBegun = true; }
    Routine WaitForSeconds(Vector3 position, Quaternion rotation, float movementSpeed,
                           int currentHP, int currentPointIndex);
    static Routine LetRoll();

    Template<class Cart> _cart;
    SpecificEnemyScaleInfo usualEnemy;
    std::vector<SpecificEnemyScaleInfo> otherEnemies;
    bool _showMultipleSkillsScreen = true;  // lets the player choose several skills, not just one
    bool hasBegun = false;                  // the first skills have been chosen
    bool _cartStartedMoving = false;
};
