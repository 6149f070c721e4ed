#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/MusicTheme.h"
#include "game/combat/Parameters.h"
#include "game/stage/sound/EliasController.h"
#include "tests/game/SignedInRoom.h"

static const MusicRequest& LatestMusic() {
    return EliasController::Instance->object->Get<MusicPlayer>()->Latest();
}

// Takes a tenth of its health from a boss, or kills one ordinary enemy.
static void Weaken() {
    bool isFirst = true;
    for (EnemyBehavior* enemy : SignedInRoom::Stage().UniqueEnemies()) {
        EnemyParameters& stats = *enemy->Stats();
        bool isBoss = enemy->object->layer == Parameters::BossLayer;
        stats.CurrentHP -= isBoss ? stats.MaxHealth / 10 : isFirst ? stats.CurrentHP : 0;
        isFirst = false;
    }
}

// Plays a room, and returns the levels that its theme goes through.
static std::vector<int> MusicLevelsIn(const char* room, const std::string& theme) {
    SignedInRoom run(
        {room, "Arena_Base"}, "Hero", {}, [] {}, 0);
    run.Hero().InvincibilityStarActivated = true;
    run.Hero().object->SetPosition({5.5f, 0, -3});  // waves start with the hero's first steps
    std::vector<int> levels;
    for (int frame = 0; frame < 60 * 60 && !run.Stage().EndStageFlag; ++frame) {
        if (frame % 60 == 59) Weaken();
        AdvanceFrame();
        if (LatestMusic().theme == theme &&
            (levels.empty() || levels.back() != LatestMusic().level))
            levels.push_back(LatestMusic().level);
    }
    AdvanceFrames(2);
    CHECK(LatestMusic().level == 1);
    return levels;
}

TEST_CASE("Every instrument of every theme is heard at some point in the game") {
    CHECK(MusicLevelsIn("Jungle_Clearing", "Jungle") == std::vector{2, 3, 1});
    CHECK(MusicLevelsIn("Arena_Wave", "JungleWave") == std::vector{1, 2, 3, 1});
    CHECK(MusicLevelsIn("Arena_Boss", "JungleBoss") == std::vector{1, 2, 3, 1});
    for (const std::string& name : Content::Names("music")) {
        ScoreWriter writer(name);
        int maxLevel = name == "Menu" ? 1 : 3;
        auto score = writer.Score();
        for (size_t track = 0; track < score->tracks.size(); ++track) {
            CAPTURE(name);
            CAPTURE(track);
            CHECK(score->tracks[track].level <= maxLevel);
            CHECK(std::ranges::count(score->notes, track, &MusicNote::track) > 0);
        }
    }
}
