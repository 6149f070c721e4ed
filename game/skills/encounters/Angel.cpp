#include "game/skills/encounters/Angel.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/rendering/Sprite.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/ParticleManager.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/stage/RunLuck.h"

DESCRIBE(Angel, Component, _healItem, _skillItem, _anim)
MASTER_CALLS(Angel, AssignItemsMultiplayer)
DESCRIBE(AngelItem, Encounter, _skillIcon, _collider)
DESCRIBE(Pointer, Component, _pointerBasic, _pointerGlow, _disabledTransparency)

void Angel::OnCreate() {
    if (!Instance) Instance = this;
}

// Checked every frame, as a master client may leave before it has sent its choice.
void Angel::OnFrame() {
    bool isReady = EnumToSkillConverter::Instance && Player::Instance;
    if (isReady && !_skillItem->HasSkill() && PhotonNetworkExtension::IsMasterClient())
        AssignItems();
}

void Angel::AssignItems() {
    RunRandom draw("Angel");
    Skills drawn = EnumToSkillConverter::Instance->DrawAngelSkill().SkillEnum;
    AssignItemsMultiplayer(int(drawn));
    if (!GameSettings::IsSinglePlayer())
        PhotonNetworkExtension::RPC("AssignItemsMultiplayer", RpcTarget::Others, {int(drawn)},
                                    object->Get<NetworkView>());
}

void Angel::AssignItemsMultiplayer(int skill) {
    auto give = [](AngelItem& item, Skills skillEnum) {
        auto made = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skillEnum);
        if (made) item.Initialize(EnumToSkillConverter::IconOf(skillEnum), made);
    };
    give(*_healItem, Skills::Heal);
    give(*_skillItem, Skills(skill));
}

void Angel::Disable() {
    _anim->SetEnabled(false);
    _healItem->SetColliderState(false);
    _skillItem->SetColliderState(false);
    for (Pointer* pointer : Scenes::FindAll<Pointer>()) pointer->Disable();
}

// ---- The gifts ----

void AngelItem::Initialize(const SpriteName& icon, std::shared_ptr<Skill> skill) {
    _skillIcon->sprite = icon;
    _skill = std::move(skill);
    SetColliderState(true);
}

void AngelItem::SetColliderState(bool isOn) {
    _collider->SetEnabled(isOn);
    _skillIcon->SetEnabled(isOn);
}

void AngelItem::OnTouched() {
    Player& hero = *Player::Instance;
    hero.SkillControl->AddSkill(_skill);
    Angel::Instance->Disable();
    bool isHeal = _skill->SkillEnum == Skills::Heal;  // the heal has its own effects
    if (!isHeal) {
        ParticleManager::ShowOn("LevelUp", *hero.object, 3, 0.1f);
        SkillDescriptionScreen::Instance->ShowSkill(*_skill);
    }
    if (!GameSettings::IsSinglePlayer())
        PlayerObservable::NotifyPartner(isHeal ? "PlayHealParticle" : "PlayLevelUpParticle");
    Sound::Play("LevelUp");
}

// ---- The arrows ----

void Pointer::Disable() {
    _disable = true;
}

void Pointer::OnFrame() {
    if (!_disable) return;
    float &basic = _pointerBasic->color.a, &glow = _pointerGlow->color.a;
    float finalOpacity = float(std::clamp(_disabledTransparency, 0, 255)) / 255;
    basic = Lerp(basic, finalOpacity, 5 * FrameTime());
    glow = Lerp(glow, 0, 5 * FrameTime());
    if (glow > 0.1f) return;
    basic = finalOpacity;
    glow = 0;
    _disable = false;
}
