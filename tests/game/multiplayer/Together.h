// Two whole games and a relay, advanced in turn frame by frame, in a room with the given enemies:
//     Together fight({"Beety", "Beety"}, 20);
//     CHECK(fight.Differences() == "");
// Whatever one player sees of the enemies, the other must see at nearly the same time.
#pragma once

#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/Math.h"

class ScriptedPlayer;

class Together {
public:
    // The delay is in milliseconds each way, the loss a fraction of all packets.
    Together(std::vector<std::string> enemies, float seconds, int delay = 0, double loss = 0);
    // A run through several rooms, played by two scripted players.
    static Together Run(std::vector<std::string> rooms, std::vector<std::string> enemies,
                        float seconds);

    // Lists what the two games disagreed on, compared once per second.
    std::string Differences() const;
    bool HaveMet() const { return startFrame >= 0; }
    int EnemiesLeft() const;
    // The rooms that a player has been to, and the words that its turns have reported, in order.
    std::string HistoryOf(int player) const;

    // One frame of a player's game, called before it runs. Turns run in that game's own process.
    struct Turn {
        int player = 0, frame = 0;
        ScriptedPlayer& scriptedPlayer;
        float minimisedFor = 0;   // seconds for which the game is minimised, from now on
        float hangsFor = 0;       // seconds for which it hangs without announcing a pause
        bool isQuitting = false;  // closes the game
        std::string report = {};  // one word, reported to the test

        static constexpr float ForEver = 1e6f;
    };
    struct Plan {
        std::vector<std::string> rooms, enemies;  // enemies in each room; if empty, the room's own
        float seconds = 20;
        int delay = 0;
        double loss = 0;
        bool isPlayed = false;  // else the heroes stand and shoot
        int killed = -1;  // the player whose game is killed (2: the relay, 3: the way to it) ...
        float killedAfter = 0;  // ... after this many seconds
        std::function<void(Turn&)> turn = nullptr;
        std::string expectedHistories[2] =
            {};  // the run ends once both players' histories begin with these
    };
    explicit Together(const Plan& plan);

private:
    struct Enemy {
        int health = 0;
        int colliders = 0;  // number of enabled ones
        Vector3 position;
        std::string gesture;
    };
    struct Moment {
        std::map<int, Enemy> enemies;  // by view ID
        std::set<std::string> sounds;  // heard so far; how often each was played may differ
        std::string room;
        std::string report;
        int shots = 0;  // enemy shots in flight
        int signs = 0;
    };
    using Timeline = std::vector<Moment>;  // by frame

    bool HaveArrived(const std::string (&expectedHistories)[2]) const;
    std::string FindStrayEnemies(int player) const;
    static Moment ReadMoment(const std::string& line, const Timeline& before);
    template <class Predicate>
    bool HasMatchNear(const Timeline& timeline, int frame, Predicate&& matches) const;

    bool hasBadConnection;  // steps are cut short, and a puppet's shot may miss its target
    int slack;              // frames by which one player may see something later than the other
    int startFrame = -1;
    Timeline timelines[2];
};
