// The heal stone's two blessings: a random one, and a heal.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/skills/EnumToSkillConverter.h"

class Image;
class Label;

class TotemHelpChose : public Component {
public:
    enum class ItemRandomGet { Skill = 0, Coin = 1, Diamond = 2 };
    struct Chances {
        std::string ChanceName;
        int Chance = 0;  // percent
        ItemRandomGet ItemToGet = ItemRandomGet::Skill;
    };

    void SetUpTotemHelpChose();
    void SelectSkillButtonClick(int button);  // 0: the random one, 1: the heal

protected:
    void CheckContent(ContentReport& report) const override;

private:
    void CalculateChance();
    void PrepareChoseImages();
    void ShowPrize(const SpriteName& icon, const std::string& name, const std::string& amount,
                   const std::string& description = "");
    void GivePrize();
    void GiveSkill();
    void BurstCoins(int count, bool isCoins) const;
    bool CanGive(ItemRandomGet item) const;

    std::vector<Chances> _chancesList;
    Ref<Image> _firstSkillImage, _secondSkillImage;
    Ref<Label> _firstBlessingName, _secondBlessingName, _ammountText, _description;
    SpriteName _coinImage = "Coin", _diamondImage = "Gem";

    ItemRandomGet _itemToGet = ItemRandomGet::Skill;
    SkillToIcon _randomSkill;
};
