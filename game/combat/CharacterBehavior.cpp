#include "game/combat/CharacterBehavior.h"

#include "game/combat/CharacterParameters.h"
#include "game/combat/DamageText.h"
#include "game/multiplayer/NetworkView.h"
#include "game/services/PrefabManager.h"

DESCRIBE(CharacterBehavior, Component, ShowText)

void CharacterBehavior::OnCreate() {
    photonView = object->Get<NetworkView>();
    CharacterParameters = object->Get<::CharacterParameters>();
}

void CharacterBehavior::OnTakeDamage(std::shared_ptr<Damage>, Ref<CharacterBehavior>, bool) {}

void CharacterBehavior::ShowText(std::string, Vector3 scale, float red, float green, float blue,
                                 float alpha, std::string text, float lifetime) {
    if (!PrefabManager::Instance) return;
    DamageText* floating = PrefabManager::Instance->InstantiateDamageText(
        *this, scale, {red, green, blue, alpha}, text);
    if (floating && lifetime >= 0) floating->Lifetime = lifetime;
}
