// The hero in his plane. It follows a dragging finger, fires automatically while there are enemies,
// and rises over rocks.
#pragma once

#include "game/combat/Player.h"

class NewBullet;
class QuarnPlaneDestructed;

struct QuarnPlaneParameters {
    float PropelersSpeed = 12;      // hundreds of degrees per second
    bool EnableHover = true;        // rises over walls ...
    float HoverHightOffset = 1.2f;  // ... by this much
    float HoverSpeed = 5;           // lerp rate per second, as for the next two speeds
    float TiltAngle = 22;           // degrees, towards the side it flies to
    float LerpHoverBodySpeed = 8;
    float LertPropelerSpeed = 10;
    Template<NewBullet> BulletPrefab;
    float MoveSpeed = 60;  // sixtieths of the finger's movement; 60 or more follows it fully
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
    Vector3 Drag() const;  // the finger's movement in this frame
    void Tilt();
    void RotatePropelers();
    void Hover();
    bool IsOverWall(float back, float forward, float down) const;
    void DeathSituation();
    void Leave();

    QuarnPlaneParameters _hovercraftInfo;
    Ref<SceneObject> _headParent;  // where the chosen hero's head is attached
    Ref<SceneObject> _hoverBody;
    std::vector<Ref<SceneObject>> _propelerHolders, _propelers;
    Ref<QuarnPlaneDestructed> _quarnPlaneDestructed;  // its wreck

    bool _attackSwitch = false;     // there are enemies to fight
    float _currentAttackSpeed = 0;  // seconds until the next shot
    bool _victory = false;          // flying out of the level
    float _currentMoveSpeedOfBackground = 0;
    float _collisionResistanceTimerReset = 0;
    float _hoverUp = 0, _hoverDown = 0;  // heights over walls and over land
    bool _wallDetect = false;
    float _prevXPosition = 0;
    float _tiltTime = 0;  // seconds without sideways movement
    float _tilt = 0;      // the body's target angle, in degrees
};
