// The reward wheel of a run, which appears after a boss: the hero touches it, the player spins.
#include "game/wheels/SpinnerWheel.h"

#include "engine/Input.h"
#include "engine/navigation/Agent.h"
#include "game/level/RewardCrates.h"
#include "game/platform/AdLimits.h"
#include "game/services/ScreenControl.h"
#include "game/skills/SkillControl.h"
#include "game/wheels/SpinnerWheelScreen.h"
#include "tests/game/Room.h"
#include "tests/game/SignedInRoom.h"
#include "tests/game/onboarding/StubTutorial.h"

namespace {
struct WheelRoom : SignedInRoom {
    // Fills the whole wheel with the same reward.
    explicit WheelRoom(GenericRewardType reward, int amount = 1)
        : SignedInRoom({"Arena_Base", "Arena_Boss", "Jungle_Clearing"}) {
        SceneControl::LevelsToLoad[1].EnemyConfiguration = 0;
        SceneControl::Instance->LoadScene();
        Stage().XpToLevelUp = {100000};  // no level-ups
        Hero().InvincibilityStarActivated = true;
        AdvanceFrames(400);  // past the camera flight
        Fill(reward, amount);
    }
    static SpinnerWheel* Wheel() { return Scenes::FindFirst<SpinnerWheel>(); }
    static void Fill(GenericRewardType type, int amount) {
        for (Reward& reward : Wheel()->ListOfRewards) {
            reward.RewardType = type;
            reward.Ammount = amount;
            reward.SkillReward.reset();
        }
    }
    static void WalkIntoWheel() {
        Hero().NavMesh->Warp(Wheel()->object->Position() - Vector3{0, 0, 0.9f});
        AdvanceFrames(5);
    }
    static void BeatBoss() {
        Stage().KillAllEnemies();
        AdvanceFrames(60);
    }
    static bool IsOpen(const char* screen) {
        return Scenes::Find(screen)->Get<CustomScreen>()->IsOpen();
    }
    static void Spin(const char* screen = "SpinningWheelScreen") {
        AdvanceFrames(100);
        for (const char* button : {"Spin", "Spin", "Close"})  // in one frame
            Input::PostTap(Text(screen, "/1/", button));
        for (int frame = 0; frame < 600 && IsOpen(screen); ++frame) AdvanceFrame();
        CHECK_FALSE(IsOpen(screen));
    }
    void Play() const {
        BeatBoss();
        WalkIntoWheel();
        Spin();
    }
    static void CheckGameContinues() {
        AdvanceFrames(60);
        CHECK_FALSE(Stage().IsPaused());
        CHECK_FALSE(ScreenControl::Instance->HasOpenQuestion());
        CHECK(IsOpen("GameHUD"));
        CHECK_FALSE(Wheel());
    }
};
}  // namespace

TEST_CASE("The wheel rises when the boss is beaten, and can be spun or closed once") {
    for (bool isSpun : {true, false}) {
        WheelRoom run(GenericRewardType::Coin, 30);
        while (EnergyAdLimit.GetRemainingAds() > 0) EnergyAdLimit.AdWatched();
        run.WalkIntoWheel();
        CHECK_FALSE(run.IsOpen("SpinningWheelScreen"));
        run.BeatBoss();
        CHECK_FALSE(run.IsOpen("SpinningWheelScreen"));  // it doesn't rise under the hero
        run.Hero().NavMesh->Warp({5.5f, 0, -5});
        AdvanceFrames(60);
        run.WalkIntoWheel();
        REQUIRE(run.IsOpen("SpinningWheelScreen"));
        CHECK(run.Stage().IsPaused());
        float experience = run.Hero().XP;
        if (isSpun) {
            run.Spin();
        } else {
            AdvanceFrames(30);
            Input::PostTap("SpinningWheelScreen/1/Close");
            AdvanceFrames(3);
        }
        run.CheckGameContinues();
        CHECK(run.Hero().XP == experience + (isSpun ? 30 : 0));
    }
}

TEST_CASE("The hero gets what the wheel shows") {
    struct Case {
        GenericRewardType type;
        int amount, skills, health, gems;
    };
    using enum GenericRewardType;
    for (const Case& reward : {Case{Skill, 1, 1, 0, 0},
                               {AngelSkill, 1, 1, 0, 0},
                               {Heal, 1, 0, 400, 0},
                               {Diamond, 5, 0, 0, 5}}) {
        CAPTURE(NameOf(reward.type));
        WheelRoom run(reward.type, reward.amount);
        PlayerParameters& stats = *run.Hero().Stats();
        stats.BaseHP = stats.MaxHealth = 1000;
        stats.CurrentHP = 100;
        size_t skills = run.Hero().SkillControl->GetAllSkills().size();
        int gems = GamesparksData::PlayerData.Diamonds;
        for (int index : {-1, 6}) run.Wheel()->SetRewardIndex(index);  // only 0 to 5 exist
        CHECK(run.Wheel()->RewardIndexToGive >= 0);
        CHECK(run.Wheel()->RewardIndexToGive < 6);
        run.Play();
        AdvanceFrames(30);
        CHECK(int(run.Hero().SkillControl->GetAllSkills().size() - skills) == reward.skills);
        CHECK(stats.CurrentHP == 100 + reward.health);
        CHECK(GamesparksData::PlayerData.Diamonds == gems + reward.gems);
    }
}

TEST_CASE("A portal won on the wheel leads to its bonus room, and the run goes on from there") {
    struct Case {
        GenericRewardType type;
        const char* room;
    };
    for (const Case& portal : {Case{GenericRewardType::GoodPortal, "Arena_GoodBonus"},
                               {GenericRewardType::EpicBadPortal, "Arena_BadBonus"}}) {
        WheelRoom run(portal.type);
        run.Play();
        CHECK_FALSE(run.IsOpen("AdSpinnerWheel"));
        CHECK(run.Stage().IsPaused());
        auto reachesRoom = [](const char* room) {
            for (int frame = 0; frame < 60 * 40 && Scenes::ActiveName() != room; ++frame)
                AdvanceFrame();
            return Scenes::ActiveName() == room;
        };
        REQUIRE(reachesRoom(portal.room));
        bool isBad = portal.type == GenericRewardType::EpicBadPortal;
        CHECK((Scenes::FindFirst<CrateForEpicBadBonus>() != nullptr) == isBad);
        if (!isBad) CHECK(reachesRoom("Jungle_Clearing"));
    }
}

TEST_CASE("In the last level the wheel has no portals, which would lead back to the boss") {
    for (bool isLast : {false, true}) {
        std::vector<std::string> rooms{"Arena_Base", "Arena_Boss"};
        if (!isLast) rooms.emplace_back("Jungle_Clearing");
        SignedInRoom run(rooms);
        SceneControl::Instance->LoadScene();
        AdvanceFrames(10);
        CHECK(std::ranges::count(WheelRoom::Wheel()->ListOfRewards, GenericRewardType::GoodPortal,
                                 &Reward::RewardType) == (isLast ? 0 : 1));
    }
}

TEST_CASE("A video gives a second spin, which pays coins, while the fight is paused") {
    WheelRoom run(GenericRewardType::Heal);
    run.Play();
    REQUIRE(run.IsOpen("AdSpinnerWheel"));
    CHECK(run.Stage().IsPaused());
    run.Fill(GenericRewardType::Coin, 40);
    int coins = GamesparksData::PlayerData.Coins, videos = EnergyAdLimit.GetRemainingAds();
    float experience = run.Hero().XP;
    SUBCASE("Spun") {
        auto* luckyWheel = Scenes::Find("AdSpinnerWheel")->GetInChildren<LuckyWheel>();
        luckyWheel->SetReawards(run.Wheel()->ListOfRewards, 0, true);
        auto* screen = Scenes::Find("AdSpinnerWheel")->Get<SpinnerWheelRightShower>();
        screen->SpinWheelForAd();
        screen->GoBack();  // the close button, tapped with a second finger
        run.Spin("AdSpinnerWheel");
        coins += 40;
        --videos;
    }
    SUBCASE("Closed") {
        AdvanceFrames(100);
        Input::PostTap("AdSpinnerWheel/1/Close");
        AdvanceFrames(3);
    }
    run.CheckGameContinues();
    CHECK(GamesparksData::PlayerData.Coins == coins);
    CHECK(EnergyAdLimit.GetRemainingAds() == videos);
    CHECK(run.Hero().XP == experience);
}

TEST_CASE("The tutorial's wheel gives the reward that the tutorial has set") {
    using enum GenericRewardType;
    Room room;
    TutorialManager& tutorial = *StubTutorial();
    tutorial.TutorialWheelSkills = {{{Skill, Skills::BurstMode, 1}},
                                    {{Coin, {}, 20},
                                     {Heal, {}, 1},
                                     {Skill, Skills::Headshot, 1},
                                     {Coin, {}, 40},
                                     {Coin, {}, 5}}};
    Create(TemplateNamed("SpinnerWheel"), Vector3{8.5f, 0, 7});
    room.Run(1);
    WheelRoom::WalkIntoWheel();
    CHECK_FALSE(tutorial.SpinnerWheelDone);
    WheelRoom::Spin();
    CHECK(tutorial.SpinnerWheelDone);
    CHECK(room.Hero().SkillControl->GetAllSkills().back()->SkillEnum == Skills::BurstMode);
}
