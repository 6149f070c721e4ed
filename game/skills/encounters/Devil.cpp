#include "game/skills/encounters/Devil.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/skills/StatBoosts.h"
#include "game/stage/RunLuck.h"
#include "game/stage/StageQuestion.h"
#include "game/stage/UITextControl.h"

DESCRIBE(Devil, Encounter, MovementSpeed)
DESCRIBE(DevilScreen, Component, OfferedSkillText, LoseHPText, _description, _icon,
         OnAcceptButtonClick, OnDeclineButtonClick)

void Devil::OnCreate() {
    if (!Instance) Instance = this;
}

void Devil::OnTouched() {
    ScreenControl::Instance->ShowScreen("DevilScreen");
}

void Devil::OnFrame() {
    if (!Move) return;
    object->SetPosition(object->Position() + Vector3::Up() * (MovementSpeed * FrameTime()));
    if (object->Position().y > 20) object->Destroy();
}

// ---- The offer ----

// Returns the skill behind an offer. The extra life has none.
static Skills SkillOf(DevilSkills offered) {
    switch (offered) {
        case DevilSkills::Multishot:
            return Skills::SprayAndPray;
        case DevilSkills::FrontBullet:
            return Skills::DoubleBarrel;
        case DevilSkills::AttackBoostMajor:
            return Skills::WeaponPowerMajor;
        case DevilSkills::AttackSpeedMajor:
            return Skills::RateOfFireMajor;
        case DevilSkills::CritChanceMajor:
            return Skills::CriticalHitMajor;
        default:
            return Skills::Shield;
    }
}

static DevilSkills ChooseOffer() {
    constexpr int kinds = 7;
    std::vector<DevilSkills> offers;
    for (int i = 0; i < kinds; ++i) {
        auto offer = DevilSkills(i);
        bool isLife = offer == DevilSkills::ExtraLife;
        if (isLife || Player::Instance->SkillControl->HasUseFor(SkillOf(offer)))
            offers.push_back(offer);
    }
    RunRandom draw("Devil");
    return Chance().Pick(offers);
}

static int Price() {
    return TruncateToInt(float(Player::Instance->Stats()->MaxHealth) * 0.2f);
}

void DevilScreen::OnCreate() {
    object->Get<CustomScreen>()->shown.Add(this, &DevilScreen::ShowOffer);
}

void DevilScreen::ShowOffer() {
    if (!_offeredSkill) _offeredSkill = ChooseOffer();
    LoseHPText->SetText(StringExtension::Replace(
        LocalizationController::GetSingleText("Devil_Price"), "#NUMBER#", Text(Price())));
    if (_offeredSkill == DevilSkills::ExtraLife) {
        _icon->sprite = "StartExtraLife";
        OfferedSkillText->SetText(LocalizationController::GetSingleText("Extra_Life_Name"));
        _description->SetText(LocalizationController::GetSingleText("Powerup_1"));
        return;
    }
    Skills skill = SkillOf(*_offeredSkill);
    _icon->sprite = EnumToSkillConverter::IconOf(skill);
    auto made = EnumToSkillConverter::ConvertEnumToSkill(Player::Instance, skill);
    OfferedSkillText->SetText(SkillDescriptionScreen::NameOf(*made));
    _description->SetText(SkillDescriptionScreen::Describe(*made));
}

void DevilScreen::OnAcceptButtonClick() {
    if (!Close()) return;
    Player& hero = *Player::Instance;
    int price = Price();
    constexpr Color red{1, 0, 0, 1};
    UITextControl::ShowText(hero, Vector3::One(), red, Text("MaxHP - ", price));
    PlayerParameters& stats = *hero.Stats();
    stats.MaxHealth -= price;
    stats.CurrentHP = std::min(stats.CurrentHP, stats.MaxHealth);
    if (_offeredSkill == DevilSkills::ExtraLife)
        ExtraLife(SkillsID::SkilNotOnGS, Skills::Heal, OneTimeSkill::NO);  // adds the life
    else
        hero.SkillControl->AddSkill(SkillOf(*_offeredSkill));
    Sound::Play("LevelUp");
}

void DevilScreen::OnDeclineButtonClick() {
    Close();
}

bool DevilScreen::Close() {
    if (!object->Get<StageQuestion>()->Answer()) return false;
    if (Devil::Instance) Devil::Instance->Move = true;
    return true;
}
