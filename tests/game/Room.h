// A room with a hero who stands still, and any enemies that the test adds.
#pragma once

#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/level/traps/Watchfires.h"
#include "game/stage/GameControl.h"
#include "game/stage/RoomTrial.h"

class Room {
public:
    explicit Room(std::vector<Template<>> enemies = {}, const char* scene = "Arena_Base",
                  const char* weather = "JUNGLE") {
        StartOver();
        RoomTrial::weather = weather;
        RoomTrial::Start(scene, std::move(enemies));
        AdvanceFrames(3);
        // The room's watchfires would attack a hero who stands still.
        for (Watchfires* torches : Scenes::FindAll<Watchfires>()) torches->SetEnabled(false);
    }
    // Starts a room with one of its own sets of enemies.
    Room(const char* scene, int set) {
        StartOver();
        RoomTrial::Start(scene, {}, set);
        AdvanceFrames(3);
    }
    // Takes over a room that the test has entered in another way.
    struct Present {};
    explicit Room(Present) {}
    ~Room() { StartOver(); }

    GameControl& Stage() const { return *GameControl::Instance; }
    Player& Hero() const { return *Player::Instance; }
    int HeroHealth() const { return Hero().Stats()->CurrentHP; }
    void Pause(bool isPaused, bool byButton = false) const {
        Stage().GamePause = isPaused ? GamePause::YES : GamePause::NO;
        Stage().PauseButtonClicked = byButton;
    }

    // Adds an enemy and runs its first frame. If it doesn't think, it does only what the test makes
    // it do. The hero aims at it, and skills find it, only after JoinFight(*enemy).
    template <class Enemy = EnemyBehavior>
    Enemy* Put(const std::string& name, Vector3 position = {5.5f, 0, 4}, bool thinks = true) const {
        auto* enemy = Create(TemplateNamed<Enemy>(name), position, Quaternion::Euler(0, 180, 0));
        AdvanceFrame();
        if (!thinks && enemy->BehaviourTree) enemy->BehaviourTree->SetEnabled(false);
        return enemy;
    }
    void Run(float seconds) const { AdvanceFrames(int(std::lround(seconds * 60))); }
    // Returns the seconds it took, or infinity if it didn't happen.
    template <class Condition>
    float RunUntil(Condition condition, float maxSeconds = 20) const {
        for (int frame = 0; frame < int(maxSeconds * 60); ++frame) {
            if (condition()) return float(frame) / 60;
            AdvanceFrame();
        }
        return std::numeric_limits<float>::infinity();
    }
};
