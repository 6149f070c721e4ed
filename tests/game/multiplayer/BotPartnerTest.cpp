#include "engine/Input.h"
#include "engine/Steps.h"
#include "engine/canvas/Label.h"
#include "engine/trees/BehaviourTree.h"
#include "game/combat/HealthUI.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Weapon.h"
#include "game/items/ItemManager.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/multiplayer/bot/FakeCoopBrain.h"
#include "game/multiplayer/bot/FakeCoopItemManager.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/SkillControl.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/ReviveScreen.h"
#include "standins/relay/NetTime.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/SignedInRoom.h"

using GamesparksData::PlayerData;

namespace {
void BringBot() {
    GameSettings::SomePlayerAlreadyEnterRoom = false;
    SceneControl::Instance->InstantiateCoopFake = true;
    HealthUI::SetBotUsername();
}

// A fight that never ends: both heroes are invincible, and the enemies hardly lose health.
class BotRun : public SignedInRoom {
public:
    BotRun() : SignedInRoom({"Jungle_Clearing", "Jungle_Stones"}, "Hero", {}, BringBot, 0) {
        REQUIRE(FakeCoopPlayer::Instance);
        KeepEveryoneAlive();
        AdvanceFrames(3 * 60);  // the room has been shown, and the fight has begun
    }
    static FakeCoopPlayer& Bot() { return *FakeCoopPlayer::Instance; }
    void KeepEveryoneAlive() const {
        Hero().Stats()->IsInvincible = Bot().Stats()->IsInvincible = true;
        for (EnemyBehavior* enemy : Stage().UniqueEnemies()) enemy->Stats()->CurrentHP = 1000000;
    }
    template <class Condition>
    static bool RunUntil(Condition condition, float maxSeconds = 20) {
        for (int frame = 0; frame < int(maxSeconds * 60) && !condition(); ++frame) AdvanceFrame();
        return condition();
    }
    static size_t CountSkills(FakeCoopPlayer& bot) {
        return bot.SkillControl->GetAllSkills().size();
    }
};
}  // namespace

TEST_CASE("A fallen player or bot is revived as long as there is a revive left") {
    constexpr const char *rune = "Panel/Offers/Rune", *giveUp = "Panel/GiveUp",
                         *forBot = "Panel/Offers/Friend", *pay = "Sure/Pay";
    struct Fall {
        std::string name;
        bool isHeroDown, isBotDown;
        int lives, runes;
        std::vector<const char*> taps;  // one after the other
        bool isRunLost, isBotLost;
        int livesLeft;
    };
    for (const Fall& fall : {
             Fall{"the bot gets up", false, true, 2, 1, {}, false, false, 1},
             Fall{"the bot's last fall", false, true, 0, 1, {}, false, true, 0},
             Fall{"a rune for the bot", false, true, 0, 1, {forBot, pay}, false, false, -1},
             Fall{"no rune for the bot", false, true, 0, 0, {}, false, true, 0},
             Fall{"the bot helps", true, false, 1, 0, {}, false, false, 0},
             Fall{"a bot without lives", true, false, 0, 0, {}, true, false, 0},
             Fall{"the player pays", true, false, 1, 1, {rune}, false, false, 1},
             Fall{"the player keeps the rune", true, false, 1, 1, {}, false, false, 0},
             Fall{"the player does not want to pay", true, false, 1, 1, {giveUp}, false, false, 0},
             Fall{"the player gives up", true, false, 1, 1, {giveUp, giveUp}, true, false, 1},
             Fall{"both down, paid", true, true, 1, 1, {rune}, false, false, 0},
             Fall{"both down", true, true, 1, 0, {}, true, false, 1},
         }) {
        INFO(fall.name);
        BotRun run;
        Ref<FakeCoopPlayer> bot = FakeCoopPlayer::Instance;
        bot->NumberOfLifes = fall.lives;
        PlayerData.ReviveRunes = fall.runes;
        if (fall.isHeroDown) run.Hero().Stats()->CurrentHP = 0;
        if (fall.isBotDown) bot->Stats()->CurrentHP = 0;
        for (const char* button : fall.taps) {
            run.RunUntil([] { return ReviveScreen::IsShown(); }, 5);
            AdvanceFrames(20);
            Input::PostTap(Text("ReviveScreen/", button));
        }
        AdvanceFrames(15 * 60);  // 3 s until the question, at most 10 s for the answer and the bot
        CHECK(DeathScreen::Instance->IsInitialized == fall.isRunLost);
        CHECK(run.Hero().PlayerDied == fall.isRunLost);
        CHECK(run.Stage().IsPaused() == fall.isRunLost);
        int paid = fall.runes - PlayerData.ReviveRunes;  // each one used up the run's only revive
        if (!fall.isRunLost) CHECK(PlayerData.RemainingRevives == 1 - paid);
        CHECK(bool(bot) != fall.isBotLost);
        if (!bot) continue;
        CHECK(bot->NumberOfLifes == fall.livesLeft);
        if (!fall.isRunLost) CHECK(bot->Stats()->CurrentHP > 0);
    }
}

TEST_CASE_FIXTURE(BotRun, "A downed player is asked if the bot leaves while about to help") {
    PlayerData.ReviveRunes = 0;
    Hero().Stats()->CurrentHP = 0;
    REQUIRE(RunUntil([&] { return Bot().RevivingPlayer; }));
    Steps::NotifyPause(true);
    NetTime::Set(NetTime::Now() + 11'000);
    Steps::NotifyPause(false);
    NetTime::FollowRealTime();
    REQUIRE_FALSE(FakeCoopPlayer::Instance);
    AdvanceFrames(60);
    CHECK(ReviveScreen::Instance->object->FindChild("Panel/Offers/Rune")->IsActive());
}

TEST_CASE_FIXTURE(BotRun, "A downed bot gets up in the next room, and can't be hurt for a moment") {
    Hero().Stats()->Level = 100;  // so that no skill choice opens
    Bot().Stats()->CurrentHP = 0;
    AdvanceFrame();
    Stage().KillAllEnemies();
    for (int frames = 0; Bot().FakeCoopPlayerDied; ++frames) {
        REQUIRE(frames < 20 * 60);
        if (frames == 90) Hero().object->SetPosition({5.5f, 0, 11});
        if (frames == 115) CHECK(SceneControl::CurrentScene == 2);
        REQUIRE(Bot().Brain->CurrentState == FakeCoopPlayerState::Death);
        AdvanceFrame();
    }
    KeepEveryoneAlive();
    CHECK(Distance(Bot().object->Position(), {7.5f, 0, -5}) < 0.1f);
    AdvanceFrames(60);
    Bot().Stats()->IsInvincible = false;
    int health = Bot().Stats()->CurrentHP;
    Bot().OnTakeDamage(std::make_shared<CollisionDamage>(50), nullptr, false);
    AdvanceFrames(5);
    CHECK(Bot().Stats()->CurrentHP == health);
    KeepEveryoneAlive();
    AdvanceFrames(6 * 60);
    CHECK(Bot().Brain->Waiting);  // and isn't looking for the old room's gate
}

TEST_CASE_FIXTURE(BotRun, "Reviving a fallen bot isn't offered while a skill is being chosen") {
    Bot().Stats()->CurrentHP = 0;
    AdvanceFrames(80);
    ExperienceLevelController::Instance->AddExperience(Stage().XpToLevelUp[0], true);
    const NewLevelUpScreenRegular& choice = *NewLevelUpScreenRegular::Instance;
    REQUIRE(RunUntil([&] { return choice.IsScreenActive || ReviveScreen::IsShown(); }));
    CHECK_FALSE(ReviveScreen::IsShown());
}

TEST_CASE_FIXTURE(BotRun, "A bot is a partner like any other: it has a name and prevents pausing") {
    HealthUI& bar = *Bot().PlayerObservable->HealthBar();
    CHECK_FALSE(bar.GetNameText()->GetText().empty());
    CHECK(bar.GetNameColor() != Hero().PlayerObservable->HealthBar()->GetNameColor());
    Input::PostKey(Key::Escape, true);
    AdvanceFrames(30);
    Input::PostKey(Key::Escape, false);
    CHECK_FALSE(Stage().IsPaused());
}

TEST_CASE("Player and bot both choose a skill, in any order and however few are left") {
    for (bool isPlayerFirst : {true, false}) {
        for (size_t skillsLeft : {100, 1, 0}) {
            INFO(isPlayerFirst, " ", skillsLeft);
            BotRun run;
            auto& pool = EnumToSkillConverter::Instance->LevelUpSkills;
            std::erase_if(pool, [](auto& offer) { return offer.SkillEnum == Skills::Heal; });
            pool.resize(std::min(skillsLeft, pool.size()));
            NewLevelUpScreenRegular& screen = *NewLevelUpScreenRegular::Instance;
            size_t before = run.CountSkills(run.Bot());
            ExperienceLevelController::Instance->AddExperience(run.Stage().XpToLevelUp[0], true);
            REQUIRE(run.RunUntil([&] { return screen.CanClick; }));
            if (!isPlayerFirst) AdvanceFrames(4 * 60);
            Input::PostTap("LevelUpScreen/Cards/1");
            AdvanceFrames(4 * 60);
            CHECK_FALSE(run.Stage().IsPaused());
            CHECK_FALSE(ExperienceLevelController::IsLevelUpPending());
            CHECK(run.CountSkills(run.Bot()) == before + (skillsLeft > 0));
        }
    }
}

TEST_CASE_FIXTURE(BotRun, "A bot learns each skill only once, and can fight with all of them") {
    size_t before = CountSkills(Bot());
    Bot().SelectSkill(3);
    CHECK(CountSkills(Bot()) == before + 3);
    Bot().SelectSkill(100);
    std::set<std::string> names;
    for (auto& skill : Bot().SkillControl->GetAllSkills()) names.insert(ClassOf(*skill)->name);
    CHECK(names.size() == CountSkills(Bot()));
    Hero().object->SetActive(false);
    auto health = [this] {
        int sum = 0;
        for (EnemyBehavior* enemy : Stage().UniqueEnemies()) sum += enemy->Stats()->CurrentHP / 100;
        return sum;
    };
    int healthBefore = health();
    CHECK(RunUntil([&] { return health() < healthBefore; }, 5));
}

TEST_CASE_FIXTURE(BotRun, "A bot equips its own weapon, and leaves the player's items alone") {
    auto worn = ItemManager::Instance->equippedItems;
    auto* items = Bot().object->Get<FakeCoopItemManager>();
    REQUIRE(items->EquippedItems.contains(ItemEquipmentType::WEAPON));
    CHECK(Bot().WeaponInHand->ShootPoint);
    for (int id : {110, 510}) ItemManager::CreateItem(id)->Use(*items);
    CHECK(ItemManager::Instance->equippedItems == worn);
}

TEST_CASE_FIXTURE(BotRun, "Simultaneous hits hurt a bot only once") {
    int health = Bot().Stats()->CurrentHP;
    auto hit = [&](int amount) {
        Bot().OnTakeDamage(std::make_shared<CollisionDamage>(amount), nullptr, false);
        AdvanceFrames(12);
    };
    AdvanceFrames(60);
    hit(50);
    CHECK(Bot().Stats()->CurrentHP == health);
    Bot().Stats()->IsInvincible = false;
    AdvanceFrames(30);
    hit(50);
    hit(50);
    CHECK(Bot().Stats()->CurrentHP == health - 50);
    AdvanceFrames(30);
    hit(50);
    CHECK(Bot().Stats()->CurrentHP == health - 100);
    AdvanceFrames(30);
    hit(10000);
    CHECK(Bot().Stats()->CurrentHP > 0);  // Last Chance saves it from one lethal hit
}

TEST_CASE_FIXTURE(BotRun, "On the way out a bot dodges a bullet, and still reaches the next room") {
    Stage().KillAllEnemies();
    REQUIRE(RunUntil([&] { return Bot().Brain->CurrentState == FakeCoopPlayerState::Move; }));
    AdvanceFrames(20);
    SceneObject& bot = *Bot().object;
    Vector3 direction = bot.Forward(), startPosition = bot.Position();
    for (bool isComing : {false, true}) {
        Quaternion heading = Quaternion::Look(isComing ? -direction : bot.Right());
        Create(TemplateNamed("CactusBullet"), bot.Position() + direction * 2.6f, heading);
        AdvanceFrames(2);
        CHECK(Bot().BulletDetector != isComing);
    }
    AdvanceFrames(25);
    CHECK(std::abs(Dot(bot.Position() - startPosition, Quaternion::Euler(0, 90, 0) * direction)) >
          1);
    CHECK(RunUntil([&] { return SceneControl::CurrentScene == 2; }));
    CHECK(FakeCoopPlayer::Instance);
}

// First beside a player who fights, then beside one who only stands there.
TEST_CASE("Every run with a bot can be finished, even a second one in a row") {
    TestSession session;
    ScriptedPlayer scriptedPlayer;
    scriptedPlayer.choosesSkills = false;
    for (bool isLazy : {false, true}) {
        for (int id : {1, 2}) {
            REQUIRE(session.ReachMenu());
            AdvanceFrame();
            const auto& event = GamesparksData::EventParametersGS.at(id);
            GameSettings::CurrentEvent =
                std::make_shared<const GamesparksData::EventParameters>(event);
            SceneControl::Instance->PrepareRun({.levels = event.Levels,
                                                .frame = event.LevelFrameConfig,
                                                .poolTag = event.Pool,
                                                .levelUps = event.CharacterLevelUpParametersID});
            BringBot();
            SceneControl::Instance->LoadScene();
            scriptedPlayer.standsStill = isLazy;
            int frames = 0;
            do {
                scriptedPlayer.AdvanceFrame();
                scriptedPlayer.AnswerQuestions();  // the bot may walk into a wheel
            } while (Scenes::ActiveName() != "MenuScene" && ++frames < 6 * 60 * 60);
            CHECK(frames > 30 * 60);
            CHECK(Scenes::ActiveName() == "MenuScene");
            CHECK_FALSE(FakeCoopPlayer::Instance);
        }
    }
}
