// How the bot partner fights in the events for two, beside a player who only stands there.
// ./test bench bot shows how many of 16 runs are won, which enemies hit the bot and how often, and
// the same for a bot that never dodges. The usual bot should win 15 runs and take at most two
// thirds as many hits as the other.
#define DOCTEST_CONFIG_DISABLE  // the test headers use doctest, but a benchmark runs no tests
#include <map>
#include <sstream>

#include "engine/Random.h"
#include "game/combat/DamageControl.h"
#include "game/combat/HealthUI.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "game/stage/VictoryScreen.h"
#include "tests/ParallelRunner.h"
#include "tests/bench/Bench.h"
#include "tests/bench/ReadyPlayer.h"
#include "tests/game/ScriptedPlayer.h"

namespace {
struct Tally {
    int runs = 0, won = 0, hits = 0;
    double seconds = 0;  // of fights, while the bot is alive
    std::map<std::string, int> dealers;

    double HitsPerMinute() const { return 60 * hits / seconds; }
};

// Counts the hits on the bot and passes them on.
class HitCounter : public DamageControl {
public:
    Tally* tally = nullptr;
    Ref<DamageControl> original;

    bool AddDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> dealer) override {
        ++tally->hits;
        ++tally->dealers[dealer ? dealer->object->name : "somebody"];
        return original->AddDamage(damage, dealer);
    }
};

class EventRun {
public:
    EventRun(int id, unsigned seed, bool dodges) : dodges(dodges) {
        ReadyPlayer session(id + 1);
        AdvanceFrame();
        Chance().Seed(seed);
        Begin(id);
        ScriptedPlayer player;
        player.play = [] { return Vector3{}; };
        constexpr int maxFrames = 15 * 60 * 60;
        for (int frame = 0; frame < maxFrames && !EndScreen::IsShown(); ++frame) {
            player.AdvanceFrame();
            Watch();
        }
        tally.runs = 1;
        tally.won = VictoryScreen::IsOpen();
    }

    Tally tally;

private:
    static void Begin(int id) {
        auto event = std::make_shared<GamesparksData::EventParameters>(
            GamesparksData::EventParametersGS.at(id));
        event->BuyIn.Amount = 0;
        GameSettings::CurrentEvent = event;
        GameSettings::CurrentEventID = id;
        GameSettings::ActivateTalents = event->ActivateTalents;
        GameSettings::SomePlayerAlreadyEnterRoom = false;
        HealthUI::SetBotUsername();
        SceneControl::Instance->PrepareRun({.levels = event->Levels,
                                            .frame = event->LevelFrameConfig,
                                            .poolTag = event->Pool,
                                            .levelUps = event->CharacterLevelUpParametersID});
        SceneControl::Instance->InstantiateCoopFake = true;
        SceneControl::Instance->LoadScene();
    }
    void Watch() {
        FakeCoopPlayer* bot = FakeCoopPlayer::Instance.Get();
        GameControl* stage = GameControl::Instance.Get();
        if (!bot || !stage) return;
        bot->TestingThreat = !dodges;
        if (!std::exchange(isCounting, true)) {
            HitCounter* counter = bot->object->Add<HitCounter>();
            counter->original = std::exchange(bot->Stats()->DamageControl, counter);
            counter->tally = &tally;
        }
        bool isFighting = !stage->EnemyDictionary.IsEmpty() && !stage->IsPaused();
        if (isFighting && !bot->FakeCoopPlayerDied) tally.seconds += FrameTime();
    }

    const bool dodges;
    bool isCounting = false;
};

Tally PlayEvent(int id, bool dodges) {
    constexpr unsigned seeds = 16;
    ParallelRunner all;
    for (unsigned seed = 1; seed <= seeds; ++seed)
        all.Add([=] {
            Tally run = EventRun(id, seed, dodges).tally;
            std::string report = Text(run.won, " ", run.hits, " ", run.seconds);
            for (auto& [name, hits] : run.dealers) report += Text(" ", name, " ", hits);
            return report + "\n";
        });
    std::istringstream found(all.Run());
    Tally sum;
    for (std::string line; std::getline(found, line);) {
        std::istringstream words(line);
        Tally run;
        words >> run.won >> run.hits >> run.seconds;
        ++sum.runs;
        sum.won += run.won;
        sum.hits += run.hits;
        sum.seconds += run.seconds;
        std::string name;
        for (int hits; words >> name >> hits;) sum.dealers[name] += hits;
    }
    std::printf("    event %d, %s: %d of %d won, %.1f hits a minute:", id,
                dodges ? "dodging" : "never dodging", sum.won, sum.runs, sum.HitsPerMinute());
    for (auto& [name, hits] : sum.dealers) std::printf(" %s %d", name.c_str(), hits);
    std::printf("\n");
    return sum;
}

double CompareHits(int id) {
    return PlayEvent(id, true).HitsPerMinute() / PlayEvent(id, false).HitsPerMinute();
}
}  // namespace

BENCH(bot_event_1_hits, "of those without dodging") {
    return CompareHits(1);
}
BENCH(bot_event_2_hits, "of those without dodging") {
    return CompareHits(2);
}
