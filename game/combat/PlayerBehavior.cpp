#include "game/combat/PlayerBehavior.h"

#include "game/combat/PlayerParameters.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/InGameEvents.h"
#include "game/skills/SkillControl.h"
#include "game/stage/UITextControl.h"

DESCRIBE(PlayerBehavior, CharacterBehavior)

void PlayerBehavior::OnCreate() {
    CharacterBehavior::OnCreate();
    SkillControl = object->Get<::SkillControl>();
    PlayerObservable = object->Get<::PlayerObservable>();
    WeaponInHand = object->Get<Weapon>();
}

PlayerParameters* PlayerBehavior::Stats() const {
    return static_cast<PlayerParameters*>(&*CharacterParameters);
}

void PlayerBehavior::OnEnable() {
    InGameEvents::OnEnemyDie.Add(this, &PlayerBehavior::StealLife);
}
void PlayerBehavior::OnDisable() {
    InGameEvents::OnEnemyDie.Remove(this, &PlayerBehavior::StealLife);
}

void PlayerBehavior::StealLife(EnemyBehavior*) {
    PlayerParameters& stats = *Stats();
    if (stats.CurrentHP < 1) return;  // the dead stay dead
    int heal = TruncateToInt(float(stats.MaxHealth) * stats.BloodthirstPercentage);
    constexpr double interval = 0.3;  // seconds; keeps texts from piling up when a whole wave dies
    if (heal >= 1 && GameTime() - _lastStealTextTime >= interval) {
        UITextControl::ShowText(*this, Vector3::One() * 0.8f, UITextControl::Gain, Text("+", heal));
        _lastStealTextTime = GameTime();
    }
    stats.CurrentHP = std::clamp(stats.CurrentHP + heal, 0, std::max(stats.MaxHealth, 0));
}
