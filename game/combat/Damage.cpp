#include "game/combat/Damage.h"

#include "engine/Describe.h"
#include "engine/Log.h"
#include "game/GameSettings.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/PlayerBehavior.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/services/LocalizationController.h"
#include "game/stage/UITextControl.h"

DESCRIBE(Damage, void)

int DamageRules::ReduceAmount(int amount, float value) {
    return std::max(1, amount - RoundToInt(float(amount) * value));
}

void DamageRules::SubtractHealth(CharacterBehavior& target, int amount) {
    target.CharacterParameters->CurrentHP -= amount;
}

void DamageRules::ShowNumber(CharacterBehavior& at, int amount, Color color, float scale) {
    UITextControl::ShowText(at, Vector3::One() * scale, color, Text("-", amount));
}

void DamageRules::ShowWord(CharacterBehavior& at, const char* key, Color color) {
    UITextControl::ShowText(at, Vector3::One(), color, LocalizationController::GetSingleText(key));
}

void DamageRules::ReplicateDamage(CharacterBehavior& target, int amount, bool isTick) {
    if (GameSettings::IsSinglePlayer()) return;
    PhotonNetworkExtension::RPC("DealDamage", RpcTarget::Others, {amount, isTick},
                                target.photonView);
}

bool DamageRules::IsPlayerSide(const CharacterBehavior* character) {
    return dynamic_cast<const PlayerBehavior*>(character) != nullptr;
}
