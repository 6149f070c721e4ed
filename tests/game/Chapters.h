// The chapters of the game, with what tests of its fights need to know.
#pragma once

#include <algorithm>
#include <string>

#include "engine/SceneObject.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/waves/BossSelector.h"

struct Chapter {
    const char *name, *lastRoom;
    float strength;  // of a hero equipped for the chapter, relative to a new one
};
inline constexpr Chapter Chapters[] = {{"Jungle", "Jungle_Lagoon", 1},
                                       {"Desert", "Desert_Sundial", 1.6f},
                                       {"Snow", "Snow_Crater", 2.4f},
                                       {"City", "City_Street", 3.4f}};

inline const Chapter* ChapterOfRoom(const std::string& room) {  // null for rooms of no chapter
    auto found =
        std::ranges::find_if(Chapters, [&](auto& one) { return room.starts_with(one.name); });
    return found != std::end(Chapters) ? found : nullptr;
}

// The bosses that may appear as "Mid" or "Last" boss, including those without a template.
inline const std::vector<std::string>& BossesOf(const Chapter& chapter, const std::string& slot) {
    return Original(TemplateNamed<BossSelector>(chapter.name + slot + "Boss"))->AllBosses;
}
inline const Chapter& ChapterOfBoss(const std::string& boss) {  // or the first if there is none
    for (const Chapter& chapter : Chapters)
        for (const char* slot : {"Mid", "Last"})
            if (std::ranges::count(BossesOf(chapter, slot), boss) > 0) return chapter;
    return Chapters[0];
}

// Call only once for each hero.
inline void ScaleHeroForChapter(const Chapter& chapter) {
    PlayerParameters& stats = *Player::Instance->Stats();
    stats.CurrentDamage = RoundToInt(float(stats.CurrentDamage) * chapter.strength);
    stats.MaxHealth = RoundToInt(float(stats.MaxHealth) * chapter.strength);
    stats.CurrentHP = stats.MaxHealth;
}
