#include "game/backend/GamesparksData.h"
#include "game/modes/BossHuntInitializer.h"
#include "tests/bench/Modes.h"
#include "tests/game/Chapters.h"

// The hunt opens once the jungle is beaten, so the hero wears what the jungle has brought.
static Mode::Start Hunt(const char* room) {
    return [=] {
        GamesparksData::PlayerData.MapProgress.Chapter = std::max(ChapterOfPlayer(), 3);
        BossHuntInitializer::SceneToLoad = room;
        BossHuntInitializer::PrepareRun(GamesparksData::EventParametersGS.at(6));
        SceneControl::Instance->LoadScene();
    };
}
static void Fight(ScriptedPlayer& player, unsigned) {
    player.play = [isReady = false]() mutable -> std::optional<Vector3> {
        bool isThere = Player::Instance && Player::Instance->HasStarted();
        if (isThere && !std::exchange(isReady, true) && ChapterOfPlayer() == 0)
            ScaleHeroForChapter(Chapters[1]);
        return {};
    };
}
static void StandStill(ScriptedPlayer& player, unsigned seed) {
    Fight(player, seed);
    player.standsStill = true;
}
static Mode hunt("boss hunt", {Hunt("BossHunt"), Hunt("BossHunt_Spikes")}, Fight, StandStill);
