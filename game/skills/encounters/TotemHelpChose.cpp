#include "game/skills/encounters/TotemHelpChose.h"

#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/CoinBurst.h"
#include "game/economy/pickups/CoinHUDAnimation.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/services/InTutorial.h"
#include "game/services/LocalizationController.h"
#include "game/services/ParticleManager.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillDescriptionScreen.h"
#include "game/skills/encounters/HealStone.h"
#include "game/skills/encounters/LevelTotems.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/RunLuck.h"
#include "game/stage/RunReport.h"
#include "game/stage/StageQuestion.h"

DESCRIBE_ENUM(TotemHelpChose::ItemRandomGet, Skill, Coin, Diamond)
DESCRIBE(TotemHelpChose::Chances, void, ChanceName, Chance, ItemToGet)
DESCRIBE(TotemHelpChose, Component, _chancesList, _firstSkillImage, _secondSkillImage,
         _firstBlessingName, _secondBlessingName, _ammountText, _description, _coinImage,
         _diamondImage, SelectSkillButtonClick)

static constexpr int Gems = 5;

static int Coins() {
    return CoinsPerLevelControl::GetCoinsForThisSegment() / 2;
}

void TotemHelpChose::CheckContent(ContentReport& report) const {
    report.Check(!_chancesList.empty(), "_chancesList needs at least one entry");
}

void TotemHelpChose::SetUpTotemHelpChose() {
    RunRandom draw("HealStone");
    CalculateChance();
    PrepareChoseImages();
}

void TotemHelpChose::CalculateChance() {
    if (IsInTutorial()) {
        _itemToGet = ItemRandomGet::Skill;
        return;
    }
    int roll = Chance().Range(0, 101);
    for (const Chances& entry : _chancesList) {
        if (entry.Chance >= roll) {
            _itemToGet = entry.ItemToGet;
            break;
        }
        roll -= entry.Chance;
    }
    if (!CanGive(_itemToGet)) _itemToGet = ItemRandomGet::Skill;
}

// Gems need an account to be paid into.
bool TotemHelpChose::CanGive(ItemRandomGet item) const {
    if (item == ItemRandomGet::Coin) return Coins() > 0;
    return item == ItemRandomGet::Skill || IsSignedIn();
}

void TotemHelpChose::PrepareChoseImages() {
    const EnumToSkillConverter& catalogue = *EnumToSkillConverter::Instance;
    _secondSkillImage->sprite = catalogue.IconOf(Skills::Heal);
    _randomSkill = catalogue.DrawAngelSkill();
    auto translated = [](const char* key) { return LocalizationController::GetSingleText(key); };
    _secondBlessingName->SetText(translated("Heal_Name"));
    if (_itemToGet == ItemRandomGet::Coin)
        return ShowPrize(_coinImage, translated("Shop_Gold"), Text("x", Coins()));
    if (_itemToGet == ItemRandomGet::Diamond)
        return ShowPrize(_diamondImage, translated("Shop_Gems"), Text("x", Gems));
    auto skill = catalogue.ConvertEnumToSkill(Player::Instance, _randomSkill.SkillEnum);
    ShowPrize(_randomSkill.Icon, SkillDescriptionScreen::NameOf(*skill), "",
              SkillDescriptionScreen::Describe(*skill));
}

void TotemHelpChose::ShowPrize(const SpriteName& icon, const std::string& name,
                               const std::string& amount, const std::string& description) {
    _firstSkillImage->sprite = icon;
    _firstBlessingName->SetText(name);
    _ammountText->SetText(amount);
    _description->SetText(description);
}

void TotemHelpChose::SelectSkillButtonClick(int button) {
    if (!object->Get<StageQuestion>()->Answer()) return;
    if (IsInTutorial())
        if (auto* path = Scenes::FindFirst<TutorialPathLevelTotem>()) path->Activate();
    auto* stone = Scenes::FindFirst<HealstoneAnimControl>();
    Sound::Play("Skill_Click");
    if (button == 0) {
        GivePrize();
        Sound::Play("LevelUp");
    } else {
        Player::Instance->SkillControl->AddSkill(Skills::Heal);
        if (stone) stone->StartHelingEffect();
    }
    Sound::Stop("LevelUpPanel");
    if (stone) stone->OffVisualEffect();
}

void TotemHelpChose::GivePrize() {
    switch (_itemToGet) {
        case ItemRandomGet::Skill:
            return GiveSkill();
        case ItemRandomGet::Coin:
            CoinHUDAnimation::Instance->Shake(Coins());
            return BurstCoins(10, true);
        case ItemRandomGet::Diamond:
            RunReport::Pay(RunReport::Prize(CurrencyType::Diamond, Gems, "Totem"));
            return BurstCoins(4, false);
    }
}

void TotemHelpChose::GiveSkill() {
    Player& hero = *Player::Instance;
    auto skill = hero.SkillControl->AddSkill(_randomSkill.SkillEnum);
    ParticleManager::ShowOn("LevelUp", *hero.object, 3, 0.1f);
    SkillDescriptionScreen::Instance->ShowSkill(*skill);
}

void TotemHelpChose::BurstCoins(int count, bool isCoins) const {
    auto* stone = Scenes::FindFirst<HealstoneAnimControl>();
    const Template<CoinBurst>& burst = PrefabManager::Instance->_CoinBurstPrefab;
    if (stone && burst) Create(burst, stone->object->Position())->ActivateEffect(count, isCoins);
}
