// How the fight feels, in figures: runs of a player who reacts after a quarter of a second, and of
// one who never moves. Whoever changes an enemy, a room or the hero looks at them before and after.
#define DOCTEST_CONFIG_DISABLE  // only the session is wanted of its header
#include "engine/Random.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/skills/NewBullet.h"
#include "tests/bench/Bench.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"

namespace {
struct Room {
    int fights = 0;
    double seconds = 0, lost = 0, moving = 0, wait = 0;  // of all its fights
};

// Watches runs through the jungle and the desert. Unless he may die the hero is healed after each
// hit, so that every fight can be seen to its end.
class Runs {
public:
    explicit Runs(bool standsStill, bool isMortal = false) : isMortal(isMortal) {
        for (unsigned seed = 1; seed <= 5; ++seed) {
            Play(seed, standsStill, 2, 1);
            Play(seed, standsStill, 3, 1.6f);
        }
    }

    double PerFight(double Room::*value) const {
        double sum = 0, fights = 0;
        for (auto& [name, room] : rooms) {
            sum += room.*value;
            fights += room.fights;
        }
        return sum / fights;
    }

    std::map<std::string, Room> rooms;
    int shots = 0, hits = 0, firstShots = 0, wrongFirstShots = 0;
    double cleared = 0;  // rooms a run

private:
    // By a hero who is as strong as the chapter takes him to be.
    void Play(unsigned seed, bool standsStill, int chapter, float strength) {
        TestSession session;
        session.now += seed * TestSession::Day;  // some rooms take turns
        session.ReachMenu();
        Chance().Seed(seed);
        SoundLog::Clear();
        level = health = 0;
        isDead = false;
        ScriptedPlayer player;
        player.standsStill = standsStill;
        player.reaction = 15;
        Ref<Player> known;
        player.PlayRun(60 * 60 * 12, [&] {
            GameSettings::ChapterToPlayID = chapter;
            if (Player::Instance && Player::Instance->HasStarted() && !known) {
                known = Player::Instance;
                PlayerParameters& stats = *known->Stats();
                stats.CurrentDamage = RoundToInt(float(stats.CurrentDamage) * strength);
                stats.MaxHealth = RoundToInt(float(stats.MaxHealth) * strength);
                stats.CurrentHP = stats.MaxHealth;
            }
            Watch();
        });
        hits += SoundLog::Count("Enemies_recieveDamage");
        cleared += (level - isDead) / 10.0;
    }

    void Watch() {
        if (!Player::Instance || !GameControl::Instance) return;
        Player& hero = *Player::Instance;
        GameControl& stage = *GameControl::Instance;
        if (std::exchange(level, SceneControl::CurrentScene) != SceneControl::CurrentScene) {
            wait = 0;
            hasBegun = false;
        }
        PlayerParameters& stats = *hero.Stats();
        int before = std::exchange(health, stats.CurrentHP);
        if (stage.IsPaused()) wait += FrameTime();
        bool isFighting = stage.EnemyParametersAssignedFlag && !stage.EnemyDictionary.IsEmpty();
        if (!isFighting || stage.IsPaused()) return;
        Room& room = rooms[NameOfFight()];
        if (!std::exchange(hasBegun, true)) {
            ++room.fights;
            room.wait += wait;
        }
        room.seconds += FrameTime();
        if (isMortal) {
            if (hero.PlayerDied && !std::exchange(isDead, true)) Scenes::Load("MenuScene");
            return;
        }
        room.lost += 100.0 * std::max(before - stats.CurrentHP, 0) / stats.MaxHealth;
        health = stats.CurrentHP = stats.MaxHealth;
        bool isMoving = stats.State == CharacterState::Move;
        room.moving += isMoving ? FrameTime() : 0;
        if (isMoving) hasMoved = true;
        LookAtShots(hero);
    }

    // Each boss counts by itself, until it is gone.
    static std::string NameOfFight() {
        for (auto& [object, enemy] : GameControl::Instance->EnemyDictionary)
            if (object && object->layer == Parameters::BossLayer)
                return Scenes::ActiveName() + ", " + enemy->Stats()->EnemyName;
        return Scenes::ActiveName();
    }

    // The first shot after a walk shows whether the hero has turned in time.
    void LookAtShots(const Player& hero) {
        std::vector<Ref<NewBullet>> flying;
        for (NewBullet* shot : Scenes::FindAll<NewBullet>()) {
            flying.push_back(shot);
            if (std::ranges::count(seen, flying.back()) > 0) continue;
            ++shots;
            if (!hero.ClossestEnemy || !std::exchange(hasMoved, false)) continue;
            Vector3 way = hero.ClossestEnemy->Position() - hero.object->Position();
            ++firstShots;
            wrongFirstShots += Angle(shot->object->Forward(), way.Flat()) > 15;
        }
        seen = std::move(flying);
    }

    const bool isMortal;
    bool isDead = false;
    int level = 0, health = 0;
    double wait = 0;  // since the room stands on the screen
    bool hasBegun = false, hasMoved = false;
    std::vector<Ref<NewBullet>> seen;
};
}  // namespace

static const Runs& Moving() {
    static const Runs runs(false);
    return runs;
}
static const Runs& Standing() {
    static const Runs runs(true);
    return runs;
}

BENCH(fight_wrong_first_shots, "%") {
    return 100.0 * Moving().wrongFirstShots / Moving().firstShots;
}
BENCH(fight_hits, "%") {
    return 100.0 * Moving().hits / Moving().shots;
}
BENCH(fight_lost_by_moving, "% of the health a room") {
    return Moving().PerFight(&Room::lost);
}
BENCH(fight_lost_by_standing, "% of the health a room") {
    return Standing().PerFight(&Room::lost);
}
BENCH(fight_cleared_by_moving, "rooms of ten") {
    return Runs(false, true).cleared;
}
BENCH(fight_cleared_by_standing, "rooms of ten") {
    return Runs(true, true).cleared;
}
BENCH(fight_time_on_the_move, "%") {
    return 100 * Moving().PerFight(&Room::moving) / Moving().PerFight(&Room::seconds);
}
BENCH(fight_room, "s") {
    return Moving().PerFight(&Room::seconds);
}
BENCH(fight_wait, "s") {  // from a room's picture to the first input that counts
    std::map<std::string, Room> standing = Standing().rooms;
    for (auto& [name, room] : Moving().rooms) {
        double fights = room.fights, others = std::max(standing[name].fights, 1);
        std::printf(
            "    %s: wait %.2f s, fight %.0f s, lost %.0f %% by moving, %.0f %% by standing\n",
            name.c_str(), room.wait / fights, room.seconds / fights, room.lost / fights,
            standing[name].lost / others);
    }
    return Moving().PerFight(&Room::wait);
}
