#include "game/combat/CharacterBehavior.h"

#include "game/combat/CharacterParameters.h"
#include "game/multiplayer/NetworkView.h"

DESCRIBE(CharacterBehavior, Component)

void CharacterBehavior::OnCreate() {
    photonView = object->Get<NetworkView>();
    CharacterParameters = object->Get<::CharacterParameters>();
}

void CharacterBehavior::OnTakeDamage(std::shared_ptr<Damage>, Ref<CharacterBehavior>, bool) {}
