#include "game/stage/SavedRun.h"

#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/Sprite.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/combat/DamageText.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/items/ItemManager.h"
#include "game/menu/ButtonControl.h"
#include "game/modes/BossHuntUnlock.h"
#include "game/platform/AdLimits.h"
#include "game/progression/ChallengesPopup.h"
#include "game/progression/events/CustomEvent.h"
#include "game/services/MenuFade.h"
#include "game/services/PageTrial.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/InGamePowerupManager.h"
#include "game/skills/PowerUpControl.h"
#include "game/skills/SkillControl.h"
#include "game/skills/TimedPowerup.h"
#include "game/skills/encounters/Angel.h"
#include "game/stage/DropController.h"
#include "game/stage/Helper05Scene.h"
#include "game/stage/LootDropController.h"
#include "game/wheels/SpinnerWheel.h"
#include "tests/NotifyingDisk.h"
#include "tests/game/GoodNetwork.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"
#include "tests/game/platform/RecordingDevice.h"

using GamesparksData::PlayerData;

namespace {
// A player whose game is killed without warning.
class InterruptedRun : public TestSession {
public:
    InterruptedRun() { REQUIRE(ReachMenu()); }
    template <class Condition>
    bool PlayUntil(Condition condition, int maxSeconds = 120) {
        for (int frame = 0; frame < maxSeconds * 60 && !condition(); ++frame)
            scriptedPlayer.AdvanceFrame();
        return condition();
    }
    bool ReachRoom(int room) {
        return PlayUntil([=] { return SceneControl::CurrentScene == room && !Stage().IsPaused(); });
    }
    // Skips the rooms in between.
    bool JumpTo(int room) {
        SceneControl::LevelsToLoad[5].LevelName = restRoom;
        SceneControl::CurrentScene = room - 1;
        SceneControl::Instance->LoadScene();
        return ReachRoom(room);
    }
    void EnterRestRoomWith(const std::string& encounter) {
        for (int seed = 1; seed < 50 && !Scenes::Find(encounter + "(Clone)"); ++seed) {
            RunRandom::Luck = {.Seed = seed};
            REQUIRE(JumpTo(6));
            AdvanceFrames(2);
        }
    }
    void KillGame() {
        Restart();
        Chance().Seed(++kills);
        REQUIRE(ReachMenu());
        GamesparksData::ChapterDataGS.at(2).Levels[5].LevelName = restRoom;
        AdvanceFrames(60);
    }
    static void Tap(const char* button) {
        Input::PostTap(button);
        AdvanceFrames(10);
    }
    static bool IsAsked() {
        CustomScreen* popup = PopupManager::Instance->CurrentlyActivePopup();
        return popup && popup->object->name == "SavedRunPopup";
    }
    // Changes a text in a file of the player's folder, and removes its checksum.
    void Change(const std::string& file, const std::string& from, const std::string& to) const {
        std::string path = folder + "/" + file, text = *ReadFile(path);
        REQUIRE(text.find(from) != text.npos);
        text.replace(text.find(from), from.size(), to);
        size_t checksum = text.find("\"Checksum\"");
        WriteFile(path, text.erase(checksum, text.find(',') + 1 - checksum));
    }
    // Continues the saved run, and waits until the hero has everything back.
    bool ContinueRun() {
        REQUIRE(IsAsked());
        Tap("SavedRunPopup/Buttons/Continue");
        bool hasStarted =
            PlayUntil([] { return Player::Instance && Player::Instance->HasStarted(); });
        AdvanceFrames(2);
        return hasStarted;
    }
    static RunProgress CurrentProgress() {
        RunProgress progress;  // not from Capture, to notice what that forgets
        progress.Level = Hero().Stats()->Level;
        progress.Experience = Hero().XP;
        for (auto& skill : Hero().SkillControl->GetAllSkills())
            progress.Skills.push_back(skill->SkillEnum);
        progress.Health = Hero().Stats()->CurrentHP;
        progress.Coins = Stage().CoinsEarned();
        progress.Room = SceneControl::CurrentScene;
        progress.MaxHealth = Hero().Stats()->MaxHealth;
        progress.Damage = Hero().Stats()->CurrentDamage;
        progress.Revives = PlayerData.RemainingRevives;
        progress.HadLastChance = Hero().LastChance;
        progress.SharedOutCoins = CoinsPerLevelControl::TotalCoinsGiven();
        progress.Finds = int(ItemManager::playthroughPickedUpLoot.size());
        return progress;
    }
    // Loot that is still listed, or already carried by an enemy.
    static size_t PendingLoot() {
        size_t count = LootDropController::LootToDrop.size();
        for (auto* carrier : Scenes::FindAll<DropController>())
            count += carrier->itemsToDrop.size();
        return count;
    }
    static GameControl& Stage() { return *GameControl::Instance; }
    static Player& Hero() { return *Player::Instance; }

    ScriptedPlayer scriptedPlayer;
    std::string restRoom = "Arena_Rest";

private:
    uint64_t kills = 0;
};
}  // namespace

TEST_CASE(
    "After the game is killed in a fight, the room restarts with everything the hero brought") {
    InterruptedRun run;
    int energy = PlayerData.Energy;
    REQUIRE(run.ReachRoom(4));
    PlayerData.RemainingRevives = 2;
    run.Hero().Stats()->MaxHealth -= 30;  // a devil's price, which no skill accounts for
    run.Hero().LastChance = true;
    run.Hero().SkillControl->AddSkill(Skills::MaxHP);
    RunProgress progress = run.CurrentProgress();
    REQUIRE(run.ReachRoom(5));
    progress = run.CurrentProgress();
    CHECK(progress.Experience > 0);
    CHECK(progress.Coins > 0);
    CHECK(progress.Finds > 0);
    std::string room = Scenes::ActiveName();
    size_t loot = run.PendingLoot();
    run.Stage().CoinsCollected += 500;  // from this room, which he will play again
    run.Hero().Stats()->CurrentHP /= 2;
    AdvanceFrames(100);

    run.KillGame();
    SceneObject* roomText = Scenes::Find("SavedRunPopup")->FindChild("Header/Text");
    CHECK(roomText->Get<Label>()->GetText().ends_with(" - Room 4"));  // the first room has no fight
    GameSettings::ChapterToPlayID = 3;  // as if the player had picked another chapter on the map
    REQUIRE(run.ContinueRun());
    CHECK(GameSettings::ChapterToPlayID == 2);
    CHECK(Scenes::ActiveName() == room);
    CHECK(run.CurrentProgress() == progress);
    CHECK(Scenes::FindFirst<DamageText>() == nullptr);  // no "MaxHP+ 132", as if the skill were new
    CHECK(PlayerData.Energy == energy - 5);
    CHECK(run.PendingLoot() == loot);
    AdvanceFrames(120);
    CHECK_FALSE(NewLevelUpScreenRegular::Instance->IsScreenActive);  // already chosen
    REQUIRE(run.ReachRoom(6));
    AdvanceFrames(10);

    run.KillGame();  // the first boss must still be marked as beaten
    REQUIRE(run.ContinueRun());
    const SceneObject* bosses = Scenes::Find("Bosses");
    CHECK(bosses->FindChild("One/Beaten")->IsActive());
    CHECK_FALSE(bosses->FindChild("Two/Beaten")->IsActive());
}

TEST_CASE("However often the game is killed, the hero has the skills of his items only once") {
    InterruptedRun run;
    auto wearGloves = [] {  // that give a skill
        PlayerData.Inventory = {{213, "gloves", 1, ItemEquipmentType::HANDS}};
        PlayerData.Loadout = {"gloves"};
        REQUIRE(ItemManager::Instance->GetSavedItems());
    };
    wearGloves();
    REQUIRE(run.ReachRoom(2));
    run.Hero().SkillControl->AddSkill(Skills::MaxHP);
    REQUIRE(run.JumpTo(4));
    RunProgress progress = run.CurrentProgress();
    REQUIRE(std::ranges::count(progress.Skills, Skills::DoubleBarrel) == 1);
    for (int times = 0; times < 2; ++times) {
        run.KillGame();
        wearGloves();
        REQUIRE(run.ContinueRun());
        CHECK(run.CurrentProgress() == progress);
    }
}

TEST_CASE("A power-up that runs out leaves no effect, even if the game was killed meanwhile") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(2));
    int damage = run.Hero().Stats()->CurrentDamage;
    InGamePowerupConfig powerUp;
    powerUp.PowerupEnum = InGamePowerup::QuadDamage;
    powerUp.Timer = 100;
    run.Hero().Stats()->InGamePowerupManager->AddPowerup(TimedPowerup::Begin(powerUp, run.Hero()));
    CHECK(run.Hero().Stats()->CurrentDamage == 2 * damage);
    REQUIRE(run.JumpTo(4));
    run.KillGame();
    REQUIRE(run.ContinueRun());
    CHECK(run.Hero().Stats()->CurrentDamage == damage);
}

TEST_CASE(
    "If the game is killed during a paid revive, the player keeps either the health or the rune") {
    for (int frames = 0; frames < 6; ++frames) {
        InterruptedRun run;
        REQUIRE(run.ReachRoom(2));
        run.Hero().Stats()->CurrentHP /= 2;
        REQUIRE(run.JumpTo(4));
        AdvanceFrames(5);
        run.Hero().Stats()->CurrentHP = 0;
        AdvanceFrames(220);
        Input::PostTap("ReviveScreen/Panel/Offers/Rune");
        AdvanceFrames(frames);
        bool isRevived = !run.Hero().PlayerDied;
        CHECK((isRevived || frames < 5));
        run.KillGame();
        CHECK(PlayerData.ReviveRunes == (isRevived ? 0 : 1));
        REQUIRE(run.ContinueRun());
        CHECK((run.Hero().Stats()->CurrentHP == run.Hero().Stats()->MaxHealth) == isRevived);
        CHECK(PlayerData.RemainingRevives == 0);
    }
}

TEST_CASE("A cleared room isn't repeated, and its level-up can still be chosen") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(2));
    run.scriptedPlayer.choosesSkills = false;
    REQUIRE(run.PlayUntil([] { return ExperienceLevelController::IsLevelUpPending(); }));
    AdvanceFrames(2);
    RunProgress progress = run.CurrentProgress();
    for (int times = 0; times < 2; ++times) {  // even if the game is killed again at once
        run.KillGame();
        REQUIRE(run.ContinueRun());
        ++progress.Room;
        CHECK(run.CurrentProgress() == progress);
        --progress.Room;
    }
    CHECK(run.PlayUntil([] { return NewLevelUpScreenRegular::Instance->IsScreenActive; }, 3));
    run.scriptedPlayer.choosesSkills = true;
    REQUIRE(run.ReachRoom(4));
    CHECK(run.Hero().SkillControl->GetAllSkills().size() > progress.Skills.size());
}

// The current question, the skills to choose from, or else whatever is in the room.
static std::string Offers() {
    std::string offers;
    for (const char* name :
         {"DevilScreen", "TotemHelpChose", "MultipleSkillsScreen", "TotemWatchAdPopup"}) {
        SceneObject* screen = Scenes::Find(name);
        if (!screen || !screen->Get<CustomScreen>()->IsOpen()) continue;
        for (Label* words : screen->GetAllInChildren<Label>()) offers += words->GetText() + " ";
        return offers;
    }
    auto& choice = NewLevelUpScreenRegular::Instance;
    if (choice && choice->IsScreenActive) {
        for (const std::string& skill : choice->GetActiveSkills()) offers += skill + " ";
        return offers;
    }
    for (auto& [enemy, behavior] : GameControl::Instance->EnemyDictionary)
        offers += enemy->name + " ";
    for (auto* encounter : Scenes::FindAll<Encounter>()) {
        offers += encounter->object->name + " ";
        for (Sprite* icon : encounter->object->GetAllInChildren<Sprite>())  // an angel's gift
            offers += icon->sprite.name + " ";
        auto* wheel = dynamic_cast<SpinnerWheel*>(encounter);
        if (!wheel) continue;
        offers += Text(wheel->RewardIndexToGive, " ");
        for (const Reward& reward : wheel->ListOfRewards)  // its skills are picked when it opens
            if (reward.SkillReward) offers += reward.SkillReward->Name + " ";
    }
    return offers;
}

static void TakePowerUp(const std::string&) {
    PowerUpControl::SelectPowerUp(PowerUps::DoubleBarrel, 0);
}

TEST_CASE("If the game is killed before an offer is taken, the same offer returns") {
    InterruptedRun run;
    auto isChoosing = [] {
        return NewLevelUpScreenRegular::Instance && NewLevelUpScreenRegular::Instance->CanClick;
    };
    std::function<bool()> isOffered = [] { return !Offers().empty(); };
    SUBCASE("the first skill, next to one bought for the run") {
        Scenes::loaded.Add(TakePowerUp);
        run.scriptedPlayer.choosesSkills = false;
        isOffered = isChoosing;
    }
    SUBCASE("a level-up") {
        REQUIRE(run.ReachRoom(2));
        run.scriptedPlayer.choosesSkills = false;
        isOffered = isChoosing;
    }
    SUBCASE("a boss, and the wheel after him") {
        REQUIRE(run.ReachRoom(2));
        SUBCASE("for a hero at full health") {}
        SUBCASE("for a hurt hero") {
            --run.Hero().Stats()->CurrentHP;
        }
        REQUIRE(run.JumpTo(5));
    }
    SUBCASE("an angel's skill") {
        run.restRoom = "Arena_Angel";
        REQUIRE(run.ReachRoom(2));
        REQUIRE(run.JumpTo(6));
        AdvanceFrames(5);
        isOffered = [] { return Scenes::FindFirst<AngelItem>() != nullptr; };
    }
    SUBCASE("the skills on a wheel") {
        REQUIRE(run.ReachRoom(2));
        REQUIRE(run.JumpTo(5));
        isOffered = [&] {
            run.Stage().KillAllEnemies();
            auto* wheel = Scenes::FindFirst<SpinnerWheel>();
            if (wheel && run.Stage().EndStageFlag) wheel->ShowSpinningWheel();
            SceneObject* screen = Scenes::Find("SpinningWheelScreen");
            return screen && screen->Get<CustomScreen>()->IsOpen();
        };
    }
    SUBCASE("a second spin of the wheel, for a video") {
        REQUIRE(run.ReachRoom(2));
        --run.Hero().Stats()->CurrentHP;  // at full health, the wheel may lead through a portal
        REQUIRE(run.JumpTo(5));
        isOffered = [&] {
            run.Stage().KillAllEnemies();
            auto* wheel = Scenes::FindFirst<SpinnerWheel>();
            if (wheel && run.Stage().EndStageFlag) wheel->ShowSpinningWheel();
            SceneObject* screen = Scenes::Find("AdSpinnerWheel");
            return screen && screen->Get<CustomScreen>()->IsOpen();
        };
    }
    SUBCASE("in a safe room") {
        std::string encounter = "HealStone";
        SUBCASE("with a heal stone") {}
        SUBCASE("with three skills") {
            encounter = "SkillPickup";
        }
        SUBCASE("with a video totem") {
            encounter = "VideoTotem";
        }
        SUBCASE("with a devil") {
            run.restRoom = "Arena_Devil";
            encounter = "Devil";
        }
        REQUIRE(run.ReachRoom(2));
        run.scriptedPlayer.choosesSkills = false;
        run.EnterRestRoomWith(encounter);
        isOffered = [&] {
            if (auto* encounter = Scenes::FindFirst<Encounter>())
                run.Hero().object->SetPosition(encounter->object->Position());
            return ScreenControl::Instance->HasOpenQuestion();
        };
    }
    REQUIRE(run.PlayUntil(isOffered));
    AdvanceFrames(300);
    std::string offers = Offers();
    for (int times = 0; times < 4; ++times) {
        run.KillGame();
        REQUIRE(run.ContinueRun());
        REQUIRE(run.PlayUntil(isOffered, 5));
        AdvanceFrames(300);
        CHECK(Offers() == offers);
        bool isAsked = ScreenControl::Instance->HasOpenQuestion();
        CHECK(PlayerFlash::Enabled == !isAsked);  // a hurt hero's screen doesn't pulse behind it
    }
}

TEST_CASE("Killing the game right after taking skills doesn't allow taking them twice") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(2));
    int room = 7;
    SUBCASE("several in a safe room") {
        run.EnterRestRoomWith("SkillPickup");
        run.Hero().object->SetPosition(Scenes::FindFirst<Encounter>()->object->Position());
    }
    SUBCASE("one from a wheel, which can be spun again for a video") {
        REQUIRE(run.JumpTo(room = 5));  // the run continues in this room
        run.Stage().KillAllEnemies();
        REQUIRE(run.PlayUntil([&] { return run.Stage().EndStageFlag; }, 10));
        REQUIRE(run.PlayUntil([] { return !ExperienceLevelController::IsLevelUpPending(); }, 20));
        auto* wheel = Scenes::FindFirst<SpinnerWheel>();
        for (Reward& reward : wheel->ListOfRewards) reward.RewardType = GenericRewardType::Skill;
        wheel->ShowSpinningWheel();
    }
    std::vector<Skills> before = run.CurrentProgress().Skills;
    REQUIRE(run.PlayUntil([&] { return run.CurrentProgress().Skills != before; }, 20));
    std::vector<Skills> taken = run.CurrentProgress().Skills;
    run.KillGame();
    REQUIRE(run.ContinueRun());
    CHECK(run.CurrentProgress().Skills == taken);
    CHECK(SceneControl::CurrentScene == room);
    if (room == 5) CHECK(Scenes::FindFirst<SpinnerWheel>()->ForAd);
}

TEST_CASE("A wheel's gems are given once, whenever the game is killed in the process") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(2));
    REQUIRE(run.JumpTo(5));
    run.Stage().KillAllEnemies();
    REQUIRE(run.PlayUntil([&] { return run.Stage().EndStageFlag; }, 10));
    REQUIRE(run.PlayUntil([] { return !ExperienceLevelController::IsLevelUpPending(); }, 20));
    auto* wheel = Scenes::FindFirst<SpinnerWheel>();
    for (Reward& reward : wheel->ListOfRewards) {
        reward.RewardType = GenericRewardType::Diamond;
        reward.Ammount = 7;
    }
    wheel->ShowSpinningWheel();
    AdvanceFrames(30);

    const int owned = PlayerData.Diamonds;
    const std::string folder = run.folder;
    std::vector<std::string> snapshots;
    {
        NotifyingDisk disk([&] {
            snapshots.push_back(Text(folder, "-", snapshots.size()));
            std::filesystem::copy(folder, snapshots.back(),
                                  std::filesystem::copy_options::recursive);
        });
        REQUIRE(run.PlayUntil([&] { return PlayerData.Diamonds > owned; }, 20));
        AdvanceFrames(5);
    }
    CHECK(snapshots.size() > 2);
    for (const std::string& snapshot : snapshots) {
        run.folder = snapshot;
        run.KillGame();
        REQUIRE(run.ContinueRun());
        bool isSpun = Scenes::FindFirst<SpinnerWheel>()->ForAd;
        CHECK(PlayerData.Diamonds == owned + (isSpun ? 7 : 0));
        std::filesystem::remove_all(snapshot);
    }
    run.folder = folder;
}

TEST_CASE("A spin paid for with a video isn't lost when the game is killed") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(2));
    --run.Hero().Stats()->CurrentHP;
    REQUIRE(run.JumpTo(5));
    run.Stage().KillAllEnemies();
    auto isOffered = [&] {
        auto* wheel = Scenes::FindFirst<SpinnerWheel>();
        if (wheel && run.Stage().EndStageFlag) wheel->ShowSpinningWheel();
        return Scenes::Find("AdSpinnerWheel")->Get<CustomScreen>()->IsOpen();
    };
    REQUIRE(run.PlayUntil(isOffered));
    AdvanceFrames(90);
    int videos = EnergyAdLimit.GetRemainingAds();
    run.Tap("AdSpinnerWheel/1/Spin");
    AdvanceFrames(60);
    CHECK(EnergyAdLimit.GetRemainingAds() == videos - 1);
    int owned = PlayerData.Coins + PlayerData.Diamonds;
    run.KillGame();
    REQUIRE(run.ContinueRun());
    REQUIRE(run.PlayUntil(isOffered));
    AdvanceFrames(6 * 60);
    CHECK(PlayerData.Coins + PlayerData.Diamonds > owned);
    CHECK(EnergyAdLimit.GetRemainingAds() == videos - 1);
}

TEST_CASE("Killing the game beyond a portal brings no second portal, and costs no coins") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(2));
    REQUIRE(run.JumpTo(5));
    auto portals = [] {
        float chances = 0;
        for (const Reward& reward : RewardsOf(SpinningWheelType::PortalAndOther))
            if (reward.RewardType == GenericRewardType::BadPortal) chances += reward.Chance;
        return chances;
    };
    CHECK(portals() > 0);
    run.Stage().KillAllEnemies();
    REQUIRE(run.PlayUntil([&] { return run.Stage().EndStageFlag; }, 10));
    auto* wheel = Scenes::FindFirst<SpinnerWheel>();
    for (Reward& reward : wheel->ListOfRewards) reward.RewardType = GenericRewardType::BadPortal;
    wheel->ShowSpinningWheel();
    REQUIRE(run.PlayUntil([] { return SceneControl::IsInBonusRoom(); }, 30));
    AdvanceFrames(60);
    int coins = run.Stage().CoinsCollected += 20;  // found in the bonus room
    AdvanceFrames(60);
    run.KillGame();
    CHECK(portals() > 0);
    REQUIRE(run.ContinueRun());
    CHECK(portals() == 0);
    CHECK(run.Stage().CoinsEarned() == coins);
}

TEST_CASE("After the game is killed, beaten enemies stay beaten, pay once and leave their loot") {
    for (int room : {2, 5}) {                      // enemies, or a boss and the wheel after him
        for (int framesLater : {0, 1, 30, 600}) {  // at first during the death animation
            CAPTURE(room);
            CAPTURE(framesLater);
            InterruptedRun run;
            REQUIRE(run.ReachRoom(2));
            if (room == 5) {  // lets the boss carry the run's gift
                run.Change("backend/player.json", R"("LevelToDrop":1)", R"("LevelToDrop":4)");
                run.KillGame();
                REQUIRE(run.ContinueRun());
                REQUIRE(run.JumpTo(room));
            }
            int before = run.Stage().CoinsEarned();
            size_t loot = run.PendingLoot();
            REQUIRE(loot > 0);
            run.scriptedPlayer.choosesSkills = false;
            AdvanceFrames(30);
            auto beatAll = [&] {
                for (auto& [object, enemy] : run.Stage().EnemyDictionary)
                    enemy->CharacterParameters->CurrentHP = 0;
                return run.Stage().EnemyDictionary.IsEmpty();
            };
            REQUIRE(run.PlayUntil(beatAll, 10));
            AdvanceFrames(framesLater);

            run.KillGame();
            REQUIRE(run.ContinueRun());
            bool isBackInRoom = SceneControl::CurrentScene == room;
            CHECK(run.Stage().EnemyDictionary.IsEmpty() == isBackInRoom);
            CHECK(run.Stage().IsPaused() != isBackInRoom);  // no camera flight to a beaten boss
            CHECK((Scenes::FindFirst<SpinnerWheel>() != nullptr) == (room == 5));
            AdvanceFrames(60);
            CHECK(run.Stage().CoinsEarned() > before);
            CHECK(run.Hero().Stats()->Level == 2);
            CHECK(run.PendingLoot() + ItemManager::playthroughPickedUpLoot.size() == loot);
            auto& choice = NewLevelUpScreenRegular::Instance;
            REQUIRE(run.PlayUntil([&] { return choice->IsScreenActive; }, 5));
            const SceneObject* level = choice->object->FindChild("Star/Text");
            CHECK(level->Get<Label>()->GetText() == "2");
            // The video is offered only with the first skill.
            CHECK_FALSE(choice->object->FindChild("Video")->IsActiveSelf());

            run.scriptedPlayer.choosesSkills = true;
            REQUIRE(run.JumpTo(room + 2));
            AdvanceFrames(5);
            run.KillGame();  // in the next fight, where another enemy may carry the loot
            REQUIRE(run.ContinueRun());
            CHECK(run.PendingLoot() + ItemManager::playthroughPickedUpLoot.size() == loot);
        }
    }
}

TEST_CASE("A hero hurt on the way to a boss finds hearts on the wheel, even after a crash") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(2));
    REQUIRE(run.JumpTo(4));
    run.Stage().KillAllEnemies();
    REQUIRE(run.PlayUntil([&] { return run.Stage().EndStageFlag; }, 5));
    run.Hero().Stats()->CurrentHP /= 2;
    AdvanceFrames(5);
    run.KillGame();
    REQUIRE(run.ContinueRun());
    CHECK(Scenes::Find("SpinnerWheel(Clone)"));
    CHECK_FALSE(Scenes::Find("SkillSpinnerWheel(Clone)"));
}

TEST_CASE("If the game is killed before the last boss has finished talking, the talk starts over") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(2));
    REQUIRE(run.JumpTo(9));
    AdvanceFrames(5);
    run.Stage().KillAllEnemies();
    REQUIRE(run.PlayUntil([&] { return run.Stage().EndStageFlag; }, 5));
    AdvanceFrames(5);
    RunProgress progress = run.CurrentProgress();
    for (int times = 0; times < 2; ++times) {  // the second time, during the talk
        run.KillGame();
        REQUIRE(run.ContinueRun());
        CHECK(CinematicScene::Instance);
        AdvanceFrames(200);
    }
    REQUIRE(run.ReachRoom(10));
    AdvanceFrames(5);
    ++progress.Room;
    CHECK(run.CurrentProgress() == progress);
    run.KillGame();
    REQUIRE(run.ContinueRun());
    CHECK_FALSE(CinematicScene::Instance);
    CHECK(SceneControl::CurrentScene == 10);
}

TEST_CASE("The energy for a run is paid once, whenever the game is killed as the run starts") {
    InterruptedRun run;
    int energy = PlayerData.Energy;
    SUBCASE("before the backend has answered") {
        run.backend->isSlow = true;
        REQUIRE(run.PlayUntil([&] { return MenuFade::Instance->IsDark(); }, 5));
        AdvanceFrames(60);
    }
    SUBCASE("while the first room loads") {
        REQUIRE(run.PlayUntil([] { return Scenes::ActiveName() != "MenuScene"; }, 5));
    }
    SUBCASE("while the first skill is being chosen") {
        run.scriptedPlayer.choosesSkills = false;
        REQUIRE(run.PlayUntil([] {
            return NewLevelUpScreenRegular::Instance && NewLevelUpScreenRegular::Instance->CanClick;
        }));
    }
    run.KillGame();
    CHECK(PlayerData.Energy == energy - 5);
    REQUIRE(run.ContinueRun());
    CHECK(SceneControl::CurrentScene == 1);
    CHECK(PlayerData.Energy == energy - 5);
    CHECK(run.PlayUntil([] { return NewLevelUpScreenRegular::Instance->IsScreenActive; }, 3));
    run.scriptedPlayer.choosesSkills = true;
    CHECK(run.ReachRoom(2));
}

static void BuyHealth(const std::string&) {
    if (GamesparksData::SpentAmountOfDiamonds == 0)
        PowerUpControl::SelectPowerUp(PowerUps::DoubleHP, 20);
}

TEST_CASE("If the game is killed as a run begins, the player has the power-ups or their price") {
    InterruptedRun run;
    const int gems = PlayerData.Diamonds;
    const std::string folder = run.folder;
    std::vector<std::string> snapshots;
    run.scriptedPlayer.choosesSkills = false;
    Scenes::loaded.Add(BuyHealth);
    {
        NotifyingDisk disk([&] {
            snapshots.push_back(Text(folder, "-", snapshots.size()));
            std::filesystem::copy(folder, snapshots.back(),
                                  std::filesystem::copy_options::recursive);
        });
        REQUIRE(run.PlayUntil([] { return Player::Instance && Player::Instance->HasStarted(); }));
        AdvanceFrames(5);
    }
    const int health = run.Hero().Stats()->MaxHealth;
    int bought = 0;
    for (const std::string& snapshot : snapshots) {
        run.folder = snapshot;
        run.KillGame();
        bool isPaid = PlayerData.Diamonds == gems - 20;
        if (run.IsAsked()) {
            REQUIRE(run.ContinueRun());
            CHECK((run.Hero().Stats()->MaxHealth == health) == isPaid);
        }
        bought += isPaid;
        std::filesystem::remove_all(snapshot);
    }
    CHECK(bought > 0);
    run.folder = folder;
}

TEST_CASE("A run that isn't continued, or can't be, still pays what was found, and only once") {
    InterruptedRun run;
    int owned = PlayerData.Coins, itemCount = int(PlayerData.Inventory.size());
    REQUIRE(run.ReachRoom(4));
    int found = run.Stage().CoinsEarned();
    CHECK(found > 0);
    auto change = [&](const char* from, const char* to) {
        run.Change("unsent-run.json", from, to);
    };
    bool isAsked = false;
    SUBCASE("the player declines") {
        isAsked = true;
    }
    SUBCASE("the hero has died for good") {
        PlayerData.RemainingRevives = 0;
        run.Hero().Stats()->CurrentHP = 0;
        AdvanceFrames(10);
    }
    SUBCASE("the chapter no longer exists") {
        change("\"Chapter\":2", "\"Chapter\":77");
    }
    SUBCASE("the room no longer exists") {
        change("\"Room\":4", "\"Room\":40");
    }
    SUBCASE("the hero's level is impossible") {
        change("\"Level\":", "\"Level\":-");
    }
    SUBCASE("the coins paid out are impossible") {
        change("\"SharedOutCoins\":", "\"SharedOutCoins\":-");
    }
    run.KillGame();
    CHECK(run.IsAsked() == isAsked);
    if (isAsked) run.Tap("SavedRunPopup/Buttons/End");
    AdvanceFrames(60);
    for (int times = 0; times < 2; ++times) {
        CHECK(PlayerData.Coins == owned + found);
        CHECK(int(PlayerData.Inventory.size()) == itemCount + 1);
        CHECK(PlayerData.LevelProgress.at(0).Level == 2);
        const SceneObject* best = Scenes::Find("ChapterMap")->FindChild("Body/Info/Best");
        CHECK(best->Get<Label>()->GetText().ends_with(" 2/9"));
        run.KillGame();
        CHECK_FALSE(run.IsAsked());
    }
}

TEST_CASE("Even if the game is killed in a run's first room, the energy spent gives experience") {
    InterruptedRun run;
    int experience = PlayerData.CurrentXP;
    REQUIRE(run.ReachRoom(1));
    run.KillGame();
    run.Tap("SavedRunPopup/Buttons/End");
    AdvanceFrames(60);
    CHECK(PlayerData.CurrentXP > experience);
}

TEST_CASE("No run can begin until the player has decided about the interrupted one") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(3));
    run.Restart();
    REQUIRE(run.ReachMenu());
    AdvanceFrame();
    run.Tap("WorldScreen/PlayButton");
    AdvanceFrames(120);
    CHECK(run.IsAsked());

    RecordingDevice device;
    for (bool isDown : {true, false}) {
        Input::PostKey(Key::Escape, isDown);
        AdvanceFrames(3);
    }
    device.Press("No");  // doesn't want to quit
    AdvanceFrames(40);
    CHECK(run.IsAsked());

    GoodNetwork network;
    GamesparksCommonRequests::DebitCurrency(CurrencyType::Energy, 10, "",
                                            GamesparksData::UserData::CreditDebitCurrencyResponse);
    AdvanceFrames(2);
    Steps::NotifyPause(true);
    run.now += 6 * TestSession::Hour;
    Steps::NotifyPause(false);
    AdvanceFrames(10);  // the new energy flies to the top bar, which now lies above the question
    for (const char* button : {"TopBar/Row/Energy", "TopBar/Row/Gems"}) {
        run.Tap(button);
        CHECK(run.IsAsked());
    }
}

TEST_CASE("An interrupted run is still offered after a developer has opened a single page") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(3));
    run.Restart();
    PageTrial::Start("SettingsScreen");
    AdvanceFrames(100);
    CHECK(Scenes::ActiveName() == "PageTrial");
    run.KillGame();
    CHECK(run.IsAsked());
}

TEST_CASE("A run isn't offered if the player has left it, or if it is someone else's") {
    InterruptedRun run;
    REQUIRE(run.ReachRoom(3));
    SUBCASE("left") {
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(5);
    }
    SUBCASE("someone else's") {
        std::filesystem::remove_all(run.folder + "/backend");
    }
    SUBCASE("unreadable") {
        WriteFile(run.folder + "/unsent-run.json",
                  Text(R"({")", GamesparksData::PlayerID, R"(": {"Open": {"Stand": [7]}}})"));
    }
    run.KillGame();
    CHECK_FALSE(run.IsAsked());
}

TEST_CASE("A hunt, challenge or event can be played again for free if the game is killed") {
    InterruptedRun run;
    auto hunt = [] {
        BossHuntUnlock::IsUnlocked = true;
        Scenes::FindFirst<ButtonControl>()->OnBossHuntClick();
    };
    std::function<void()> begin;
    SUBCASE("the free hunt") {
        begin = hunt;
    }
    SUBCASE("the second hunt of the day") {
        hunt();
        AdvanceFrames(60);
        SceneControl::Instance->LoadMenuScene();  // leaving gives no refund
        AdvanceFrames(60);
        begin = hunt;
    }
    SUBCASE("a challenge") {
        begin = [] { Scenes::FindFirst<ChallengesPopup>(true)->OnButtonClick(4); };
    }
    SUBCASE("an event, with a bot as partner") {
        begin = [] { CustomEvent::Begin(GamesparksData::EventParametersGS.at(1)); };
    }
    auto owned = [] {
        int plays = 3 * PlayerData.Tickets;
        for (auto& paid : PlayerData.DailyChallengeStatus) plays += paid.RemainingAmount;
        return Text(PlayerData.Energy, " energy, ", PlayerData.BossHuntData.PlayCount, " hunts, ",
                    plays, " plays");
    };
    std::string before = owned();
    for (int frames : {5, 60}) {  // on the way there, and during the run
        begin();
        if (frames > 5)
            REQUIRE(
                run.PlayUntil([] { return Player::Instance && Player::Instance->HasStarted(); }));
        AdvanceFrames(frames);
        run.KillGame();
        CHECK(owned() == before);
        CHECK_FALSE(run.IsAsked());
    }
    begin();
    REQUIRE(run.PlayUntil([] { return Player::Instance && Player::Instance->HasStarted(); }));
    AdvanceFrames(60);
    run.Hero().Stats()->CurrentHP = 0;  // killing the game doesn't undo a defeat
    AdvanceFrames(60);
    run.KillGame();
    CHECK(owned() != before);
}
