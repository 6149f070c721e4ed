#include <doctest/doctest.h>

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/LevelUp.h"
#include "game/skills/SkillControl.h"
#include "game/skills/SkillInfoPanel.h"
#include "tests/game/Room.h"

namespace {
struct OlderChoice : Room {
    OlderChoice() : Room({TemplateNamed("TrainingDummy")}, "Arena_OlderLevelUp") {
        AdvanceFrames(3);
        Hero().InvincibilityStarActivated = true;
        std::erase_if(EnumToSkillConverter::Instance->LevelUpSkills,  // heals aren't kept as skills
                      [](auto& entry) { return entry.SkillEnum == Skills::Heal; });
        Stage().XpToLevelUp = {100, 200, 300};
    }
    void Earn(float xp) const { ExperienceLevelController::Instance->AddExperience(xp, false); }
    bool IsReady() const {
        return RunUntil([&] { return screen.IsOpen() && screen.CanTap; }, 10) < 10;
    }
    std::vector<Skills> Taken() const {
        std::vector<Skills> taken;
        for (auto& skill : Hero().SkillControl->GetAllSkills()) taken.push_back(skill->SkillEnum);
        return taken;
    }
    LevelUp& screen = *LevelUp::Instance;
};
}  // namespace

TEST_CASE("The older level-up screen opens in its trial room") {
    Room room({}, "Arena_OlderLevelUp");
    CHECK(room.RunUntil([] { return LevelUp::Instance->IsOpen(); }, 10) < 10);
}

TEST_CASE_FIXTURE(OlderChoice, "The older screen gives one skill for each level-up") {
    Earn(200);
    std::vector<Skills> expected;
    for (int button : {0, 2}) {
        REQUIRE(RunUntil([&] { return Stage().IsPaused(); }) < 20);
        AdvanceFrame();
        screen.SelectSkillButton(button);  // the row is still moving
        CHECK(Taken() == expected);
        REQUIRE(IsReady());
        expected.push_back(LevelUp::AvailableSkills[size_t(button)]);
        for (int tap = 0; tap < 2; ++tap) screen.SelectSkillButton(button);
        CHECK(Taken() == expected);
        AdvanceFrame();
    }
    CHECK_FALSE(Stage().IsPaused());
    CHECK(ExperienceLevelController::Instance->LevelUpCounter == 0);
}

TEST_CASE_FIXTURE(OlderChoice, "When the time runs out, the player gets the skill in the middle") {
    screen.StartTimerCoroutine(false);  // nothing is offered yet
    Earn(100);
    REQUIRE(IsReady());
    Skills middle = LevelUp::AvailableSkills[1];
    screen.StartTimerCoroutine(false);
    Run(5.9f);
    CHECK(Taken().empty());
    Run(0.3f);
    CHECK(Taken() == std::vector{middle});
    CHECK_FALSE(Stage().IsPaused());
}

TEST_CASE_FIXTURE(OlderChoice,
                  "A clock beside the offers takes the middle one, unless the player has chosen") {
    auto startClock = [] {
        SceneObject* clock = Scenes::NewObject("Clock");
        clock->Add<Label>();
        clock->Add<ChoseTimerTick>();
        return clock;
    };
    Earn(100);
    REQUIRE(IsReady());
    std::vector expected{LevelUp::AvailableSkills[1]};
    SceneObject* clock = startClock();
    Run(10.4f);
    CHECK(Taken().empty());
    Run(0.3f);
    CHECK(Taken() == expected);
    CHECK_FALSE(clock->IsActive());
    Earn(100);
    REQUIRE(IsReady());
    expected.push_back(LevelUp::AvailableSkills[0]);
    startClock();
    screen.SelectSkillButton(0);
    Run(1);
    Pause(true);
    Run(10);
    CHECK(Taken() == expected);
    CHECK(Stage().IsPaused());  // the clock doesn't end a later pause
}

TEST_CASE_FIXTURE(OlderChoice, "Each choice heals, even if several follow one another") {
    PlayerParameters& hero = *Hero().Stats();
    hero.CurrentHP = 500;
    hero.MaxHealth = 800;
    Hero().LevelUpHeal = 200;
    Earn(200);
    for (int health : {700, 800}) {
        REQUIRE(IsReady());
        std::vector<Skills> offers(3, Skills::Ricochet);  // doesn't change the health
        LevelUp::AvailableSkills = offers;
        screen.SelectSkillButton(0);
        CHECK(hero.CurrentHP == health);
        AdvanceFrame();
    }
}

TEST_CASE_FIXTURE(OlderChoice,
                  "Offers stay until one is taken, and their descriptions can be shown") {
    Earn(100);
    REQUIRE(IsReady());
    std::vector<Skills> offers = LevelUp::AvailableSkills;
    for (int opening = 0; opening < 3; ++opening) {
        EnumToSkillConverter::Instance->InitializeSkillToSelect();
        screen.OnScreenOpen();
        CHECK(LevelUp::AvailableSkills == offers);
    }
    screen.SkillInfoPanel->Show("It shoots");
    Run(0.1f);
    const CanvasGroup& panel = *screen.SkillInfoPanel->object->Get<CanvasGroup>();
    CHECK(panel.opacity < 1);
    Run(0.2f);
    CHECK(panel.opacity == 1);
}
