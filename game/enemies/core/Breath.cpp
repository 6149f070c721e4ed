#include "game/enemies/core/Breath.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "engine/rendering/ParticleEffect.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/OwningPlayer.h"
#include "game/combat/PlayerBehavior.h"
#include "game/enemies/core/WarnBot.h"
#include "game/services/ParticleManager.h"

DESCRIBE_ENUM(BreathKind, Fire, Frost)
DESCRIBE(Breath, Component, Kind, Duration, Ticks, Delay, IsTouch)

void Breath::CheckContent(ContentReport& report) const {
    report.Check(Ticks >= 1 && Duration > 0, "Ticks must be at least 1, Duration above 0");
}

void Breath::OnFirstFrame() {
    enemy = object->GetInParents<EnemyBehavior>();
}

void Breath::Begin() {
    object->GetInChildren<ParticleEffect>()->Play();
    enableRoutine = StartRoutine(EnableAfterDelay());
    WarnBot(*object, "Breath");
}

Routine Breath::EnableAfterDelay() {
    co_await enemy->ActiveSeconds(Delay);
    object->Get<Collider>()->SetEnabled(true);
}

void Breath::End() {
    StopRoutine(enableRoutine);
    object->GetInChildren<ParticleEffect>()->Stop();
    object->Get<Collider>()->SetEnabled(false);
}

void Breath::OnTriggerEnter(Collider* other) {
    PlayerBehavior* player = OwningPlayer(*other);
    if (!player || enemy->Stats()->CurrentHP <= 0) return;
    constexpr float slowPercent = 25;  // percent
    int damage = enemy->Stats()->CurrentDamage / Ticks;
    float interval = Duration / float(Ticks);
    bool isFire = Kind == BreathKind::Fire;
    std::shared_ptr<Damage> harm;
    if (isFire)
        harm = std::make_shared<BlazeDamage>(damage, interval, Duration);
    else
        harm = std::make_shared<FrostDamage>(Duration, damage, interval, Duration, slowPercent);
    player->OnTakeDamage(harm, enemy, !IsTouch);
    ParticleManager::ShowOn(isFire ? "PlayerBlazeDamageEffect" : "SlowEffect", *player->object,
                            Duration);
}
