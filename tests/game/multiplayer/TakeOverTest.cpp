#include <doctest/doctest.h>

#include "engine/Text.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/jungle/SpiderEnemy.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "tests/ParallelRunner.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/Together.h"
#include "tests/standins/RelayParty.h"

// Lists the visible parts of a figure, and the flags that are set in its animators.
static void CollectVisibleParts(const SceneObject& part, const std::string& path,
                                std::set<std::string>& look) {
    // Target belongs to the hero, and chips may still fly off after a hit.
    if (!part.IsActiveSelf() || part.name == "Target" || part.name == "Chips") return;
    look.insert(path);
    if (auto* animator = part.Get<Animator>())
        for (auto& parameter : AnimatorFile::Get(animator->file)->parameters)
            if (animator->GetBool(parameter.name)) look.insert(path + parameter.name + "!");
    for (SceneObject* child : part.Children())
        CollectVisibleParts(*child, path + std::string(child->name) + "/", look);
}

// Closes the first player's game at that frame. From then on, the enemy in the other game can't
// start anything new, so whatever it still shows in addition to its normal look is left over.
static std::function<void(Together::Turn&)> LeaveAt(int frame) {
    return [=, look = std::set<std::string>(),
            state = CharacterState::Attack](Together::Turn& now) mutable {
        if (Player* hero = Player::Instance.Get()) {  // nobody dies
            hero->Stats()->CurrentDamage = 0;
            hero->Stats()->CurrentHP = hero->Stats()->MaxHealth;
        }
        if (now.player == 0) return void(now.isQuitting = now.frame == frame);
        auto* enemy = Scenes::FindFirst<EnemyBehavior>();
        if (!enemy) return;
        if (look.empty()) CollectVisibleParts(*enemy->object, "/", look);
        if (now.frame < frame - 1) {
            state = enemy->Stats()->State;
        } else if (BehaviourTree* tree = enemy->BehaviourTree.Get()) {
            enemy->Stats()->State = CharacterState::Stun;
            if (!PhotonNetworkExtension::IsMasterClient()) return;
            tree->SetEnabled(false);
            enemy->BehaviourTree = nullptr;
            enemy->Stats()->State = state;
        } else if (now.frame == frame + 180) {
            std::set<std::string> currentLook;
            CollectVisibleParts(*enemy->object, "/", currentLook);
            now.report = "left:";
            for (const std::string& thing : currentLook)
                if (!look.contains(thing) && !enemy->IsHidden) now.report += thing;
        }
    };
}

// A room whose enemies are controlled by another player's game until that player leaves.
struct RoomWithHost : Room {
    RoomWithHost() : Room({}, "Arena_Boss") {
        RealtimeService::Instance = &party.InviteToJoin(party.InviteHost()).client;
        GameSettings::GameState = GameState::Multiplayer;
    }
    ~RoomWithHost() { RealtimeService::Instance = nullptr; }

    void LetHostLeave() const {
        GameSettings::GameState = GameState::SinglePlayer;
        AdvanceFrame();
    }
    RelayParty party;
};

TEST_CASE("Breath and tongues no longer hurt once the host has left in the middle of the attack") {
    struct Case {
        const char *kind, *state, *area;
    };
    for (auto [kind, state, area] : {Case{"Vivivu", "Fire", "FiringPos/Breath"},
                                     {"Yeti", "Sneeze", "Blast"},
                                     {"Lingo", "Lick", "Tongue/HitObject"}}) {
        CAPTURE(kind);
        RoomWithHost room;
        EnemyBehavior* enemy = room.Put(kind);
        enemy->object->Get<Animator>()->Play(state);
        SceneObject& part = *enemy->object->FindChild(area);
        auto hurts = [&] { return part.IsActive() && part.Get<Collider>()->IsEnabled(); };
        CHECK(room.RunUntil(hurts, 3) < 3);
        AdvanceFrame();
        room.LetHostLeave();
        CHECK_FALSE(hurts());
    }
}

TEST_CASE("The footsteps of a Beety that was walking when the host left can end") {
    RoomWithHost room;
    auto* beety = room.Put<SpiderEnemy>("Beety", {5.5f, 0, 4}, false);
    beety->SyncBettyMove(true);
    room.Run(0.5f);
    CHECK(Sound::IsPlaying("Beetle_Move"));
    room.LetHostLeave();
    CHECK(room.RunUntil([] { return !Sound::IsPlaying("Beetle_Move"); }) < 1);
}

TEST_CASE("Nothing that an enemy has begun is left over when the host leaves" *
          doctest::test_suite("long")) {
    ParallelRunner fights;
    const std::array leaveFrames{287, 384, 578};  // used in turn
    size_t count = 0;
    for (const std::string& kind : EnemyKinds()) {
        int frame = leaveFrames[count++ % leaveFrames.size()];
        fights.Add([=] {
            Together::Plan plan{{"Jungle_Clearing"}, {kind}, float(frame) / 60 + 3};
            plan.turn = LeaveAt(frame);
            std::string history = Together(plan).HistoryOf(1);
            return history.ends_with(" left: ") ? ""
                                                : Text(kind, " at ", frame, ": ", history, "\n");
        });
    }
    CHECK(fights.Run() == "");
}
