#include "game/multiplayer/CoopStatsController.h"

#include "engine/SceneObject.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(CoopStatsController, Component)
ANYBODY_CALLS(CoopStatsController, IncreaseMeleeResistanceCoop,
              IncreasePlayerAttackSpeedByPercentage, IncreasePlayerDamageByPercentage,
              IncreaseRangedResistanceCoop)

void CoopStatsController::OnCreate() {
    photonView = object->Get<NetworkView>();
}

static float PercentageOf(float value, float percentage) {
    return value * std::clamp(percentage, 1.0f, 100.0f) / 100;
}

void CoopStatsController::IncreasePlayerDamageByPercentage(float percentage, bool add) {
    if (!Player::Instance) return;
    int& damage = Player::Instance->Stats()->CurrentDamage;
    int change = TruncateToInt(PercentageOf(float(damage), percentage));
    damage += add ? change : -change;
}

void CoopStatsController::IncreasePlayerAttackSpeedByPercentage(float percentage, bool add) {
    if (!Player::Instance) return;
    float& speed = Player::Instance->Stats()->AttackSpeed;
    float change = PercentageOf(speed, percentage);
    speed += add ? change : -change;
    Player::Instance->UpdateAttackSpeed();
}

void CoopStatsController::IncreaseMeleeResistanceCoop(int amount, bool add) {
    ChangeResistance(DamageType::MELEE, amount, add);
}
void CoopStatsController::IncreaseRangedResistanceCoop(int amount, bool add) {
    ChangeResistance(DamageType::RANGED, amount, add);
}

void CoopStatsController::ChangeResistance(DamageType type, int amount, bool add) {
    auto* store = Player::Instance
                      ? Player::Instance->object->Get<ResistancesFromAttacksComponent>()
                      : nullptr;
    if (!store) return;
    float& resistance = store->Resistances[type];
    float change = float(amount);  // avoids overflow, whatever number the partner sends
    resistance = std::max(0.0f, resistance + (add ? change : -change));
}
