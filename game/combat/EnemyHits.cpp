#include "engine/Layers.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/combat/Arena.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/Walls.h"
#include "game/services/ParticleManager.h"
#include "game/stage/Roster.h"

void EnemyBehavior::SetFire() {
    EnemyParameters& stats = *Stats();
    stats.TimeForFire -= FrameTime();
    if (stats.TimeForFire > 0) return;
    stats.TimeForFire = stats._ResetTimeForFire;
    stats.FireSpawnPos = Chance().OnUnitSphere() * stats.RadiusForFireToSpawn;
    SceneObject* fire = ParticleManager::GetParticle("BossDeathFireEffect").gameObj.Get();
    if (!fire) return;
    Vector3 middle =
        stats.FireEffectPosition->Position() + Vector3::Up() * stats.CentarForRadiusOfExplosion;
    fire->SetPosition(middle + stats.FireSpawnPos);
    fire->SetParent(stats.FireEffectPosition.Get());
}

void EnemyBehavior::Knockback(const CharacterBehavior* by) {
    StopRoutine(_knockbackCoroutine);
    if (!by) by = Player::Instance.Get();
    if (object->IsActive())
        _knockbackCoroutine = StartRoutine(ApplyKnockback(by ? by->object->Position() : Vector3{}));
}

bool EnemyBehavior::IsBlocked(Vector3 place) const {
    return Physics::CheckSphere(place, 0.4f, Obstacles);
}

Vector3 EnemyBehavior::KeepInArena(Vector3 place) const {
    return Arena(KnockbackEdgeOffset).Clamp(place);
}

// Keeps enemies that chase the same hero from piling up in one spot.
void EnemyBehavior::KeepApart() {
    auto radius = [](const SceneObject& enemy) {
        SphereCollider* body = enemy.Get<SphereCollider>();
        return body ? body->Radius() : 0;
    };
    if (!Roster::Present) return;
    Vector3 place = object->Position(), push;
    float side = 0.01f;  // separates two enemies at exactly the same position
    for (auto& [other, enemy] : Roster::Present->EnemyDictionary) {
        if (other == object) side = -side;
        if (!other || other == object || enemy->IsFlying != IsFlying) continue;
        Vector3 away = (place - other->Position()).Flat();
        if (away == Vector3{}) away.x = side;
        float overlap = radius(*object) + radius(*other) - away.Length();
        if (overlap > 0) push += away.Normalized() * overlap;
    }
    if (push == Vector3{}) return;
    Vector3 next = KeepInArena(MoveTowards(place, place + push, StepLength() * 0.6f));
    if (IsFlying || !IsBlocked(next)) object->SetPosition(next);
}

// Slows down gradually, and slides along walls.
Routine EnemyBehavior::ApplyKnockback(Vector3 from) {
    EnemyParameters& stats = *Stats();
    stats.Knockback = 0;
    if (!Player::Instance || !HasArena() || !body) {
        stats.Knockback = 1;
        co_return;
    }
    Vector3 push = (object->Position() - from).Normalized().Flat();
    float time = Player::Instance->Stats()->KnockbackTime,
          force = Player::Instance->Stats()->KnockbackForce;
    Ref<Agent> agent = object->Get<Agent>();
    for (float timeLeft = time; timeLeft > 0 && HasKnockback && HasArena();
         timeLeft -= FrameTime()) {
        if (agent) agent->velocity = {};
        Vector3 place = object->Position();
        float step = FrameTime() * (timeLeft / time) * force / body->mass;
        Vector3 next = place + push * step;
        if (!IsFlying && IsBlocked(next)) {
            auto wall =
                Physics::Raycast(place + Vector3{0, 0.01f, 0}, push, 2, Obstacles, Triggers::Pass);
            if (wall) push = ProjectOnPlane(push, wall->normal);
            next = place + push * step;
            if (IsBlocked(next)) next = place;
        }
        object->SetPosition(KeepInArena(next));
        co_await NextFrame();
    }
    stats.Knockback = 1;
}
