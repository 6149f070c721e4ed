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
    int ShotsSeen() const;  // by the player who isn't the master
    bool HaveMet() const { return begin >= 0; }
    int EnemiesLeft() const;
    // The rooms that a player has been to, and the words that its turns have reported, in order.
    std::string HistoryOf(int player) const;

    // One frame of a player's game, called before it runs. Turns run in that game's own process.
    struct Turn {
        int player = 0, frame = 0;
        ScriptedPlayer& hands;
        float minimisedFor = 0;  // seconds, from now on; ForEver means for good
        float hangsFor = 0;      // the same, but the game doesn't announce it
        bool isLeft = false;     // closes the game
        std::string told = {};   // one word, reported to the test

        static constexpr float ForEver = 1e6f;
    };
    struct Plan {
        std::vector<std::string> rooms, enemies;  // enemies in each room; if empty, the room's own
        float seconds = 20;
        int delay = 0;
        double loss = 0;
        bool isPlayed = false;  // else the heroes stand and shoot
        int killed = -1;        // the player whose game is killed (2: the relay) ...
        float killedAfter = 0;  // ... after this many seconds
        std::function<void(Turn&)> turn = nullptr;
        std::string ways[2] = {};  // the run ends when both players have got this far
    };
    explicit Together(const Plan& plan);

private:
    struct Enemy {
        int health = 0;
        int touching = 0;  // enabled colliders
        Vector3 place;
        std::string gesture;
    };
    struct Moment {
        std::map<int, Enemy> enemies;  // by view ID
        std::set<std::string> sounds;  // heard so far; how often may differ
        std::string room;
        std::string told;
        int shots = 0;  // of enemies, in flight
        int signs = 0;
    };
    using Story = std::vector<Moment>;  // by frame

    bool HaveArrived(const std::string (&ways)[2]) const;
    std::string FindStrayEnemies(int player) const;
    static Moment ReadMoment(const std::string& line, const Story& before);
    template <class IsAlike>
    bool IsSeen(const Story& by, int frame, IsAlike&& isAlike) const;

    bool isRough;  // bad connection: steps are cut short, and a puppet's shot may miss its target
    int slack;     // frames by which one player may see something later than the other
    int begin = -1;
    Story stories[2];
};
