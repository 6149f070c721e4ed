// What two players meet between the fights.
#include <doctest/doctest.h>

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/picture/Sprite.h"
#include "game/combat/Player.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/SkillControl.h"
#include "game/skills/encounters/Angel.h"
#include "tests/InParallel.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE("Whoever takes several skills waits for the partner's choice, if that one has any") {
    constexpr int both = 2, opened = 240;
    InParallel runs;
    for (int slow : {0, 1, both}) {
        for (int opener : {0, 1, both}) {
            Together::Plan plan{{"Jungle_Clearing"}, {"Beety", "Beety"}, 20};
            plan.isPlayed = true;
            plan.turn = [=](Together::Turn& now) {
                bool isOpener = now.player == opener || opener == both;
                if (!isOpener || now.frame < opened) return;
                auto& choice = *NewLevelUpScreenMultiple::Instance;
                if (now.frame == opened) {
                    std::erase_if(EnumToSkillConverter::Instance->LevelUpSkills,
                                  [](auto& entry) { return entry.SkillEnum == Skills::Heal; });
                    choice.InitializeScreen();
                    ScreenControl::Instance->ShowScreen("MultipleSkillsScreen");
                }
                now.hands.choosesSkills = now.player != slow;
                if (choice.IsScreenActive || !now.told.empty()) return;
                size_t skills = Player::Instance->SkillControl->GetAllSkills().size();
                now.told = now.frame < opened + 60 * 11 ? Text(skills) : "late";
            };
            // Whoever has no partner in this has all the time of the world.
            bool isDone = slow == both ? false : opener == both || slow != opener;
            auto wayOf = [=](int player) {
                return isDone && (player == opener || opener == both) ? "Jungle_Clearing 3 "
                                                                      : "Jungle_Clearing ";
            };
            runs.Add([=] {
                Together run(plan);
                bool isRight =
                    run.WayOf(0).starts_with(wayOf(0)) && run.WayOf(1).starts_with(wayOf(1));
                return isRight ? "" : Text("opened by ", opener, ", slow ", slow, "\n");
            });
        }
    }
    CHECK(runs.Run() == "");
}

TEST_CASE("The angel offers both players the same skill") {
    Together::Plan plan{{"Arena_Angel"}, {}, 8};
    plan.turn = [](Together::Turn& now) {
        if (!Angel::Instance) return;
        now.told = Angel::Instance->object->FindChild("Skill/Icon")->Get<Sprite>()->sprite.name;
    };
    for (uint64_t seed : {1, 2, 3}) {
        Chance().Seed(seed);
        Together run(plan);
        CHECK(run.WayOf(0).starts_with("Arena_Angel Skill"));
        CHECK(run.WayOf(0) == run.WayOf(1));
    }
}

TEST_CASE("Whoever is asked stands still, also when the partner leads on into the next room") {
    for (int asked : {0, 1}) {
        Together::Plan plan{{"Arena_Base", "Jungle_Clearing"}, {}, 10};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& now) {
            if (now.player != asked || !Player::Instance || !GameControl::Instance) return;
            static bool hasMet = false;
            bool isFree = !GameControl::Instance->IsPaused();
            if (isFree && !std::exchange(hasMet, true))
                Create(TemplateNamed("HealStone"), Player::Instance->object->Position());
            now.hands.choosesSkills = !hasMet;
            bool isAsked = Scenes::Find("TotemHelpChose")->Get<CustomScreen>()->IsOpen();
            if (isAsked) now.told = GameControl::Instance->IsPaused() ? "stands" : "runs";
        };
        Together run(plan);
        std::string way = run.WayOf(asked);
        CAPTURE(way);
        CHECK(way.find("Jungle_Clearing") != way.npos);
        CHECK(way.ends_with(" stands "));  // a new room lets everybody go for one frame
    }
}
