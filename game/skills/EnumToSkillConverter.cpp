#include "game/skills/EnumToSkillConverter.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/Weapon.h"
#include "game/multiplayer/BotPartner.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"

DESCRIBE(SkillToIcon, void, SkillEnum, Icon, SkillType)
DESCRIBE(SkillIndicator, void, SkillType, IndicatorIcon)
DESCRIBE(SkillUnlockParameters, void, ChapterToBeat, Skills)
DESCRIBE(EnumToSkillConverter, Component, SkillUnlockParameters, SkillIndicator, LevelUpSkills,
         MultiplayerSkills, AngelSkills)

std::shared_ptr<Skill> EnumToSkillConverter::ConvertEnumToSkill(Ref<PlayerBehavior> target,
                                                                Skills skill) {
    // The target may be unarmed: many callers only need the skill's name.
    const Weapon* weapon = target ? target->WeaponInHand.Get() : nullptr;
    const SkillKind* kind = SkillKind::Of(skill);
    return kind ? kind->make(weapon ? weapon->BulletSpawnPosition : nullptr) : nullptr;
}

const SkillToIcon* EnumToSkillConverter::Find(Skills skill) {
    if (!Instance) return nullptr;
    for (const SkillToIcon& entry : Instance->AllSkills)
        if (entry.SkillEnum == skill) return &entry;
    return nullptr;
}

void EnumToSkillConverter::CheckContent(ContentReport& report) const {
    auto heals = std::ranges::count(AngelSkills, Skills::Heal, &SkillToIcon::SkillEnum);
    report.Check(heals == 1 && AngelSkills.size() > 1,
                 "AngelSkills needs exactly one Heal and at least one other skill");
}

SpriteName EnumToSkillConverter::IconOf(Skills skill) {
    const SkillToIcon* entry = Find(skill);
    return entry ? entry->Icon : Text("Skill", NameOf(skill));
}

SpriteName EnumToSkillConverter::IndicatorOf(SkillType type) const {
    for (const ::SkillIndicator& entry : SkillIndicator)
        if (entry.SkillType == type) return entry.IndicatorIcon;
    return {};
}

void EnumToSkillConverter::OnCreate() {
    if (!Instance) {
        Instance = this;
        AllSkills = LevelUpSkills;
        AllSkills.insert(AllSkills.end(), AngelSkills.begin(), AngelSkills.end());
    }
    object->KeepAcrossScenes();
}

void EnumToSkillConverter::AddToPools(const std::vector<SkillToIcon>& skills) {
    LevelUpSkills.insert(LevelUpSkills.end(), skills.begin(), skills.end());
    AllSkills.insert(AllSkills.end(), skills.begin(), skills.end());
}

void EnumToSkillConverter::OnFirstFrame() {
    int chapter = GamesparksData::PlayerData.MapProgress.Chapter;
    if (!IsSignedIn() || !GamesparksData::ChapterDataGS.contains(chapter)) return;
    for (auto& unlock : SkillUnlockParameters)
        if (unlock.ChapterToBeat < chapter) AddToPools(unlock.Skills);
}

void EnumToSkillConverter::OnFrame() {
    bool isShared = !GameSettings::IsSinglePlayer() || BotPartner::Instance;
    if (isShared == _multiplayerSkillsAdded) return;
    if (isShared) {
        if (!GameSettings::CurrentEvent || !IsSignedIn()) return;
        AddToPools(MultiplayerSkills);
    } else {
        for (auto* pool : {&LevelUpSkills, &AllSkills}) {
            for (const SkillToIcon& skill : MultiplayerSkills) {
                auto found = std::find(pool->begin(), pool->end(), skill);
                if (found != pool->end()) pool->erase(found);
            }
        }
    }
    _multiplayerSkillsAdded = isShared;
}

// Skills repeat if the pool has too few. An empty pool is replaced by all skills, so that there is
// always a choice.
std::vector<SkillToIcon> EnumToSkillConverter::Draw(std::vector<SkillToIcon> pool,
                                                    size_t count) const {
    if (pool.empty()) pool = AllSkills;
    if (pool.empty()) pool = {{Skills::Heal, {}}};
    std::vector<SkillToIcon> remaining, drawn;
    while (drawn.size() < count) {
        if (remaining.empty()) remaining = pool;
        drawn.push_back(Chance().Pick(remaining));
        std::erase_if(remaining, [&](const SkillToIcon& entry) {
            return entry.SkillEnum == drawn.back().SkillEnum;
        });
    }
    return drawn;
}

static std::vector<SkillToIcon> FilterUsefulSkills(std::vector<SkillToIcon> pool) {
    const Player* hero = Player::Instance.Get();
    if (hero && hero->SkillControl)
        std::erase_if(pool, [&](const SkillToIcon& entry) {
            return !hero->SkillControl->HasUseFor(entry.SkillEnum);
        });
    return pool;
}

std::vector<SkillToIcon> EnumToSkillConverter::DrawLevelUpSkills(size_t count) const {
    return Draw(FilterUsefulSkills(LevelUpSkills), count);
}

SkillToIcon EnumToSkillConverter::DrawAngelSkill() const {
    std::vector<SkillToIcon> pool = FilterUsefulSkills(AngelSkills);
    std::erase_if(pool, [](const SkillToIcon& entry) { return entry.SkillEnum == Skills::Heal; });
    return pool.empty() ? DrawLevelUpSkills(1).front() : Draw(std::move(pool), 1).front();
}

void EnumToSkillConverter::InitializeSkillToSelect() {
    _skillsToSelect.clear();
    for (const SkillToIcon& drawn : Draw(LevelUpSkills, 3))
        _skillsToSelect.push_back(drawn.SkillEnum);
    GameControl::Instance->GamePause = GamePause::YES;
}

void EnumToSkillConverter::RemoveSkill(Skills skill) {
    auto found = std::find_if(LevelUpSkills.begin(), LevelUpSkills.end(),
                              [&](const SkillToIcon& entry) { return entry.SkillEnum == skill; });
    if (found != LevelUpSkills.end()) LevelUpSkills.erase(found);
}
