#include "game/skills/encounters/TotemWatchAdScreen.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/platform/RewardedAds.h"
#include "game/services/LocalizationController.h"
#include "game/services/ParticleManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/StatBoosts.h"
#include "game/skills/WeaponSkills.h"
#include "game/skills/encounters/LevelTotems.h"
#include "game/stage/RunLuck.h"
#include "game/stage/StageQuestion.h"
#include "game/stage/UITextControl.h"

DESCRIBE(TotemWatchAdScreen, Component, _maxHPIcon, _attackIcon, _amountText, _nameText, freeHealth,
         freeAttack, OnAdWatchButtonClick, OnClosePopupButtonClick, OnMaxHPButtonClick,
         OnAttackButtonClick)

void TotemWatchAdScreen::OnCreate() {
    if (!Instance) Instance = this;
    object->Get<CustomScreen>()->shown.Add(this, &TotemWatchAdScreen::ShowOffer);
}

void TotemWatchAdScreen::ShowOffer() {
    RunRandom draw("VideoTotem");
    if (!ChanseForSkill) ChanseForSkill = Chance().Range(0, 2);
    _maxHP = std::make_shared<MaxHP>(SkillsID::MaxHpID, Skills::MaxHP, OneTimeSkill::NO);
    _weaponPower = std::make_shared<WeaponPower>(SkillsID::WeaponPowerID, Skills::WeaponPowerMajor,
                                                 OneTimeSkill::NO);
    _maxHP->Target = _weaponPower->Target = Player::Instance;
    _maxHPIcon->SetActive(ChanseForSkill == 1);
    _attackIcon->SetActive(ChanseForSkill == 0);
    _nameText->SetText(LocalizationController::GetSingleText(
        ChanseForSkill == 1 ? "Totem_Ad_Health" : "Totem_Ad_Attack"));
    _amountText->SetText(Text("+ ", Increase()));
    OfferGift(!RewardedAds::IsAvailable(AdPlacementIds::TEMPLEROOM_REWARD));
    DestroyWatchAdPrefab();
}

void TotemWatchAdScreen::OfferGift(bool isOffered) {
    freeHealth->SetActive(isOffered && ChanseForSkill == 1);
    freeAttack->SetActive(isOffered && ChanseForSkill == 0);
}

float TotemWatchAdScreen::Increase() const {
    return ChanseForSkill == 1 ? _maxHP->ReturnMaxHPIncrease()
                               : _weaponPower->ReturnDamageIcrease();
}

void TotemWatchAdScreen::DestroyWatchAdPrefab() {
    if (!WatchAd::Instance) return;
    WatchAd::Instance->PlayDestroyEffect();
    WatchAd::Instance->object->Destroy();
}

bool TotemWatchAdScreen::Close() {
    return object->Get<StageQuestion>()->Answer();
}

void TotemWatchAdScreen::OnAdWatchButtonClick() {
    RewardedAds::Show(AdPlacementIds::TEMPLEROOM_REWARD);
}

void TotemWatchAdScreen::PlayAnimAfterReward() const {
    UITextControl::ShowMaxHPText(*Player::Instance, Vector3::One(), UITextControl::Gain,
                                 Text(ChanseForSkill == 1 ? "MaxHP+ " : "Attack+ ", Increase()),
                                 0.3f);
}

void TotemWatchAdScreen::OnClosePopupButtonClick() {
    Close();
}

void TotemWatchAdScreen::OnMaxHPButtonClick() {
    if (!Close()) return;
    Player& hero = *Player::Instance;
    PlayerParameters& stats = *hero.Stats();
    int amount = stats.MaxHealth - stats.CurrentHP;
    stats.CurrentHP = stats.MaxHealth;
    UITextControl::ShowText(hero, Vector3::One(), UITextControl::Gain, Text("+ ", amount));
    ParticleManager::ShowOn("Heal", *hero.object, 3, 0);
}

void TotemWatchAdScreen::OnAttackButtonClick() {
    if (Close()) _weaponPower->IncreaseStats();
}
