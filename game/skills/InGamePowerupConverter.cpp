#include "game/skills/InGamePowerupConverter.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/services/LocalizationController.h"
#include "game/skills/InGamePowerupUIControl.h"
#include "game/skills/PowerupEffects.h"
#include "game/stage/FlashTexts.h"

DESCRIBE(InGamePowerupConfig, void, Name, PowerupEnum, PowerupImage, Timer, EffectPrefab)
DESCRIBE(InGamePowerupConverter, Component, _inGamePowerupConfigurations)

void InGamePowerupConverter::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
}

void InGamePowerupConverter::CheckContent(ContentReport& report) const {
    using enum InGamePowerup;
    for (InGamePowerup kind : {QuadDamage, Regenerate, Giant, Haste}) {
        const InGamePowerupConfig* config = Find(kind);
        report.Check(config, Text("there is no record for ", NameOf(kind)));
        if (!config) continue;
        report.Check(config->Timer > 0, config->Name + " needs a Timer above 0");
        report.Check(bool(config->EffectPrefab), config->Name + " needs an EffectPrefab");
        const SceneObject* effect = OriginalOf(config->EffectPrefab.entry);
        if (effect && kind == Giant)
            report.Check(effect->Get<GiantEffect>(),
                         "the EffectPrefab of Giant needs a GiantEffect");
    }
}

const InGamePowerupConfig* InGamePowerupConverter::Find(InGamePowerup kind) const {
    auto found =
        std::ranges::find(_inGamePowerupConfigurations, kind, &InGamePowerupConfig::PowerupEnum);
    return found == _inGamePowerupConfigurations.end() ? nullptr : &*found;
}

std::shared_ptr<TimedPowerup> InGamePowerupConverter::ConvertEnumToPowerup(
    InGamePowerup kind) const {
    const InGamePowerupConfig* config = Find(kind);
    if (!config || !Player::Instance) return nullptr;
    if (auto* bar = InGamePowerupUIControl::Instance.Get()) bar->ActivateUI(config->PowerupImage);
    if (FlashTextControl::Instance)
        FlashTextControl::Instance->ActivateInFight(
            LocalizationController::GetSingleText(Text("Timed_", NameOf(kind))));
    Sound::Play(config->Name + "_VoiceOver");
    return TimedPowerup::Begin(*config, *Player::Instance);
}
