#include "game/stage/HeroProgress.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "game/combat/DamageText.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"

DESCRIBE(HeroProgress, void, Level, Experience, Skills, Health, Coins)

void HeroProgress::Capture(const Player& hero) {
    Level = hero.Stats()->Level;
    Experience = hero.XP;
    Skills.clear();
    for (auto& skill : hero.SkillControl->GetAllSkills()) Skills.push_back(skill->SkillEnum);
    Health = hero.Stats()->CurrentHP;
    Coins = GameControl::Instance->CoinsEarned();
}

bool HeroProgress::IsPlausible() const {
    constexpr int limit = 1'000'000;  // far more than any run earns
    auto isWithin = [](auto value, auto minimum) { return value >= minimum && value < limit; };
    return isWithin(Level, 1) && isWithin(Experience, 0) && isWithin(Health, 0) &&
           isWithin(Coins, 0) && Skills.size() < 100;
}

void HeroProgress::Restore(Player& hero) const {
    hero.XP = Experience;
    hero.Stats()->Level = Level;
    GameControl::Instance->CoinsCollected = Coins;
}

// His items have already given him their skills again.
void HeroProgress::RestoreSkills(Player& hero) const {
    std::vector<::Skills> missing = Skills;
    for (auto& skill : hero.SkillControl->GetAllSkills()) {
        auto regained = std::ranges::find(missing, skill->SkillEnum);
        if (regained != missing.end()) missing.erase(regained);
    }
    for (::Skills skill : missing) hero.SkillControl->AddSkill(skill);
    for (auto* gain : Scenes::FindAll<DamageText>()) gain->object->Destroy();  // not new gains
    PlayerParameters& stats = *hero.Stats();
    stats.CurrentHP = std::min(Health, stats.MaxHealth);
}
