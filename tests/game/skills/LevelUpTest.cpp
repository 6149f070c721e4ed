#include <doctest/doctest.h>

#include <set>

#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/combat/PlayerFlash.h"
#include "game/level/StageExits.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/SkillControl.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/NextLevel.h"
#include "game/stage/RunLuck.h"
#include "tests/game/Fight.h"
#include "tests/game/StillBot.h"
#include "tests/game/onboarding/StubTutorial.h"

namespace {
struct LevelUpFight : Fight {
    LevelUpFight() {
        Hero().InvincibilityStarActivated = true;
        for (EnemyBehavior* enemy : Enemies())
            enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = 100000;
        Stage().XpToLevelUp = {100, 200, 300};
        std::erase_if(EnumToSkillConverter::Instance->LevelUpSkills,  // heals aren't kept as skills
                      [](auto& entry) { return entry.SkillEnum == Skills::Heal; });
        bar.AddExperience(0, false);
    }
    std::string Label() const {
        return std::string(Scenes::Find("Experience")->GetInChildren<::Label>()->GetText());
    }
    template <class Condition>
    bool RunUntil(Condition condition, int maxFrames = 600) const {
        for (int i = 0; i < maxFrames && !condition(); ++i) AdvanceFrame();
        return condition();
    }
    void Tap() const {
        Input::PostTap("LevelUpScreen/Cards/1");
        AdvanceFrames(3);
    }
    size_t SkillsTaken() const { return Hero().SkillControl->GetAllSkills().size(); }

    ExperienceLevelController& bar = *ExperienceLevelController::Instance;
    NewLevelUpScreenRegular& screen = *NewLevelUpScreenRegular::Instance;
};
}  // namespace

TEST_CASE_FIXTURE(LevelUpFight,
                  "Each level-up gives one skill, and the gate waits for all of them") {
    size_t before = SkillsTaken();
    PlayerParameters& stats = *Hero().Stats();
    stats.CurrentHP = stats.MaxHealth - 50;
    Hero().LevelUpHeal = 30;
    Stage().TotalXPForLevel = 250;  // three levels' worth is 300
    for (EnemyBehavior* enemy : Enemies()) enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(10);
    CHECK(bar.LevelUpCounter == 2);
    CHECK_FALSE(screen.IsScreenActive);  // the bar is still being filled
    for (int left : {2, 1}) {
        REQUIRE(RunUntil([&] { return screen.IsScreenActive; }));
        CHECK(bar.LevelUpCounter == left);
        CHECK(Stage().IsPaused());
        std::vector<std::string> offers = screen.GetActiveSkills();
        CHECK(std::set(offers.begin(), offers.end()).size() == 3);
        // Players who tap to hurry the reels don't take a skill before they have seen it.
        for (int early = 0; early < 6 || !screen.CanClick; ++early) {
            Tap();
            AdvanceFrames(9);
        }
        Tap();
        CHECK(bar.LevelUpCounter == left);
        bool pauses = left == 2;
        if (pauses) AdvanceFrames(20);
        for (int taps = pauses ? 1 : 6; taps > 0 && bar.LevelUpCounter == left; --taps) {
            Tap();
            AdvanceFrames(9);
        }
        CHECK(NameOf(Hero().SkillControl->GetAllSkills().back()->SkillEnum) == offers[0]);
    }
    CHECK(SkillsTaken() == before + 2);
    CHECK(stats.CurrentHP == stats.MaxHealth);
    CHECK(Label() == "LV.3");
    CHECK_FALSE(screen.IsScreenActive);
    CHECK_FALSE(Stage().IsPaused());
    CHECK(PlayerFlash::Enabled);
}

TEST_CASE_FIXTURE(LevelUpFight,
                  "The exit waits for a skill earned after the fight, as at a wheel") {
    Stage().XpToLevelUp = {1000, 2000};
    for (EnemyBehavior* enemy : Enemies()) enemy->Stats()->CurrentHP = 0;
    REQUIRE(RunUntil([&] { return Stage().EndStageFlag; }));
    AdvanceFrames(120);
    int room = SceneControl::CurrentScene;
    bar.AddExperience(1000, false);
    AdvanceFrame();
    Hero().object->SetPosition(Scenes::FindFirst<NextLevel>()->object->Position());
    REQUIRE(RunUntil([&] { return screen.CanClick; }));
    CHECK(SceneControl::CurrentScene == room);
    Tap();
    CHECK(RunUntil([&] { return SceneControl::CurrentScene > room; }));
}

TEST_CASE_FIXTURE(LevelUpFight,
                  "A skill earned just before a portal takes the hero away is offered beyond it") {
    auto isChoosing = [&] { return screen.IsScreenActive; };
    int frames = 0;
    for (bar.AddExperience(100, true); !isChoosing() && frames < 600; ++frames) AdvanceFrame();
    REQUIRE(RunUntil([&] { return screen.CanClick; }));
    Tap();
    bar.AddExperience(100, true);
    AdvanceFrames(frames - 3);
    SceneControl::Instance->StartFadeInAnim();
    int room = SceneControl::CurrentScene;
    CHECK(RunUntil([&] { return isChoosing() || SceneControl::CurrentScene > room; }));
    CHECK_FALSE(isChoosing());  // it would be hidden, and the fade would wait for it
    CHECK(RunUntil(isChoosing));
}

TEST_CASE_FIXTURE(LevelUpFight,
                  "Watching a video always replaces the skills on offer, whatever the run's seed") {
    bar.AddExperience(100, true);
    for (int luck : {1, 2, 3}) {
        RunRandom::Luck.Seed = luck;
        NewLevelUpScreenRegular::Open();
        std::vector<std::string> offers = screen.GetActiveSkills();
        screen.InitializeScreen();
        CHECK(screen.GetActiveSkills() != offers);
        screen.IsScreenActive = false;
    }
}

TEST_CASE_FIXTURE(LevelUpFight, "Mines near the hero are removed when he is offered a skill") {
    auto lay = [&](Vector3 offset) {
        return Ref(Create(TemplateNamed("MineBlastSC"), Hero().object->Position() + offset));
    };
    Ref<SceneObject> near = lay({0, 0, 2.5f}), far = lay({0, 0, 3.5f});
    bar.AddExperience(100, true);
    CHECK(near);
    REQUIRE(RunUntil([&] { return screen.CanClick; }));
    CHECK_FALSE(near);
    CHECK(far);
}

TEST_CASE_FIXTURE(LevelUpFight,
                  "The last level-up of a run still offers a skill, and none comes after it") {
    for (float xp : {299.0f, 1.0f, 500.0f}) bar.AddExperience(xp, true);
    CHECK(bar.LevelUpCounter == 3);
    CHECK(Hero().XP == 300);
    REQUIRE(RunUntil([&] { return screen.IsScreenActive; }));
    CHECK(Label() == "LV.MAX");
}

TEST_CASE_FIXTURE(LevelUpFight, "There is always a choice, however few skills are left") {
    std::vector<SkillToIcon>& pool = EnumToSkillConverter::Instance->LevelUpSkills;
    for (size_t left : {2, 0}) {
        pool.resize(left);
        bar.AddExperience(100, true);
        REQUIRE(RunUntil([&] { return screen.CanClick; }));
        Tap();
        CHECK_FALSE(Stage().IsPaused());
    }
}

TEST_CASE_FIXTURE(LevelUpFight, "Only a hurt hero is offered a heal") {
    EnumToSkillConverter::Instance->LevelUpSkills = {
        {Skills::Heal, {}}, {Skills::MaxHP, {}}, {Skills::WeaponPowerMajor, {}}};
    PlayerParameters& stats = *Hero().Stats();
    for (int wound : {0, 1}) {
        stats.CurrentHP = stats.MaxHealth - wound;
        bar.AddExperience(100, true);
        REQUIRE(RunUntil([&] { return screen.CanClick; }));
        std::vector<std::string> offers = screen.GetActiveSkills();
        CHECK(std::ranges::count(offers, "Heal") == wound);
        Tap();
    }
}

TEST_CASE_FIXTURE(LevelUpFight,
                  "A fallen hero who chooses a skill stays down until he is revived") {
    EnumToSkillConverter::Instance->LevelUpSkills = {{Skills::Heal, {}}};
    Hero().LevelUpHeal = 30;
    bar.AddExperience(100, true);
    Hero().Stats()->CurrentHP = 0;
    REQUIRE(RunUntil([&] { return screen.CanClick; }));
    REQUIRE(Hero().PlayerDied);
    Tap();
    CHECK_FALSE(screen.IsScreenActive);
    CHECK(Hero().Stats()->CurrentHP == 0);
    CHECK(Hero().Animator->GetBool("DeathBool"));
}

TEST_CASE_FIXTURE(LevelUpFight,
                  "With a partner the choice ends when both have chosen, or the time is up") {
    BotPartner::Instance = Scenes::NewObject("Partner")->Add<StillBot>();
    size_t before = SkillsTaken();
    bar.AddExperience(200, true);
    REQUIRE(RunUntil([&] { return screen.CanClick; }));
    Tap();
    AdvanceFrames(120);
    CHECK(SkillsTaken() == before);
    screen.OnPartnerSelected();
    CHECK(SkillsTaken() == before + 1);

    REQUIRE(RunUntil([&] { return screen.CanClick; }));
    std::string second = screen.GetActiveSkills()[1];
    screen.OnPartnerSelected();
    AdvanceFrames(60 * 7);
    CHECK(SkillsTaken() == before + 1);
    CHECK(RunUntil([&] { return !screen.IsScreenActive; }, 120));
    CHECK(NameOf(Hero().SkillControl->GetAllSkills().back()->SkillEnum) == second);
}

// The defeat can open while a player who chose late waits for the partner.
TEST_CASE_FIXTURE(LevelUpFight, "A second skill to choose doesn't cover the run's result") {
    BotPartner::Instance = Scenes::NewObject("Partner")->Add<StillBot>();
    bar.AddExperience(200, true);
    REQUIRE(RunUntil([&] { return screen.CanClick; }));
    Tap();
    DeathScreen::Open();
    screen.OnPartnerSelected();
    AdvanceFrames(60);
    CHECK(DeathScreen::Instance->object->Get<CustomScreen>()->IsOpen());
}

TEST_CASE_FIXTURE(LevelUpFight, "The tutorial offers three skills of its own, and points to one") {
    TutorialManager* tutorial = StubTutorial();
    tutorial->TutorialSkills = {{Skills::Heal, Skills::Ricochet, Skills::FlameBullet, 1},
                                {Skills::FlameBullet, Skills::Heal, Skills::Ricochet, 2}};
    size_t pool = EnumToSkillConverter::Instance->LevelUpSkills.size();
    const char* pointedCard = "2";
    for (std::vector<std::string> offers : std::vector<std::vector<std::string>>{
             {"Heal", "Ricochet", "FlameBullet"}, {"FlameBullet", "Heal", "Ricochet"}}) {
        bar.AddExperience(100, true);
        REQUIRE(RunUntil([&] { return screen.CanClick; }));
        CHECK(screen.GetActiveSkills() == offers);
        for (const char* card : {"1", "2", "3"})
            CHECK(screen.object->FindChild(Text("Cards/", card, "/Pointer"))->IsActive() ==
                  (std::string(card) == pointedCard));
        Tap();
        pointedCard = "3";
    }
    CHECK(EnumToSkillConverter::Instance->LevelUpSkills.size() == pool);  // nothing is used up
}
