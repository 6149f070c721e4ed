// The hero in his plane: it flies as a finger is dragged, fires by itself while there is anybody to
// fight, and rises over rocks.
#pragma once

#include "game/combat/Player.h"

class NewBullet;
class QuarnPlaneDestructed;

struct QuarnPlaneParameters {
    float PropelersSpeed = 12;      // hundreds of degrees a second
    bool EnableHover = true;        // over walls:
    float HoverHightOffset = 1.2f;  // so much higher
    float HoverSpeed = 5;           // part of the way there a second, as the next ones
    float TiltAngle = 22;           // to the side to which it flies, in degrees
    float LerpHoverBodySpeed = 8;
    float LertPropelerSpeed = 10;
    Template<NewBullet> BulletPrefab;
    float MoveSpeed = 60;  // part of the finger's way a second; 60 and more: all of it
};

class QuarnPlane : public Player {
public:
    void Move() override;
    void Attack() override;
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer,
                      bool ignoreCollisionResistance) override;
    void UpdateAttackSpeed() override;

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    void InstantiateRightHead();
    Vector3 Drag() const;  // how far the finger has gone in this frame
    void Tilt();
    void RotatePropelers();
    void Hover();
    bool IsOverWall(float back, float forward, float down) const;
    void DeathSituation();
    void Leave();

    QuarnPlaneParameters _hovercraftInfo;
    Ref<SceneObject> _headParent;  // the chosen hero's head comes there
    Ref<SceneObject> _hoverBody;
    std::vector<Ref<SceneObject>> _propelerHolders, _propelers;
    Ref<QuarnPlaneDestructed> _quarnPlaneDestructed;  // its wreck

    bool _attackSwitch = false;     // there is somebody to fight
    float _currentAttackSpeed = 0;  // seconds until the next shot
    bool _victory = false;          // it flies out of the level
    float _currentMoveSpeedOfBackground = 0;
    float _collisionResistanceTimerReset = 0;
    float _hoverUp = 0, _hoverDown = 0;  // heights over walls and land
    bool _wallDetect = false;
    float _prevXPosition = 0;
    float _tiltTime = 0;  // seconds without a move to the side
    float _tilt = 0;      // of its body, in degrees; it turns there
};
