// The stage controller of the cart escort: a cart is to be brought through the army's barricades.
// It rolls only while somebody is near, and with it the run is lost.
#pragma once

#include "game/stage/GameControl.h"

// However strong the hero is, so many hits it takes.
struct SpecificEnemyScaleInfo {
    int ID = 0;               // of the enemy
    int HitsToKill = 18;      // the cart, and a third of them the hero
    int HitsToGetKilled = 3;  // by the hero
};

class CartDefenceGameControl : public GameControl {
public:
    std::vector<Ref<class WaveTriggerCartDefence>> WaveTriggerCartDefence;

    void ScaleEnemy(EnemyParameters& stats) const override;
    Routine ShowLevelUpScreen() override;
    bool IsStageFinished() const override;
    bool HasWaves() const override { return true; }
    void OnStageEnd() override;
    // The cart belonged to the room that two have shared, and goes with it, too.
    void ReinstantiateEnemies() override;
    void ReinstantiateCart(Vector3 position, Quaternion rotation, float movementSpeed,
                           int currentHP, int currentPointIndex);

protected:
    bool AreAllBeaten() const override { return false; }  // others come as long as the cart rolls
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
    bool _showMultipleSkillsScreen = true;  // several skills at once, in place of one
    bool hasBegun = false;                  // the first skills are chosen
    bool _cartStartedMoving = false;
};
