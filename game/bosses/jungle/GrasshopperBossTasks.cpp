#include "engine/Random.h"
#include "game/GameSettings.h"
#include "game/bosses/jungle/GrasshopperBoss.h"
#include "game/combat/Arena.h"
#include "game/combat/Player.h"
#include "game/combat/Steering.h"
#include "game/enemies/core/EnemyTask.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/stage/ResourcesManager.h"

// Crouches for a leap, unless he has leapt often enough or a player is down.
class GrasshopperBossJumpAnimAction : public EnemyTask<GrasshopperBoss> {
public:
    int MaxJumpCounter = 3;

private:
    void OnStart() override {
        int maxLeaps = GameSettings::IsSinglePlayer() ? MaxJumpCounter : 1;
        SceneObject* target = enemy->FindClosestVisiblePlayer();
        bool mayJump = target && !IsAnyPlayerDown() && ++enemy->JumpCounter <= maxLeaps;
        if (!mayJump) return Refuse();
        enemy->SetTarget(target, 180);
        enemy->StartJumpAnim();
    }
    TaskStatus OnTick() override {
        return enemy->FinishedAnimation ? TaskStatus::Success : TaskStatus::Running;
    }
    static bool IsAnyPlayerDown() {
        return Player::IsDown() ||
               (ResourcesManager::Instance && ResourcesManager::IsPartnerDead());
    }
};

// Lays an egg at the other end of the arena, unless two little Hoppers are alive.
class GrasshopperBossInstantiateSpawner : public TimedTask<GrasshopperBoss> {
public:
    float Timer = 1;  // seconds before he goes on

private:
    void OnStart() override {
        enemy->JumpCounter = 0;
        timeLeft = Timer;
        if (enemy->CountOfLittleGrasshoppers >= 2) return Refuse();
        enemy->StartInstantiate(ChoosePlace());
    }
    Vector3 ChoosePlace() const {
        Area arena = Arena(2);
        bool isFar = object->Position().z >= (arena.from.z + arena.to.z) / 2;
        float depth = Chance().Range(0.0f, 1.0f);
        return {Chance().Range(arena.from.x, arena.to.x), 0,
                isFar ? arena.from.z + depth : arena.to.z - depth};
    }
};

class GrasshopperBossShootAction : public EnemyTask<GrasshopperBoss> {
public:
    float RotationSpeed = 40;  // degrees a second, while he fires

private:
    void OnStart() override {
        enemy->JumpCounter = 0;
        SceneObject* target = enemy->FindClosestVisiblePlayer();
        if (!target) return Refuse();
        enemy->SetTarget(target, 180);
        enemy->StartShoot(RotationSpeed);
    }
    TaskStatus OnTick() override {
        return enemy->ShootActionActive ? TaskStatus::Running : TaskStatus::Success;
    }
    bool MustResume() const override { return enemy && enemy->ShootActionActive; }
};

DESCRIBE(GrasshopperBossJumpAnimAction, TreeTask, MaxJumpCounter)
DESCRIBE(GrasshopperBossInstantiateSpawner, TreeTask, Timer)
DESCRIBE(GrasshopperBossShootAction, TreeTask, RotationSpeed)
