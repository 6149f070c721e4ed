#include <doctest/doctest.h>

#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Mailbox.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/picture/ParticleEffect.h"
#include "engine/services/BackendService.h"
#include "engine/services/RealtimeService.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpecialAttacks.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/platform/RemoteConfigData.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/PartnerSkills.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/SceneControl.h"
#include "tests/InParallel.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE("Both players see the same fight" * doctest::test_suite("long")) {
    InParallel fights;
    for (const std::string& enemy : EnemyKinds()) {
        auto tell = [enemy](const Together& fight, const char* road) {
            std::string differences = fight.Differences();
            return differences.empty() ? "" : enemy + road + "\n" + differences;
        };
        fights.Add([=] { return tell(Together({enemy, enemy}, 20), ""); });
        fights.Add([=] { return tell(Together({enemy}, 20, 150, 0.05), " on a bad road"); });
    }
    CHECK(fights.Run() == "");
}

TEST_CASE("Two players go from room to room together, and home when they have won") {
    Together run =
        Together::Run({"Jungle_Clearing", "Jungle_Stones", "Jungle_Batteries"}, {"Beety"}, 60);
    for (int player : {0, 1})
        CHECK(run.WayOf(player).starts_with(
            "Jungle_Clearing Jungle_Stones Jungle_Batteries MenuScene "));
}

TEST_CASE("The partner's shockwave is seen here and hurts there") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 8};
    plan.turn = [](Together::Turn& turn) {
        auto* puppet = Scenes::FindFirst<FakePlayer>();
        auto* enemy = Scenes::FindFirst<EnemyBehavior>();
        if (turn.player == 1 || turn.frame < 120 || !puppet || !enemy) return;
        constexpr int more = 1000000;  // than any enemy bears
        Player::Instance->Stats()->SecondaryAttackDamageIncrease = more;
        enemy->object->SetPosition(puppet->object->Position() + Vector3{0, 0, 1.5f});
        SpecialAttacks& wave = *puppet->SpecialAttack;
        wave.DoSpecialAttack = wave.WaitForMove = turn.frame < 140;
        if (turn.frame == 180) turn.told = enemy->Stats()->CurrentHP > -more / 2 ? "safe" : "hurt";
    };
    CHECK(Together(plan).WayOf(0).starts_with("Jungle_Clearing safe "));
}

// The first player has lightning and adrenaline, and both stand close together.
TEST_CASE("Skills for two are seen by both, and lightning strikes once a second") {
    Together::Plan plan{{"Jungle_Clearing"}, {"Beety"}, 8};
    plan.turn = [](Together::Turn& turn) {
        auto* enemy = Scenes::FindFirst<EnemyBehavior>();
        if (turn.frame < 120 || !enemy) return;
        constexpr int much = 1000000;
        Player& hero = *Player::Instance;
        hero.object->SetPosition({turn.player == 0 ? 4.0f : 7.0f, 0, -4});
        hero.Stats()->CurrentDamage = 0;  // nothing else hurts
        enemy->object->SetPosition({5.5f, 0, -4});
        if (turn.frame == 120) {
            GamesparksAuthenticationManager::GamesparksInitialized = true;
            for (int id : {SkillsID::LightningID, SkillsID::AdrenalineID}) {
                GamesparksData::SkillData& numbers = GamesparksData::SkillDataGS[id].SkillData;
                numbers.Radius = 5;
                numbers.TickInterval = 1;
            }
        }
        if (turn.frame == 150) enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth = much;
        if (turn.frame == 160 && turn.player == 0)
            for (Skills skill : {Skills::Lightning, Skills::Adrenaline})
                hero.SkillControl->AddSkill(EnumToSkillConverter::ConvertEnumToSkill(&hero, skill));
        if (turn.frame != 160 + 210) return;
        auto* beam = Scenes::FindFirst<LightningEffectControl>();
        bool isSeen = beam && beam->Lightning->IsActive();
        auto effects = Scenes::FindAll<ParticleEffect>();
        auto rings = std::ranges::count_if(effects, [](ParticleEffect* effect) {
            return effect->object->name.starts_with("AdrenalineRing");
        });
        turn.told = Text((much - enemy->Stats()->CurrentHP) / 200, isSeen ? "seen" : "dark", rings);
    };
    Together run(plan);
    for (int player : {0, 1}) CHECK(run.WayOf(player).starts_with("Jungle_Clearing 3seen2 "));
}

// ---- A partner who is lost, falls, is slow or away ----

// Runs of two who play, several at once.
class Runs {
public:
    // With what each player's way has to begin; "" when it does not matter. There it ends.
    void Add(std::string name, Together::Plan plan, std::string first, std::string second) {
        plan.ways[0] = first;
        plan.ways[1] = second;
        AddWhole(name, plan, first, second);
    }
    void AddWhole(std::string name, const Together::Plan& plan, std::string first,
                  std::string second) {
        runs.Add([=] {
            Together run(plan);
            std::string found;
            for (int player : {0, 1}) {
                std::string way = run.WayOf(player);
                if (!way.starts_with(player == 0 ? first : second))
                    found += Text(name, ": player ", player, " went ", way, "\n");
            }
            return found;
        });
    }
    ~Runs() { CHECK(runs.Run() == ""); }

private:
    InParallel runs;
};

TEST_CASE("Whoever loses the partner or the connection goes on alone") {
    constexpr int relay = 2;
    const std::string whole = "Jungle_Clearing Jungle_Stones MenuScene ";
    Runs runs;
    for (int killed : {0, 1, relay}) {
        for (float after : {2.0f, 8.5f, 8.8f}) {  // in the fight, and on the way to the next room
            Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40};
            plan.isPlayed = true;
            plan.killed = killed;
            plan.killedAfter = after;
            runs.Add(Text("without ", killed, " after ", after), plan, killed == 0 ? "" : whole,
                     killed == 1 ? "" : whole);
        }
    }
}

TEST_CASE("Whose hero dies leaves the run, and the partner goes on") {
    constexpr int both = 2;
    Runs runs;
    for (int fallen : {0, 1, both}) {
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 55};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& turn) {
            bool falls = turn.player == fallen || fallen == both;
            if (falls && turn.frame == 240) Player::Instance->Stats()->CurrentHP = 0;
        };
        auto wayOf = [&](int player) {
            bool falls = player == fallen || fallen == both;
            return falls ? "Jungle_Clearing MenuScene "
                         : "Jungle_Clearing Jungle_Stones MenuScene ";
        };
        runs.Add(Text("without hero ", fallen), plan, wayOf(0), wayOf(1));
    }
}

TEST_CASE("Two players beat a boss together, and one is enough when the other falls or leaves") {
    enum { Stays, Falls, LeavesTheWreck };
    const std::string on = "Arena_Boss Jungle_Stones ";
    Runs runs;
    for (int one : {0, 1}) {
        for (int fate : {Stays, Falls, LeavesTheWreck}) {
            Together::Plan plan{{"Arena_Boss", "Jungle_Stones"}, {"JungleMidBoss"}, 40};
            plan.isPlayed = true;
            plan.turn = [=](Together::Turn& now) {
                for (EnemyBehavior* boss : Scenes::FindAll<EnemyBehavior>())
                    if (now.frame % 600 > 480)
                        boss->Stats()->CurrentHP = std::min(boss->Stats()->CurrentHP, 200);
                if (now.player != one) return;
                if (fate == Falls && now.frame == 300) Player::Instance->Stats()->CurrentHP = 0;
                now.isLeft = fate == LeavesTheWreck && Scenes::FindFirst<DestroyedBosses>();
            };
            std::string away = fate == Stays ? on : fate == Falls ? "Arena_Boss MenuScene " : "";
            runs.Add(Text("player ", one, ", fate ", fate), plan, one == 0 ? away : on,
                     one == 1 ? away : on);
        }
    }
}

TEST_CASE("Whoever goes home from the pause screen leaves the partner to go on") {
    Runs runs;
    for (int leaver : {0, 1}) {
        Together::Plan plan{{"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 40};
        plan.isPlayed = true;
        plan.turn = [=](Together::Turn& turn) {
            if (turn.player != leaver) return;
            if (turn.frame == 240) Input::PostTap("GameHUD/PauseButton");
            if (turn.frame == 270) Input::PostTap("PauseScreen/Elements/Window/Buttons/HomeButton");
            if (turn.frame == 300) Input::PostTap("HomeScreenPopup/Window/Leave");
        };
        const std::string home = "Jungle_Clearing MenuScene ",
                          whole = "Jungle_Clearing Jungle_Stones MenuScene ";
        runs.Add(Text("without ", leaver), plan, leaver == 0 ? home : whole,
                 leaver == 1 ? home : whole);
    }
}

// After each of two rooms there is a skill to choose, and the players tell how many they have.
static Together::Plan LevelUps(std::function<void(Together::Turn&)> turn, int delay = 0,
                               double loss = 0) {
    Together::Plan plan{
        {"Jungle_Clearing", "Jungle_Stones"}, {"Beety", "Beety"}, 55, delay, loss, true};
    plan.turn = [turn](Together::Turn& now) {
        if (GameControl::Instance) GameControl::Instance->XpToLevelUp = {100, 200, 300};
        Player* hero = Player::Instance.Get();
        size_t skills = hero && hero->HasStarted() ? hero->SkillControl->GetAllSkills().size() : 0;
        if (skills > 0) now.told = Text(skills);
        turn(now);
    };
    return plan;
}
static const char* const allSkills = "Jungle_Clearing 1 Jungle_Stones 2 ";

static bool IsChoosing() {
    auto* choice = NewLevelUpScreenRegular::Instance.Get();
    return choice && choice->IsScreenActive;
}

TEST_CASE("Both players choose a skill after each room, however slow one of them is") {
    Runs runs;
    for (int slow : {0, 1}) {
        auto turn = [=](Together::Turn& now) { now.hands.choosesSkills = now.player != slow; };
        runs.Add(Text("slow ", slow), LevelUps(turn), allSkills, allSkills);
        runs.Add(Text("slow on a bad road ", slow), LevelUps(turn, 150, 0.05), allSkills,
                 allSkills);
    }
}

TEST_CASE("Whoever is left in the middle of a choice chooses, and goes on alone") {
    Runs runs;
    for (int leaver : {0, 1}) {
        for (bool hasChosen : {false, true}) {  // the one who leaves; else the other one
            auto turn = [=](Together::Turn& now) {
                bool isLeaver = now.player == leaver;
                now.hands.choosesSkills = isLeaver == hasChosen || GameSettings::IsSinglePlayer();
                now.isLeft =
                    isLeaver && IsChoosing() &&
                    (!hasChosen || NewLevelUpScreenRegular::Instance->SkillSelectedByPlayer);
            };
            runs.Add(Text("without ", leaver, hasChosen ? " who has chosen" : ""), LevelUps(turn),
                     leaver == 0 ? "" : allSkills, leaver == 1 ? "" : allSkills);
        }
    }
}

TEST_CASE("Whoever follows the partner to the exit gets on, even if that one then leaves") {
    Runs runs;
    for (float place : {9.75f, 10.25f}) {
        auto turn = [=](Together::Turn& now) {
            Player* hero = Player::Instance.Get();
            now.isLeft = now.player == 0 && hero && hero->object->Position().z > place;
        };
        runs.Add(Text("at ", place), LevelUps(turn, 250), "", allSkills);
    }
}

TEST_CASE("A partner who minimises the game is waited for, but not for long") {
    Runs runs;
    for (float seconds : {7.5f, Together::Turn::ForEver}) {
        for (int away : {0, 1}) {
            for (int frame : {240, 780}) {  // in the fight, and while skills are chosen
                auto turn = [=](Together::Turn& now) {
                    if (now.player == away && now.frame == frame) now.minimisedFor = seconds;
                };
                bool isBack = seconds < Together::Turn::ForEver;
                runs.Add(Text("player ", away, " away for ", seconds, " from ", frame),
                         LevelUps(turn), isBack || away == 1 ? allSkills : "",
                         isBack || away == 0 ? allSkills : "");
            }
        }
    }
}

// ---- A hero who falls ----

// Takes every payment, and knows nothing else.
class Bank : public BackendService {
public:
    void Connect(const std::string&, const std::string&) override {}
    void Disconnect() override {}
    bool IsAvailable() const override { return true; }
    bool IsSignedIn() const override { return true; }
    int AddAvailabilityListener(AvailabilityHandler) override { return 0; }
    void RemoveAvailabilityListener(int) override {}
    void SignInDevice(Json, ReplyHandler) override {}
    void SignInSocial(std::string, SocialConnectOptions, Json, ReplyHandler) override {}
    void ListGoods(GoodsHandler) override {}
    void SendEvent(std::string name, Json, ReplyHandler handler) override {
        BackendReply reply;
        reply.HasErrors = name != "DEBIT_CURRENCY";
        reply.ScriptData = {{"RESPONSE",
                             {{"currency1", 0},
                              {"currency2", 0},
                              {"currency3", 0},
                              {"currency4", 0},
                              {"currency5", 0}}}};
        Mailbox::Post([=] { handler(reply); });
    }
};

struct Fall {
    const char* name;
    bool isFallen[2], hasRune[2];
    bool wantsToPay;
    bool goesOn[2];
};

static void FallAndPay(const Fall& fall, int player, int frame) {
    if (frame == 1) {
        static Bank bank;
        BackendService::Instance = &bank;
        using Session = GamesparksAuthenticationManager;
        Session::GamesparksAuthenticationSentInTutorial = true;
        Session::GamesparksAuthenticatedTutorial = true;
        RemoteConfigData::UseReviveRunes = true;
        GamesparksData::PlayerData.ReviveRunes = fall.hasRune[player] ? 1 : 0;
    }
    if (frame == 240 + player * 40 && fall.isFallen[player])
        Player::Instance->Stats()->CurrentHP = 0;
    if (!fall.wantsToPay || !ReviveScreen::IsShown() || frame % 30 != 0) return;
    const SceneObject& screen = *ReviveScreen::Instance->object;
    for (const char* button : {"Sure/Pay", "Panel/Offers/Friend", "Panel/Offers/Rune"})
        if (screen.FindChild(button)->IsActive())
            return Input::PostTap(Text("ReviveScreen/", button));
}

TEST_CASE("Whoever holds a revive gets up, or helps the partner up" * doctest::test_suite("long")) {
    const Fall falls[] = {
        {"his own rune", {true, false}, {true, false}, true, {true, true}},
        {"the friend's rune", {true, false}, {false, true}, true, {true, true}},
        {"no rune", {true, false}, {false, false}, true, {false, true}},
        {"a rune that is kept", {true, false}, {true, false}, false, {false, true}},
        {"a friend who keeps it", {true, false}, {false, true}, false, {false, true}},
        {"both down with runes", {true, true}, {true, true}, true, {true, true}},
        {"both down, one rune", {true, true}, {true, false}, true, {true, false}},
        {"both down without", {true, true}, {false, false}, true, {false, false}},
    };
    Runs runs;
    for (const Fall& fall : falls) {
        for (int first : {0, 1}) {
            for (bool isRough : {false, true}) {
                auto turn = [=](Together::Turn& now) {
                    FallAndPay(fall, now.player ^ first, now.frame);
                };
                auto wayOf = [&](int player) {
                    return fall.goesOn[player ^ first] ? allSkills : "Jungle_Clearing MenuScene ";
                };
                runs.Add(Text(fall.name, " ", first, isRough ? " on a bad road" : ""),
                         LevelUps(turn, isRough ? 150 : 0, isRough ? 0.05 : 0), wayOf(0), wayOf(1));
            }
        }
    }
}

TEST_CASE("A partner who falls on the way out does not end the next fight") {
    Runs runs;
    for (float place : {9.5f, 10.0f, 10.5f, 11.0f}) {
        auto turn = [=](Together::Turn& now) {
            Player* hero = Player::Instance.Get();
            bool isOnWay = hero && SceneControl::CurrentScene == 1 && GameControl::Instance &&
                           GameControl::Instance->EndStageFlag;
            if (now.player == 1 && isOnWay && hero->object->Position().z > place)
                hero->Stats()->CurrentHP = 0;
        };
        runs.Add(Text("at ", place), LevelUps(turn, 60), allSkills, "");
    }
}

// ---- A partner who means no good ----

static Value AnyValue(size_t type) {
    Random& chance = Chance();
    switch (type) {
        case 0:
            return chance.Pick(std::vector{-1, 0, 1, 7, 100001, 200001, INT_MAX, INT_MIN});
        case 1:
            return chance.Pick(std::vector{-1.0f, 0.0f, 0.5f, 30.0f, 1e30f});
        case 2:
            return chance.Range(0, 2) == 0;
        case 3:
            return std::string(chance.Pick(std::vector{"", "Beety", "<color=red>"}));
        default:
            return Vector3{chance.Pick(std::vector{0.0f, 5.0f, -1e30f}), 0, 5};
    }
}

// Some that the operation takes; for most of them a few thousand tries find the types.
static std::optional<Values> AnyFitting(const Member& operation) {
    for (size_t count = 0, kinds = 1; count < 5; ++count, kinds *= 5) {
        for (size_t number = 0; number < kinds; ++number) {
            Values values;
            for (size_t i = 0, rest = number; i < count; ++i, rest /= 5)
                values.push_back(AnyValue(rest % 5));
            if (operation.fits(values)) return values;
        }
    }
    return {};
}

static void CallAnything() {
    std::vector<NetworkView*> views;
    for (auto& view : NetworkView::All())
        if (view) views.push_back(view.Get());
    if (views.empty()) return;
    NetworkView* view = Chance().Pick(views);
    std::vector<const Member*> operations;
    for (Component* part : view->object->Components())
        for (const ClassInfo* info = ClassOf(*part); info; info = info->Base())
            for (const Member& member : info->members)
                if (member.call && RemoteCalls::Find(*view, member.name).receiver)
                    operations.push_back(&member);
    if (operations.empty()) return;
    const Member& operation = *Chance().Pick(operations);
    if (auto values = AnyFitting(operation))
        RealtimeService::Instance->RaiseEvent(
            200, Values{view->ViewID, std::string(operation.name), *values});
}

TEST_CASE("Whatever a partner calls, no game breaks down") {
    Runs runs;
    for (int caller : {0, 1}) {
        for (int start : {240, 600}) {
            auto turn = [=](Together::Turn& now) {
                for (int i = 0; i < 10 && now.player == caller && now.frame > start; ++i)
                    CallAnything();
            };
            runs.AddWhole(Text("against ", 1 - caller, " from ", start), LevelUps(turn),
                          "Jungle_Clearing ", "Jungle_Clearing ");
        }
    }
}
