#include "game/bosses/snow/BearBossShots.h"

#include "engine/Clock.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/bosses/snow/BearBoss.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/Steering.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/Fuse.h"
#include "game/enemies/core/ReturningShot.h"
#include "game/enemies/core/Spinning.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(BearBossTnt, LobbedShot, Child)
DESCRIBE(BearPickaxe, StraightShot, RayDistance, MaxNumOfHits)
DESCRIBE(BearBossTrap, Component, Spikes, Sign, Delay)

// ---- Sticks ----

void BearBossTnt::SetFuse(float seconds) {
    object->Get<Fuse>()->Seconds = seconds;
}

void BearBossTnt::Land() {
    object->SetPosition(object->Position().Flat());
    object->SetRotation(Quaternion::Look(object->Forward().Flat()));
    object->Get<Body>()->isKinematic = true;
    Child->Speed = {};
    Child->object->SetLocalRotation(Quaternion::Euler(90, 0, 0));
    object->Get<Fuse>()->Light();
}

void BearBossTnt::Fly() {
    const Fuse& fuse = *object->Get<Fuse>();
    if (!fuse.HasBurst()) return LobbedShot::Fly();
    if (!fuse.Blast->IsEnabled()) object->Destroy();
}

void BearBossTnt::OnTriggerEnter(Collider* other) {
    if (PlayerBehavior* player = OwningPlayer(*other))
        player->OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
}

// ---- The pickaxe ----

void BearPickaxe::OnTriggerEnter(Collider* other) {
    if (PlayerBehavior* player = OwningPlayer(*other))
        player->OnTakeDamage(std::make_shared<RangedDamage>(Damage, Owner), Owner, true);
}

void BearPickaxe::Fly() {
    auto* bear = dynamic_cast<BearBoss*>(Owner.Get());
    if (!bear || bear->IsDead) return object->Destroy();
    if (MaxNumOfHits <= 0) {
        constexpr float reach = 0.5f;
        if (TurnToThrower(*object, *bear, reach)) return object->Destroy();
    } else if (BounceOff(*object, RayDistance)) {
        --MaxNumOfHits;
        ParticleManager::ShowAt("BearPickAxeHitEffectSnow", object->Position());
        Sound::Play("BearBoss_Pickaxe_Bounce");
    }
    StraightShot::Fly();
}

// ---- Traps ----

void BearBossTrap::SetParameters(BearBoss& bearBoss, float frozeDuration, int frozeTicks) {
    _bearBossSC = &bearBoss;
    ++bearBoss.NumOfTraps;
    _frozeDuration = frozeDuration;
    _frozeTicks = frozeTicks;
    damage = bearBoss.Stats()->CurrentDamage / frozeTicks;
}

void BearBossTrap::OnCreate() {
    object->Get<Collider>()->SetEnabled(false);
    DangerSign::Show(*Sign, Delay);
}

void BearBossTrap::OnFrame() {
    if (IsStagePaused() || (Delay -= FrameTime()) > 0) return;
    constexpr float speed = 8;
    Spikes->SetLocalPosition(MoveTowards(Spikes->LocalPosition(), {}, speed * FrameTime()));
    if (!std::exchange(isSet, true)) object->Get<Collider>()->SetEnabled(true);
}

void BearBossTrap::OnTriggerEnter(Collider* other) {
    constexpr float slowSeconds = 1, slowPercent = 25;
    PlayerBehavior* player = OwningPlayer(*other);
    if (!player) return;
    float interval = _frozeDuration / float(_frozeTicks);
    player->OnTakeDamage(
        std::make_shared<FrostDamage>(_frozeDuration, damage, interval, slowSeconds, slowPercent),
        _bearBossSC, false);
}

void BearBossTrap::OnDestroy() {
    if (_bearBossSC) --_bearBossSC->NumOfTraps;
}
