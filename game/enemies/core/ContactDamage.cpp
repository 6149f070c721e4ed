#include "game/enemies/core/ContactDamage.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/EscortTarget.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/Player.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE_ENUM(ContactStat, CurrentDamage, CollisionDamage)
DESCRIBE_ENUM(ContactStay, Nobody, Hero, Toucher)
DESCRIBE_ENUM(ContactReset, Humans, Hero, Anybody)
DESCRIBE(ContactDamage, Component, Stat, Least, WhileStaying, TimeToAttackWhenStay, ResetBy,
         NeedsHealth, HurtsBot, CountsInPauses, ThreatKey)
DESCRIBE(FrostContactDamage, ContactDamage, FrozeDuration, FrozeTicks)

void ContactDamage::OnFirstFrame() {
    enemy = object->GetInParents<EnemyBehavior>();
    const EnemyParameters& stats = *enemy->Stats();
    int resistance = Player::Instance ? Player::Instance->CollisionDamageResistance : 0;
    bool isCurrent = Stat == ContactStat::CurrentDamage;
    damage =
        std::max((isCurrent ? stats.CurrentDamage : stats.CollisionDamage) - resistance, Least);
    timeLeft = timeLeftForEscorted = TimeToAttackWhenStay;
    if (!ThreatKey.empty()) WarnBot(*object, ThreatKey);
}

bool ContactDamage::IsHarmless() const {
    return !enemy || (NeedsHealth && enemy->Stats()->CurrentHP < 1);
}

std::shared_ptr<Damage> ContactDamage::CreateDamage() const {
    return std::make_shared<CollisionDamage>(damage);
}

void ContactDamage::Hit(PlayerBehavior* player) {
    if (player) player->OnTakeDamage(CreateDamage(), enemy, false);
}

void ContactDamage::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = HurtsBot ? OwningPlayer(*other) : OwningHuman(*other);
    if (!player || IsHarmless()) return;
    Hit(player);
    OnEntryHit(*player);
}

void ContactDamage::OnTriggerStay(Collider* other) {
    auto* escorted = other->object->Get<EscortTarget>();
    if (WhileStaying == ContactStay::Nobody || (!escorted && !IsHero(*other)) || IsHarmless())
        return;
    if (IsStagePaused() && !CountsInPauses) return;
    float& wait = escorted ? timeLeftForEscorted : timeLeft;
    wait -= FrameTime();
    if (wait > 0) return;
    wait = TimeToAttackWhenStay;
    if (IsStagePaused()) return;
    if (escorted) return Hit(escorted);
    Hit(WhileStaying == ContactStay::Hero ? Player::Instance.Get() : OwningHuman(*other));
}

void ContactDamage::OnTriggerExit(Collider* other) {
    if (other->object->Get<EscortTarget>()) timeLeftForEscorted = TimeToAttackWhenStay;
    bool isReset =
        ResetBy == ContactReset::Anybody ||
        (ResetBy == ContactReset::Hero ? IsHero(*other) : OwningHuman(*other) != nullptr);
    if (isReset) timeLeft = TimeToAttackWhenStay;
}

void FrostContactDamage::CheckContent(ContentReport& report) const {
    report.Check(FrozeTicks >= 1 && FrozeDuration > 0,
                 "FrozeTicks must be at least 1, FrozeDuration above 0");
}

std::shared_ptr<Damage> FrostContactDamage::CreateDamage() const {
    return std::make_shared<FrostDamage>(FrozeDuration, enemy->Stats()->CurrentDamage / FrozeTicks,
                                         FrozeDuration / float(FrozeTicks), 1.0f, 25.0f);
}

void FrostContactDamage::OnEntryHit(PlayerBehavior& player) {
    ParticleManager::ShowOn("SlowEffect", *player.object, FrozeDuration);
}
