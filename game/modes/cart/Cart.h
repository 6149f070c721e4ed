// The cart of the cart escort. It follows its rails while a player is near, drills through what
// blocks them, and races on once that is broken. Hits knock crystals off it; fetching them gives
// the cart back the health it has lost.
#pragma once

#include "engine/Math.h"
#include "engine/Template.h"
#include "game/combat/EscortTarget.h"

class BlueCircleCartDefence;
class CartAnimations;
class CartDefenceObstacle;
class DamageControl;
class LostCrystal;
class Player;

class Cart : public EscortTarget {
public:
    static inline Ref<Cart> Instance;

    bool Reinstantiate = false;  // replaces another cart, and keeps its given position and health
    bool ArrivedAtEnd = false;

    void StartMove() { _movementSpeed = _movementSpeedReset; }
    void StopMove() { _movementSpeed = 0; }
    float GetMovementSpeed() const { return _movementSpeedReset; }  // the usual one, even at rest
    void SetMovementSpeed(float speed) { _movementSpeed = speed; }
    int GetCurrentPointIndex() const { return _currentPointIndex; }
    void SetCurrentPointIndex(int index) { _currentPointIndex = index; }
    bool CartMove() const { return _canMove; }  // a player is near
    bool IsDrilling() const;
    bool IsWaiting() const override { return !CartMove() && !IsDrilling(); }
    float PathProgress() const;  // from 0 to 1

    void AttackObstacle(CartDefenceObstacle& obstacle);
    void Race();  // rolls faster for a while, after a barricade has been broken
    bool IsRacing() const { return _raceLeft > 0; }
    void TakeBack(int health);  // with a fetched crystal, whose light damages enemies nearby

    void Move() override {}
    void Attack() override {}
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;

private:
    void ScaleToHero(const Player& hero);
    Routine ConfigurePath();
    void InitializePositionsToFollow(const std::vector<Vector3>& positions);
    void LookForPlayers();
    void HideName();
    void Roll();
    void AttackObstacle();
    void LoseCrystals();
    Vector3 PlaceForCrystal() const;
    void StrikeHard(const SceneObject& enemy, DamageControl& health) const;
    void Discharge();
    void ShowLoad();
    void BreakApart();

    float _movementSpeed = 1;  // units per second
    float _movementSpeedReset = 1;
    float _rotationSpeed = 4;  // fraction of the remaining turn, per unit travelled
    float _radius = 3;         // a player must be this close
    int _pathIndexToFollow = 0;
    Ref<SceneObject> _drill, _drillTip;
    float _drillRotationSpeed = 720, _blueIndicatorRotateSpeed = 30;  // degrees per second
    Ref<CartAnimations> _cartAnimations;
    Template<> _cartDestructedPrefab;
    Template<LostCrystal> crystal;
    int crystals = 12;            // that it carries
    float resistanceTime = 0.5f;  // seconds of invulnerability after a hit
    float dischargeRadius = 4;
    Ref<SceneObject> load;   // shrinks with the cart's health
    Ref<SceneObject> steam;  // shown while it races
    Ref<SceneObject> smoke;  // shown when its health is low
    float raceSpeed = 3;     // units per second
    float raceSeconds = 2;

    std::vector<Vector3> _positionsToFollow;
    int _currentPointIndex = 0;
    bool _canMove = false;
    Ref<CartDefenceObstacle> _obstacleToAttack;
    float _timeForAttacking = 0;  // seconds until the drill's next hit
    float _raceLeft = 0;          // seconds
    Ref<BlueCircleCartDefence> _blueCircleCartDefence;
    double _invulnerableUntil = 0;
    int _lastHealth = 0, _healthLost = 0;  // in the last frame; lost since the last crystal fell
};
