// A run through a chapter by a scripted player, with figures about its fights.
#pragma once

#include "engine/Random.h"
#include "engine/sound/SoundLog.h"
#include "game/GameSettings.h"
#include "game/combat/Parameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/skills/NewBullet.h"
#include "game/stage/RunReport.h"
#include "game/stage/waves/EnemyInstantiation.h"
#include "tests/bench/Bench.h"
#include "tests/game/Chapters.h"
#include "tests/game/ScriptedPlayer.h"

struct RoomTally {                            // totals of all fights in a room
    int fights = 0, deaths = 0, defeats = 0;  // defeats: would have cost more health than there is
    double seconds = 0, lost = 0, lostSquared = 0, moving = 0, wait = 0;

    void operator+=(const RoomTally& other) {
        fights += other.fights;
        deaths += other.deaths;
        defeats += other.lost >= 100;  // `other` comes from one run, which fights in each room once
        seconds += other.seconds;
        lost += other.lost;
        lostSquared += other.lost * other.lost;
        moving += other.moving;
        wait += other.wait;
    }
    // The standard error of the mean loss.
    double StandardError() const {
        double mean = lost / fights;
        return std::sqrt(std::max(lostSquared / fights - mean * mean, 0.0) / fights);
    }
};

struct RunTally {
    int count = 0;  // of runs
    std::map<std::string, RoomTally> rooms;
    int shots = 0, hits = 0, firstShots = 0, wrongFirstShots = 0;
    double cleared = 0;  // rooms

    void operator+=(const RunTally& other) {
        ++count;
        for (auto& [name, room] : other.rooms) rooms[name] += room;
        shots += other.shots;
        hits += other.hits;
        firstShots += other.firstShots;
        wrongFirstShots += other.wrongFirstShots;
        cleared += other.cleared;
    }
    double PerFight(double RoomTally::*value) const {
        double sum = 0, fights = 0;
        for (auto& [name, room] : rooms) {
            sum += room.*value;
            fights += room.fights;
        }
        return sum / fights;
    }
};

inline bool IsRoomSelected(const std::string& room) {
    auto isPart = [&](const std::string& word) { return room.find(word) != std::string::npos; };
    return Bench::arguments.empty() || std::ranges::any_of(Bench::arguments, isPart);
}

struct RunOptions {
    bool standsStill = false;
    bool isMortal = false;  // if not, healed after each hit to see every fight to its end
    size_t reaction = 15;   // frames
    bool meetsOnlyBosses = false;
    std::string boss = "";  // the only boss to fight, by template name; empty for all
};

// Plays one run through a chapter; 2 is the jungle. Needs a session.
class Run {
public:
    Run(RunOptions options, unsigned seed, int chapter) : options(options), chapter(chapter) {
        for (unsigned run = 0; run < seed % 6; ++run) ReportLostRun(int(run));
        Chance().Seed(seed);
        SoundLog::Clear();
        Scenes::loaded.Add(this, &Run::ReplaceBoss);
        ScriptedPlayer player;
        player.standsStill = options.standsStill;
        player.reaction = options.reaction;
        frames = player.PlayRun(60 * 60 * 15, [&] {
            GameSettings::ChapterToPlayID = chapter;
            if (Player::Instance && GameControl::Instance) Watch();
        });
        for (int frame = 0; frame < 20; ++frame) player.AdvanceFrame();  // releases all keys
        Scenes::loaded.Remove(this, &Run::ReplaceBoss);
        tally.hits = SoundLog::Count("Enemies_recieveDamage");
        tally.cleared = level - isDead;
    }

    RunTally tally;
    int frames;                  // from menu to menu; 0 if the run never ended
    int damage = 0, health = 0;  // of the hero at the start
    bool isDead = false;

private:
    // Rooms and last bosses rotate with every reported run; this skips one turn.
    void ReportLostRun(int number) const {
        Json progress{{"ChapterIndex", chapter}, {"Level", 8}};
        RunReport::Send({{"Data",
                          {{"CHAPTER_PROGRESS", progress.Write()},
                           {"LOOT", "[]"},
                           {"SCROLLS", "[]"},
                           {"EVENT_PLAYED", false},
                           {"HAS_DOUBLE_XP", false},
                           {"ELO_RATING", number}}}});
        AdvanceFrames(10);
    }
    void Watch() {
        Player& hero = *Player::Instance;
        GameControl& stage = *GameControl::Instance;
        if (std::exchange(level, SceneControl::CurrentScene) != SceneControl::CurrentScene) {
            wait = 0;
            hasBegun = false;
        }
        PlayerParameters& stats = *hero.Stats();
        if (++framesWatched == 5) damage = stats.CurrentDamage, health = stats.MaxHealth;
        int before = std::exchange(healthLeft, stats.CurrentHP);
        if (stage.IsPaused()) wait += FrameTime();
        bool hasEnemies = stage.EnemyParametersAssignedFlag && !stage.EnemyDictionary.IsEmpty();
        if (options.isMortal && hero.PlayerDied && !std::exchange(isDead, true))
            ++tally.rooms[fight].deaths;
        if (!hasEnemies || stage.IsPaused() || isDead) return;
        if (!IsSelected() || (options.meetsOnlyBosses && !Boss())) return stage.KillAllEnemies();
        RoomTally& room = tally.rooms[fight = NameOfFight()];
        if (!std::exchange(hasBegun, true)) {
            ++room.fights;
            room.wait += wait;
        }
        room.seconds += FrameTime();
        room.lost += 100.0 * std::max(before - stats.CurrentHP, 0) / stats.MaxHealth;
        if (options.isMortal) return;
        healthLeft = stats.CurrentHP = stats.MaxHealth;
        bool isMoving = stats.State == CharacterState::Move;
        room.moving += isMoving ? FrameTime() : 0;
        if (isMoving) hasMoved = true;
        TallyShots(hero);
    }

    bool IsRoomOfBoss() const {
        int room = SceneControl::CurrentScene;
        if (room != 5 && room != 10) return false;
        return std::ranges::count(BossesOf(Chapters[chapter - 2], room == 5 ? "Mid" : "Last"),
                                  options.boss) > 0;
    }
    void ReplaceBoss(const std::string&) {  // instead of the one whose turn it is
        auto* spawner = Scenes::FindFirst<EnemyInstantiation>();
        if (!spawner || !IsRoomOfBoss()) return;
        SceneControl::LevelsToLoad[SceneControl::CurrentScene - 1].EnemyConfiguration = 0;
        spawner->ReplaceEnemies({TemplateNamed(options.boss)});
    }

    bool IsSelected() const {
        return options.boss.empty() ? IsRoomSelected(Scenes::ActiveName()) : IsRoomOfBoss();
    }

    // Each set of enemies counts separately, and so does each boss while it is alive.
    std::string NameOfFight() const {
        std::string name = Text(chapter, level < 10 ? ".0" : ".", level, " ", Scenes::ActiveName(),
                                " ", SceneControl::CurrentLevel()->EnemyConfiguration);
        EnemyBehavior* boss = Boss();
        return boss ? name + ", " + boss->Stats()->EnemyName : name;
    }
    static EnemyBehavior* Boss() {
        for (auto& [object, enemy] : GameControl::Instance->EnemyDictionary)
            if (object && object->layer == Parameters::BossLayer) return enemy.Get();
        return nullptr;
    }

    // The first shot after a walk shows whether the hero turned in time.
    void TallyShots(const Player& hero) {
        std::vector<Ref<NewBullet>> flying;
        for (NewBullet* shot : Scenes::FindAll<NewBullet>()) {
            flying.push_back(shot);
            if (std::ranges::count(seen, flying.back()) > 0) continue;
            ++tally.shots;
            if (!hero.ClossestEnemy || !std::exchange(hasMoved, false)) continue;
            Vector3 toEnemy = hero.ClossestEnemy->Position() - hero.object->Position();
            ++tally.firstShots;
            tally.wrongFirstShots += Angle(shot->object->Forward(), toEnemy.Flat()) > 15;
        }
        seen = std::move(flying);
    }

    const RunOptions options;
    const int chapter;
    int framesWatched = 0, level = 0, healthLeft = 0;
    double wait = 0;  // seconds in this room before the fight
    bool hasBegun = false, hasMoved = false;
    std::string fight;  // the latest one
    std::vector<Ref<NewBullet>> seen;
};

// Plays runs through all chapters, with heroes equipped for them.
RunTally PlayRuns(RunOptions options, unsigned runs = Bench::arguments.empty() ? 16 : 60);
// Prints the figures of each fight.
void ShowRooms(const RunTally& runs);
