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
    int heal = CutToInt(float(stats.MaxHealth) * stats.BloodthirstPercentage);
    if (heal >= 1)
        UITextControl::ShowText(*this, Vector3::One(), {0, 1, 0, 1}, "+" + std::to_string(heal));
    stats.CurrentHP = std::clamp(stats.CurrentHP + heal, 0, std::max(stats.MaxHealth, 0));
}
