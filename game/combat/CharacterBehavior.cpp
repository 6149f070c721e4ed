#include "game/combat/CharacterBehavior.h"

#include "engine/Log.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/combat/CharacterParameters.h"
#include "game/combat/DamageText.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(CharacterBehavior, Component)
ANYBODY_CALLS(CharacterBehavior, ShowText)

void CharacterBehavior::OnCreate() {
    photonView = object->Get<NetworkView>();
    CharacterParameters = object->Get<::CharacterParameters>();
}

bool CharacterBehavior::IsMine() const {
    return !photonView || photonView->IsMine();
}

void CharacterBehavior::OnTakeDamage(std::shared_ptr<Damage>, Ref<CharacterBehavior>, bool) {}

void CharacterBehavior::Share(const char* operation, const Values& values) {
    Call(*this, operation, values);
    SendToOthers(operation, values);
}

void CharacterBehavior::SendToOthers(const char* operation, const Values& values) {
    if (!photonView) return;
    // Checked in single-player runs too, so that mistakes show up before the first shared run.
    RemoteCall call = RemoteCalls::Find(*photonView, operation);
    if (!call.receiver)
        return LogError(object->name, " cannot share ", operation,
                        ": no MASTER_CALLS or ANYBODY_CALLS line lists it");
    if (!RemoteCalls::Fit(call, values))
        return LogError(object->name, " cannot share ", operation, " with these arguments");
    bool isRefused = call.isFromMaster && !PhotonNetworkExtension::IsMasterClient();
    if (!GameSettings::IsSinglePlayer() && !isRefused)
        PhotonNetworkExtension::RPC(operation, RpcTarget::Others, values, photonView);
}

void CharacterBehavior::ShowText(std::string, Vector3 scale, float red, float green, float blue,
                                 float alpha, std::string text, float lifetime) {
    constexpr float maxLifetime = 3;
    if (!PrefabManager::Instance || !RemoteCalls::IsSafeText(text)) return;
    DamageText* floating = PrefabManager::Instance->InstantiateDamageText(
        *this, scale, {red, green, blue, alpha}, text);
    if (floating && lifetime >= 0) floating->Lifetime = std::min(lifetime, maxLifetime);
}
