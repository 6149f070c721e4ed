#include "game/stage/UITextControl.h"

#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/combat/CharacterBehavior.h"
#include "game/combat/DamageText.h"
#include "game/combat/Player.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/StringBuffers.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"

DESCRIBE(UITextControl, Component, CoinText)

void UITextControl::OnCreate() {
    if (!Instance) Instance = this;
}

void UITextControl::OnFrame() {
    if (GameControl::Instance && CoinText)
        CoinText->SetText(
            StringBuffers::Instance()->Buffer50000[GameControl::Instance->CoinsCollected]);
}

static bool IsShared() {
    return !GameSettings::IsSinglePlayer() && PhotonNetworkExtension::InRoom();
}

void UITextControl::ShowText(CharacterBehavior& target, Vector3 scale, Color color,
                             const std::string& text, float lifetime) {
    if (!Instance || !PrefabManager::Instance) return;
    if (DamageText* floating =
            PrefabManager::Instance->InstantiateDamageText(target, scale, color, text)) {
        Ref<SceneObject>& layer = Instance->_textParent;
        if (!layer) layer = Scenes::Find("HealthBarTextParent");
        if (layer) floating->object->SetParent(layer.Get());
        if (lifetime >= 0) floating->Lifetime = lifetime;
    }
    if (!IsShared()) return;
    Values message{target.object->name, scale, color.r, color.g, color.b, color.a, text, lifetime};
    PhotonNetworkExtension::RPC("ShowText", RpcTarget::Others, message, target.photonView);
}

void UITextControl::ShowMaxHPText(CharacterBehavior& target, Vector3 scale, Color color,
                                  const std::string& text, float animSpeed) {
    if (!PrefabManager::Instance) return;
    DamageText* floating =
        PrefabManager::Instance->InstantiateMaxHPText(target, scale, color, text);
    if (floating && animSpeed >= 0)
        if (Animator* animator = floating->object->Get<Animator>()) animator->speed = animSpeed;
    if (!IsShared() || !Player::Instance) return;
    Values message{target.photonView ? target.photonView->ViewID : 0,
                   scale,
                   color.r,
                   color.g,
                   color.b,
                   color.a,
                   text,
                   animSpeed};
    PhotonNetworkExtension::RPC("MaxHPInstantiante", RpcTarget::Others, message,
                                Player::Instance->PlayerObservable->photonView);
}
