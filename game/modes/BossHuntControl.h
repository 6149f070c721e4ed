// The boss hunt: a look at the boss, one skill to use against him, and the fight. He stands still
// until it starts, and carries the prize that the backend has rolled for this hunt.
#pragma once

#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"

class CameraFollow;
class Item;

class BossHuntControl : public GameControl {
public:
    static int CalculateAverageEnemyHP();
    void InitializeLevelParameters() override;
    bool EndsWithBoss() const override { return true; }
    void OnSkillsChosen() override { StartRoutine(BeginFight()); }
    void StandUp() override;

protected:
    void OnFirstFrame() override;
    EndScreen* PendingResultScreen() const override;

private:
    void DisableBossBehaviorTree();
    void EnableBossBehaviorTree();
    Routine BeginFight();
    void ReceivePrize(const BackendReply& reply);
    void GivePrizeToBoss() const;
    void GrantPrize() const;
    Routine ShowBossName();
    Routine EndStage();

    Template<> skillsScreen;  // created on the run's canvas
    bool _enemyFound = false;
    Ref<EnemyBehavior> boss;
    std::shared_ptr<Item> _itemToReward;
};

// Shows the boss first; then the camera takes its place behind the hero, and the player chooses a
// skill.
class CameraBossHunt : public Component {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine DelayCameraMove();

    Vector3 _startingPosition, _targetPosition;
    float _cameraSpeed = 30;  // units per second, at most
    float _speed = 0;
    bool _startMove = false;
    Ref<CameraFollow> _cameraFollow;
};

class FlashTextControlBossHunt : public FlashTextControl {
public:
    void AnimationEvent_BoomSound() override;
};
