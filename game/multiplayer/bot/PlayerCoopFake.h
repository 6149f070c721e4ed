// No scene of the game uses these: the earlier bot partner. It checks for shots and enemies every
// now and then, walks from tile to tile, and isn't told about enemies' attacks.
#pragma once

#include "engine/Math.h"
#include "game/multiplayer/BotPartner.h"

class PlayerCoopFake : public BotPartner {
public:
    static inline Ref<PlayerCoopFake> Instance;

    void CanTapLevelUp() override { LevelingUp = true; }
    void OnStageStart() override;

protected:
    void OnCreate() override;

private:
    enum class Condition { Nearest, Farrest, EnemyCount };
    using Directions = std::initializer_list<int>;  // as in EnumToMovementDirectionCovertor

    void Act() override;
    void BeginMoving() override;
    void Rest() override;
    void OnPauseChanged(bool isPaused) override;
    void OnDowned() override;
    void OnRevived() override;

    void Walk();
    void Fight();
    void StopAndEnter(FakeCoopPlayerState state);
    bool IsTrapAhead() const;
    bool StepOutOfShot();
    bool StepAwayFromEnemy();
    bool MoveToLineOfSight(const SceneObject& enemy);
    bool StepTo(Vector3 position);
    Vector3 CalculateDestination(int shortest, int longest, Vector3 from, Condition condition,
                                 Vector3 reference, Directions directions) const;

    FakeCoopPlayerState _currentState = FakeCoopPlayerState::Idle;
    bool _enemyLayerTrigger = false;  // is stepping aside, and ignores other threats

    // Seconds between two checks, and their radius.
    float DetectBulletTime = 0.25f, DetectEnemyTime = 0.5f;
    float RadiusOfBulletDetect = 2.2f, RadiusOfEnemyDetect = 1.8f;
    Vector2 MoveMinMaxTime{0.8f, 1.4f}, AttackMinMaxTime{2, 4};  // until it does something else

    // Seconds left.
    float _currentDetectBulletTime = 0, _currentDetectEnemyTime = 0;
    float _moveRandomTime = 0, _attackRandomTime = 0;
    float _waitTime = 0;  // of a pause while walking
};

// Adds this bot to a stage.
class OlderPartner : public Component {
    void OnCreate() override;
};
