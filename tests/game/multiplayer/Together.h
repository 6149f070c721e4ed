// Two whole games and a relay, moved on frame by frame in turn, in a room with the given enemies:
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
    // Delay in milliseconds each way, loss as a part of all packets.
    Together(std::vector<std::string> enemies, float seconds, int delay = 0, double loss = 0);
    // A run through some rooms by two who play it.
    static Together Run(std::vector<std::string> rooms, std::vector<std::string> enemies,
                        float seconds);

    // What was not alike at the end of some second, in lines.
    std::string Differences() const;
    int ShotsSeen() const;  // by the player who is not master
    bool HaveMet() const { return begin >= 0; }
    int EnemiesLeft() const;
    // The rooms where a player has been and what its turns have told, one after the other.
    std::string WayOf(int player) const;

    // One frame of a player's game, before it is lived. Turns run in that game's own process.
    struct Turn {
        int player = 0, frame = 0;
        ScriptedPlayer& hands;
        float minimisedFor = 0;  // seconds, from now on; ForEver counts as an end
        float hangsFor = 0;      // the same, but the game says nothing about it
        bool isLeft = false;     // the game is closed
        std::string told = {};   // one word for the test

        static constexpr float ForEver = 1e6f;
    };
    struct Plan {
        std::vector<std::string> rooms, enemies;  // in each room, else who belongs there
        float seconds = 20;
        int delay = 0;
        double loss = 0;
        bool isPlayed = false;  // else the heroes stand and shoot
        int killed = -1;        // whose game ends without a word (2: the relay) ...
        float killedAfter = 0;  // ... after these seconds
        std::function<void(Turn&)> turn = nullptr;
        std::string ways[2] = {};  // ends when both players have gone them
    };
    explicit Together(const Plan& plan);

private:
    struct Enemy {
        int health = 0;
        int touching = 0;  // volumes that hit or can be hit
        Vector3 place;
        std::string gesture;
    };
    struct Moment {
        std::map<int, Enemy> enemies;  // by view
        std::set<std::string> sounds;  // heard so far; how often may differ
        std::string room;
        std::string told;
        int shots = 0;  // of enemies, in flight
        int signs = 0;
    };
    using Story = std::vector<Moment>;  // by frame

    bool HaveGone(const std::string (&ways)[2]) const;
    std::string Strays(int player) const;
    static Moment ReadMoment(const std::string& line, const Story& before);
    template <class IsAlike>
    bool IsSeen(const Story& by, int frame, IsAlike&& isAlike) const;

    bool isRough;  // then steps are cut short, and a puppet's shot may miss what its player hit
    int slack;     // frames by which one may see something later than the other
    int begin = -1;
    Story stories[2];
};
