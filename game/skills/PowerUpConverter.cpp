#include "game/skills/PowerUpConverter.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "engine/rendering/Sprite.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/PlayerBehavior.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"
#include "game/services/Utility.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"
#include "game/stage/RunReport.h"
#include "game/stage/StagePause.h"

DESCRIBE(PowerUpInfo, void, ID, PowerUpEnum, PowerUpIcon)
DESCRIBE(PowerUpConverter, Component, _powerUpInfos)

void PowerUpConverter::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
}

const PowerUpInfo* PowerUpConverter::Find(int id) {
    if (!Instance) return nullptr;
    auto found = std::ranges::find(Instance->_powerUpInfos, id, &PowerUpInfo::ID);
    return found == Instance->_powerUpInfos.end() ? nullptr : &*found;
}

static void Give(PlayerBehavior& owner, Skills skill) {
    owner.SkillControl->AddSkill(EnumToSkillConverter::ConvertEnumToSkill(&owner, skill));
}

// Removes one more entry from the level-up pool than gaining the skill does.
static void GiveBulletSkill(PlayerBehavior& owner, Skills skill) {
    Give(owner, skill);
    if (EnumToSkillConverter::Instance) EnumToSkillConverter::Instance->RemoveSkill(skill);
}

static void GiveRune(PlayerBehavior& owner) {
    if (!IsSignedIn()) return;
    auto give = [] {
        RunReport::Pay(RunReport::Prize(CurrencyType::ReviveRune, 1, "Powerup purchase"));
    };
    Utility::DelayByFrames(give, 1, &owner);  // together with the payment
}

static void Activate(PowerUps kind, PlayerBehavior& owner) {
    PlayerParameters& stats = *owner.Stats();
    switch (kind) {
        case PowerUps::ExtraLife:
            ++GamesparksData::PlayerData.RemainingRevives;
            return;
        case PowerUps::DoubleHP:  // 50% more, despite the name
            stats.MaxHealth += stats.MaxHealth / 2;
            stats.CurrentHP = stats.MaxHealth;
            return;
        case PowerUps::WeaponPower:
            for (Skills skill :
                 {Skills::WeaponPowerMajor, Skills::RateOfFireMajor, Skills::CriticalHitMajor})
                Give(owner, skill);
            return;
        case PowerUps::FlameBullets:
            return GiveBulletSkill(owner, Skills::FlameBullet);
        case PowerUps::Ricochet:
            return GiveBulletSkill(owner, Skills::Ricochet);
        case PowerUps::DoubleBarrel:
            return Give(owner, Skills::DoubleBarrel);
        case PowerUps::ReviveRune:
            return GiveRune(owner);
    }
}

void PowerUpConverter::ActivatePowerUps(const std::vector<PowerUps>& kinds, PlayerBehavior& owner) {
    for (PowerUps kind : kinds) Activate(kind, owner);
    StartRoutine(Show(kinds, &owner));
}

static const char* EffectOf(PowerUps kind) {
    return kind == PowerUps::DoubleHP ? "Heal" : "LevelUp";
}

// Lets the power-ups' icons rise over the hero one after the other, once the run's first skill has
// been chosen.
Routine PowerUpConverter::Show(std::vector<PowerUps> kinds, Ref<PlayerBehavior> owner) const {
    for (PowerUps kind : kinds) {
        do co_await Seconds(0.3f);
        while (IsStagePaused());
        auto info = std::ranges::find(_powerUpInfos, kind, &PowerUpInfo::PowerUpEnum);
        if (!owner || info == _powerUpInfos.end()) co_return;
        SceneObject* icon = Create(TemplateNamed("TakenPowerup"), owner->object);
        icon->GetInChildren<Sprite>()->sprite = info->PowerUpIcon;
        icon->DestroyAfter(0.8f);
        co_await Seconds(0.8f);
        if (owner) ParticleManager::ShowOn(EffectOf(kind), *owner->object, 2);
    }
}
