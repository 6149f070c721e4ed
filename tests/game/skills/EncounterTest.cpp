// Encounters outside of fights: the hero walks into them, and the player presses the buttons.
#include <doctest/doctest.h>

#include <array>
#include <map>
#include <set>

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Random.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/navigation/Navigation.h"
#include "engine/rendering/Sprite.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/PlayerFlash.h"
#include "game/economy/pickups/CoinsPerLevelControl.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/skills/MultipleSkillsScreen.h"
#include "game/skills/NewLevelUpScreenMultiple.h"
#include "game/skills/SkillControl.h"
#include "game/skills/encounters/Angel.h"
#include "game/skills/encounters/Devil.h"
#include "game/skills/encounters/LevelTotems.h"
#include "game/skills/encounters/SkillPickup.h"
#include "game/skills/encounters/TotemHelpChose.h"
#include "game/skills/encounters/TotemWatchAdScreen.h"
#include "game/stage/DeathScreen.h"
#include "game/stage/ReviveScreen.h"
#include "tests/game/Room.h"
#include "tests/game/SignedInRoom.h"

namespace {
constexpr Vector3 encounterPosition{5.5f, 0, 1};

struct Visit : Room {
    explicit Visit(const char* room = "Arena_Base") : Room({}, room) {
        Hero().Stats()->CurrentHP = 300;
        Hero().Stats()->BaseHP = Hero().Stats()->MaxHealth = 1000;
        std::erase_if(EnumToSkillConverter::Instance->LevelUpSkills,  // heals aren't kept as skills
                      [](auto& entry) { return entry.SkillEnum == Skills::Heal; });
    }
    // Walks there with the keys, until the hero arrives or the player is asked something.
    bool WalkTo(Vector3 position) const {
        std::map<Key, bool> held;
        auto hold = [&](Key key, bool isDown) {
            if (std::exchange(held[key], isDown) != isDown) Input::PostKey(key, isDown);
        };
        for (int frame = 0; frame < 600; ++frame) {
            Vector3 from = Hero().object->Position();
            NavPath path = Navigation::Find(from, position);
            Vector3 step = (path.corners.size() > 1 ? path.corners[1] : position) - from;
            bool isAsked = ScreenControl::Instance->HasOpenQuestion();
            bool hasArrived = Distance(from.Flat(), position.Flat()) < 0.15f;
            bool isWalking = !isAsked && !hasArrived;
            hold(Key::W, isWalking && step.z > 0.1f);
            hold(Key::S, isWalking && step.z < -0.1f);
            hold(Key::D, isWalking && step.x > 0.1f);
            hold(Key::A, isWalking && step.x < -0.1f);
            if (!isWalking) return true;
            AdvanceFrame();
        }
        return false;
    }
    static void Tap(const std::string& element) {
        Input::PostTap(element);
        AdvanceFrames(3);
    }
    static float Opacity(const char* screen) {
        return Scenes::Find(screen)->Get<CanvasGroup>()->opacity;
    }
    static std::string TextOf(const char* screen, const char* element) {
        return std::string(Scenes::Find(screen)->FindChild(element)->Get<Label>()->GetText());
    }
    size_t SkillsTaken() const { return Hero().SkillControl->GetAllSkills().size(); }
    Skills LastSkill() const { return Hero().SkillControl->GetAllSkills().back()->SkillEnum; }
    void CheckGameContinues() const {
        Run(0.5f);
        CHECK_FALSE(Stage().IsPaused());
        CHECK(TimeScale() == 1);
        CHECK(Opacity("GameHUD") == 1);
        CHECK(PlayerFlash::Enabled);
        CHECK_FALSE(ScreenControl::Instance->HasOpenQuestion());
        Vector3 from = Hero().object->Position();
        WalkTo(from + Vector3{0, 0, -1});
        CHECK(Hero().object->Position().z < from.z - 0.5f);
    }
    void Choose(std::initializer_list<int> cards) const {
        RunUntil([] { return NewLevelUpScreenMultiple::Instance->CanClick; });
        for (int card : cards) Tap(Text("MultipleSkillsScreen/Cards/", card));
    }
};
}  // namespace

TEST_CASE("The heal stone offers a heal or something else, once") {
    for (bool wantsHeal : {true, false}) {
        Visit visit;
        Create(TemplateNamed("HealStone"), encounterPosition);
        AdvanceFrame();
        size_t before = visit.SkillsTaken();
        REQUIRE(visit.WalkTo(encounterPosition));
        CHECK(visit.Stage().IsPaused());
        visit.Run(0.5f);
        CHECK(visit.Opacity("TotemHelpChose") == 1);
        CHECK(visit.Opacity("GameHUD") == 0);
        Input::PostTap(wantsHeal ? "TotemHelpChose/Cards/2" : "TotemHelpChose/Cards/1");
        Input::PostTap("TotemHelpChose/Cards/1");  // a second finger
        AdvanceFrames(3);
        CHECK(visit.HeroHealth() == (wantsHeal ? 700 : 300));
        CHECK(visit.SkillsTaken() == before + !wantsHeal);
        visit.CheckGameContinues();
        visit.WalkTo(encounterPosition);
        CHECK_FALSE(ScreenControl::Instance->HasOpenQuestion());
    }
}

TEST_CASE("A heal stone without a screen lets the hero walk on") {
    Visit visit;
    Create(TemplateNamed("HealStone"), encounterPosition);
    Scenes::Find("TotemHelpChose")->Destroy();
    visit.WalkTo(encounterPosition);
    visit.CheckGameContinues();
}

TEST_CASE(
    "The heal stone offers coins, gems or a skill by their chances, and gives what it showed") {
    SignedInRoom run;
    auto& blessing = *Scenes::FindFirst<TotemHelpChose>();
    auto offer = [&] {
        blessing.SetUpTotemHelpChose();
        return Visit::TextOf("TotemHelpChose", "Cards/1/Amount");
    };
    auto setChances = [&](const char* chances) {
        ReadRecord(blessing, Json{{"_chancesList", Json::Parse(chances)}});
    };
    int coins = CoinsPerLevelControl::GetCoinsForThisSegment() / 2;
    REQUIRE(coins > 5);
    setChances(R"([{"Chance": 70, "ItemToGet": "Coin"}, {"Chance": 20, "ItemToGet": "Diamond"},
                   {"Chance": 10, "ItemToGet": "Skill"}])");
    std::set<int> rolls;
    for (uint64_t seed = 0; rolls.size() < 101; ++seed) {
        int roll = Random(seed).Range(0, 101);
        if (!rolls.insert(roll).second) continue;
        CAPTURE(roll);
        Chance().Seed(seed);
        CHECK(offer() == (roll <= 70 ? Text("x", coins) : roll <= 90 ? "x5" : ""));
    }

    struct {
        const char* chances;
        int coins, gems;
        size_t skills;
    } prizes[] = {{R"([{"Chance": 100, "ItemToGet": "Coin"}])", coins, 0, 0},
                  {R"([{"Chance": 100, "ItemToGet": "Diamond"}])", 0, 5, 0},
                  {R"([{"Chance": 100, "ItemToGet": "Skill"}])", 0, 0, 1}};
    for (auto& prize : prizes) {
        CAPTURE(prize.chances);
        setChances(prize.chances);
        int coinsBefore = run.Stage().CoinsCollected, gems = GamesparksData::PlayerData.Diamonds;
        size_t skills = run.Hero().SkillControl->GetAllSkills().size();
        ScreenControl::Instance->ShowScreen("TotemHelpChose");
        offer();
        Visit::Tap("TotemHelpChose/Cards/1");
        AdvanceFrames(90);
        CHECK(run.Stage().CoinsCollected == coinsBefore + prize.coins);
        CHECK(GamesparksData::PlayerData.Diamonds == gems + prize.gems);
        CHECK(run.Hero().SkillControl->GetAllSkills().size() == skills + prize.skills);
    }
}

TEST_CASE("The angel gives only one of two gifts") {
    for (const char* gift : {"Heal", "Skill"}) {
        Visit visit("Arena_Angel");
        const SceneObject& angel = *Angel::Instance->object;
        Vector3 position = angel.FindChild(gift)->Position();
        bool isHeal = gift == std::string("Heal");
        Vector3 other = angel.FindChild(isHeal ? "Skill" : "Heal")->Position();
        size_t before = visit.SkillsTaken();
        REQUIRE(visit.WalkTo(position));
        CHECK(visit.HeroHealth() == (isHeal ? 700 : 300));
        CHECK(visit.SkillsTaken() == before + !isHeal);
        if (!isHeal) CHECK(visit.LastSkill() != Skills::Heal);
        visit.WalkTo(other);
        CHECK(visit.HeroHealth() == (isHeal ? 700 : 300));
        CHECK(visit.SkillsTaken() == before + !isHeal);
        CHECK(TimeScale() == 1);
        for (Pointer* arrow : Scenes::FindAll<Pointer>())
            CHECK(arrow->object->FindChild("Glow")->Get<Sprite>()->color.a == 0);
    }
}

TEST_CASE("A question that another screen replaced comes back afterwards") {
    Visit visit;
    Create(TemplateNamed("HealStone"), encounterPosition);
    REQUIRE(visit.WalkTo(encounterPosition));
    ReviveScreen::Instance->Open();
    visit.Run(1);
    CHECK(visit.Opacity("TotemHelpChose") == 0);
    ReviveScreen::Instance->Resume();
    visit.Run(1);
    CHECK(visit.Opacity("TotemHelpChose") == 1);
    CHECK(visit.Stage().IsPaused());
    visit.Tap("TotemHelpChose/Cards/2");
    visit.CheckGameContinues();
}

TEST_CASE("Pausing at the very moment of an encounter neither skips nor doubles it") {
    Visit visit;
    Create(TemplateNamed("HealStone"), encounterPosition);
    visit.WalkTo(encounterPosition - Vector3{0, 0, 1.9f});
    Input::PostKey(Key::W, true);
    for (int frame = 0; frame < 60 && !ScreenControl::Instance->HasOpenQuestion(); ++frame) {
        Input::PostKey(Key::Escape, true);
        AdvanceFrame();
        Input::PostKey(Key::Escape, false);
        AdvanceFrame();
    }
    Input::PostKey(Key::W, false);
    visit.Run(0.5f);
    if (visit.Opacity("PauseScreen") > 0) visit.Tap("PauseScreen/Elements/Window/Buttons/GoOn");
    REQUIRE(visit.WalkTo(encounterPosition));
    visit.Run(0.5f);
    visit.Tap("TotemHelpChose/Cards/2");
    visit.CheckGameContinues();
}

// ---- Several skills at once ----

TEST_CASE("A skill pickup gives three skills, in the order in which they were tapped") {
    Visit visit;
    ExperienceLevelController::Instance->LevelUpCounter = 2;
    std::vector<SkillToIcon> pool = EnumToSkillConverter::Instance->LevelUpSkills;
    for (int time : {1, 2}) {  // works for the next one as well
        CAPTURE(time);
        EnumToSkillConverter::Instance->LevelUpSkills = pool;
        Create(TemplateNamed("SkillPickup"), encounterPosition);
        size_t before = visit.SkillsTaken();
        REQUIRE(visit.WalkTo(encounterPosition));
        visit.Tap("MultipleSkillsScreen/Cards/1");  // the reels are still spinning
        std::vector<std::string> offers = NewLevelUpScreenMultiple::Instance->GetActiveSkills();
        CHECK(std::set(offers.begin(), offers.end()).size() == 6);
        visit.Choose({5, 5, 2});
        CHECK(visit.SkillsTaken() == before);
        visit.Choose({3, 4});  // one too many
        visit.CheckGameContinues();
        REQUIRE(visit.SkillsTaken() == before + 3);
        auto taken = visit.Hero().SkillControl->GetAllSkills();
        for (size_t i = 0; i < 3; ++i)
            CHECK(NameOf(taken[before + i]->SkillEnum) == offers[size_t(std::array{4, 1, 2}[i])]);
        CHECK(ExperienceLevelController::Instance->LevelUpCounter == 0);
        CHECK_FALSE(Scenes::FindFirst<SkillPickup>());
        visit.WalkTo({5.5f, 0, -5});
    }
}

TEST_CASE("There are always enough skills to choose from, however few are left") {
    Visit visit;
    std::vector<SkillToIcon>& pool = EnumToSkillConverter::Instance->LevelUpSkills;
    for (size_t left : {2, 0}) {
        pool.resize(left);
        NewLevelUpScreenMultiple::Instance->InitializeScreen();
        ScreenControl::Instance->ShowScreen("MultipleSkillsScreen");
        visit.Choose({1, 2, 3});
        visit.Run(0.5f);
        CHECK_FALSE(visit.Stage().IsPaused());
    }
}

TEST_CASE("Every boss hunt begins with a card that the player picks") {
    Visit visit;
    Create(TemplateNamed("HuntSkillsScreen"), ScreenControl::Instance->object);
    AdvanceFrame();
    for (int time : {1, 2}) {
        CAPTURE(time);
        size_t before = visit.SkillsTaken();
        ScreenControl::Instance->ShowScreen("MultipleSkillsScreen");
        MultipleSkillsScreen::Instance->InitializeScreen();
        visit.Tap("MultipleSkillsScreen/Cards/3");  // the cards are still being shuffled
        visit.Run(1.2f);
        CHECK(visit.Stage().IsPaused());
        CHECK(visit.SkillsTaken() == before);
        std::string offered = visit.TextOf("MultipleSkillsScreen", "Cards/3/Name");
        visit.Tap("MultipleSkillsScreen/Cards/3");
        visit.Tap("MultipleSkillsScreen/Cards/1");
        visit.CheckGameContinues();
        REQUIRE(visit.SkillsTaken() == before + 1);
        CHECK(visit.Hero().SkillControl->GetAllSkills().back()->Name == offered);
    }
}

TEST_CASE("A boss hunt offers no card that is useless against a single boss") {
    Visit visit;
    Create(TemplateNamed("HuntSkillsScreen"), ScreenControl::Instance->object);
    AdvanceFrame();
    const std::set useful{Skills::FlameBullet, Skills::MaxHP, Skills::Shield, Skills::BurstMode};
    std::vector<SkillToIcon>& pool = EnumToSkillConverter::Instance->LevelUpSkills;
    pool.clear();
    for (Skills skill : useful) pool.push_back({skill, {}});
    for (Skills skill : {Skills::Heal, Skills::Ricochet, Skills::Lifesteal, Skills::Headshot})
        pool.push_back({skill, {}});
    MultipleSkillsScreen& screen = *MultipleSkillsScreen::Instance;
    screen.InitializeScreen();
    std::set<Skills> offered;
    for (auto* card : screen.object->GetAllInChildren<MultipleScreenSkillUI>())
        offered.insert(card->SkillData.SkillEnum);
    CHECK(offered == useful);
}

// ---- The devil ----

TEST_CASE("The devil sells a skill for a fifth of the maximum health, while time stands still") {
    struct {
        int health;
        const char* button;
        int left, maxHealth;
    } cases[] = {{950, "Accept", 800, 800}, {300, "Accept", 300, 800}, {950, "Decline", 950, 1000}};
    for (auto& deal : cases) {
        Visit visit;
        Create(TemplateNamed("Devil"), encounterPosition);
        visit.Hero().Stats()->CurrentHP = deal.health;
        size_t before = visit.SkillsTaken();
        int lives = GamesparksData::PlayerData.RemainingRevives;
        REQUIRE(visit.WalkTo(encounterPosition));
        double time = GameTime();
        visit.Run(0.5f);
        CHECK(visit.Opacity("DevilScreen") == 1);
        CHECK(GameTime() == doctest::Approx(time).epsilon(0.001));
        CHECK(visit.TextOf("DevilScreen", "Window/Price/Text") == "Lose 200 of your Max HP");
        Input::PostTap(Text("DevilScreen/Window/Buttons/", deal.button));
        Input::PostTap("DevilScreen/Window/Buttons/Accept");  // a second finger
        AdvanceFrames(3);
        CHECK(visit.HeroHealth() == deal.left);
        CHECK(visit.Hero().Stats()->MaxHealth == deal.maxHealth);
        int gained =
            int(visit.SkillsTaken() - before) + GamesparksData::PlayerData.RemainingRevives - lives;
        CHECK(gained == (deal.maxHealth == 800));
        visit.CheckGameContinues();
        visit.Run(3);
        CHECK_FALSE(Scenes::FindFirst<Devil>());
    }
}

TEST_CASE("The devil also notices a hero who squeezes past between him and a wall") {
    Visit visit;
    Create(TemplateNamed("Devil"), encounterPosition);
    visit.Hero().object->SetPosition(encounterPosition + Vector3{0, 0, 1.15f});
    visit.Run(0.5f);
    CHECK(visit.Opacity("DevilScreen") == 1);
}

TEST_CASE("Time goes on however the player gets away from the devil") {
    Visit visit;
    Create(TemplateNamed("Devil"), encounterPosition);
    REQUIRE(visit.WalkTo(encounterPosition));
    AdvanceFrames(10);
    SUBCASE("by going home") {
        Scenes::Load("MenuScene");
    }
    SUBCASE("by the end of the run") {
        DeathScreen::Open();
    }
    AdvanceFrames(3);
    CHECK(TimeScale() == 1);
}

TEST_CASE("The hero gets whatever the devil sells") {
    std::set<std::string> sold;
    for (uint64_t seed = 0; seed < 100 && sold.size() < 7; ++seed) {
        Visit visit;
        Chance().Seed(seed);
        ScreenControl::Instance->ShowScreen("DevilScreen");
        if (!sold.insert(visit.TextOf("DevilScreen", "Window/Name")).second) continue;
        size_t before = visit.SkillsTaken();
        int lives = GamesparksData::PlayerData.RemainingRevives;
        visit.Tap("DevilScreen/Window/Buttons/Accept");
        CHECK(int(visit.SkillsTaken() - before) + GamesparksData::PlayerData.RemainingRevives -
                  lives ==
              1);
    }
    CHECK(sold.size() == 7);
    CHECK_FALSE(sold.contains(""));
}

TEST_CASE("The hero is never offered a one-time skill that he already has") {
    std::set<std::string> sold;
    for (uint64_t seed = 0; seed < 40; ++seed) {
        Visit visit;
        for (Skills owned : {Skills::Shield, Skills::DoubleBarrel, Skills::ForceField})
            visit.Hero().SkillControl->AddSkill(owned);
        Chance().Seed(seed);
        ScreenControl::Instance->ShowScreen("DevilScreen");
        sold.insert(visit.TextOf("DevilScreen", "Window/Name"));
        CHECK(EnumToSkillConverter::Instance->DrawAngelSkill().SkillEnum != Skills::ForceField);
    }
    CHECK(sold.size() == 5);
}

TEST_CASE("An angel without new skills offers one that can be taken again") {
    Visit visit;
    SkillControl& owned = *visit.Hero().SkillControl;
    for (const SkillToIcon& gift : EnumToSkillConverter::Instance->AngelSkills)
        if (owned.HasUseFor(gift.SkillEnum)) owned.AddSkill(gift.SkillEnum);
    std::erase_if(EnumToSkillConverter::Instance->AngelSkills,
                  [&](const SkillToIcon& gift) { return owned.HasUseFor(gift.SkillEnum); });
    for (uint64_t seed = 0; seed < 20; ++seed) {
        Chance().Seed(seed);
        CHECK(owned.HasUseFor(EnumToSkillConverter::Instance->DrawAngelSkill().SkillEnum));
    }
}

// ---- The video totem ----

TEST_CASE("The video totem disappears when used, and its offer stays until it is closed") {
    Visit visit;
    Create(TemplateNamed("VideoTotem"), encounterPosition);
    REQUIRE(visit.WalkTo(encounterPosition));
    visit.Run(0.5f);
    CHECK_FALSE(Scenes::FindFirst<WatchAd>());
    visit.Tap("TotemWatchAdPopup/Window/Buttons/Video");  // no video is available
    CHECK(visit.Opacity("TotemWatchAdPopup") == 1);
    CHECK(visit.Stage().IsPaused());
    visit.Tap("TotemWatchAdPopup/Window/Close");
    visit.CheckGameContinues();
    CHECK(visit.Hero().Stats()->MaxHealth == 1000);
}

TEST_CASE("The video totem also has something to give when no video is available") {
    for (bool isHealth : {true, false}) {
        Visit visit;
        TotemWatchAdScreen::Instance->ChanseForSkill = isHealth;
        const PlayerParameters& stats = *visit.Hero().Stats();
        int damage = stats.CurrentDamage;
        Create(TemplateNamed("VideoTotem"), encounterPosition);
        REQUIRE(visit.WalkTo(encounterPosition));
        visit.Run(0.5f);
        visit.Tap(Text("TotemWatchAdPopup/Window/Buttons/", isHealth ? "Health" : "Attack"));
        visit.CheckGameContinues();
        CHECK(stats.CurrentHP == (isHealth ? 1000 : 300));
        CHECK((stats.CurrentDamage > damage) == !isHealth);
    }
}
