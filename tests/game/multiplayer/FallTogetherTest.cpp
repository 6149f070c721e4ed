#include <doctest/doctest.h>

#include "engine/Input.h"
#include "engine/Mailbox.h"
#include "engine/SceneObject.h"
#include "engine/Scenes.h"
#include "engine/Text.h"
#include "engine/services/BackendService.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/platform/RemoteConfigData.h"
#include "game/stage/GameControl.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/SceneControl.h"
#include "tests/game/multiplayer/CoopRuns.h"

// Accepts every payment, and fails everything else.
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
    bool wouldOpenShop = GameSettings::IsSinglePlayer();  // the partner has left
    if (wouldOpenShop && GamesparksData::PlayerData.ReviveRunes < 1) return;
    const SceneObject& screen = *ReviveScreen::Instance->object;
    for (const char* button : {"Sure/Pay", "Panel/Offers/Friend", "Panel/Offers/Rune"})
        if (screen.FindChild(button)->IsActive())
            return Input::PostTap(Text("ReviveScreen/", button));
}

TEST_CASE("A player with a revive can get up, or help the partner up" *
          doctest::test_suite("long")) {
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
    CoopRuns runs;
    for (const Fall& fall : falls) {
        for (int first : {0, 1}) {
            for (bool isBadConnection : {false, true}) {
                auto turn = [=](Together::Turn& now) {
                    FallAndPay(fall, now.player ^ first, now.frame);
                };
                auto expectedHistory = [&](int player) {
                    return fall.goesOn[player ^ first] ? AllSkills : "Jungle_Clearing MenuScene ";
                };
                runs.Add(Text(fall.name, " ", first, isBadConnection ? " on a bad road" : ""),
                         WithSkills(turn, isBadConnection ? 150 : 0, isBadConnection ? 0.05 : 0),
                         expectedHistory(0), expectedHistory(1));
            }
        }
    }
}

TEST_CASE("A player who falls with the last enemy sees the defeat, not a choice of skills") {
    CoopRuns runs;
    for (int fallen : {0, 1}) {
        auto turn = [=, hasFallen = false](Together::Turn& now) mutable {
            bool isWon = GameControl::Instance && GameControl::Instance->EndStageFlag;
            if (now.player == fallen && isWon && !std::exchange(hasFallen, true))
                Player::Instance->Stats()->CurrentHP = 0;
        };
        const std::string home = "Jungle_Clearing MenuScene ";
        runs.Add(Text("player ", fallen), WithSkills(turn), fallen == 0 ? home : AllSkills,
                 fallen == 1 ? home : AllSkills);
    }
}

TEST_CASE("If both fall in the black fade at the gate, the one left alone can be revived") {
    CoopRuns runs;
    const Fall fall{"", {false, false}, {false, true}, true, {}};
    auto turn = [=, hasFallen = false](Together::Turn& now) mutable {
        FallAndPay(fall, now.player, now.frame);
        bool isAtGate = SceneControl::Instance && SceneControl::CurrentScene == 1 &&
                        SceneControl::Instance->IsScreenDarkening();
        if (isAtGate && !std::exchange(hasFallen, true)) Player::Instance->Stats()->CurrentHP = 0;
    };
    runs.Add("both fall", WithSkills(turn, 250), "", AllSkills);
}

TEST_CASE("A player who falls in the black fade at the gate can be revived in the next room") {
    CoopRuns runs;
    const Fall fall{"", {false, false}, {true, true}, true, {}};
    for (int fallen : {0, 1}) {
        auto turn = [=, hasFallen = false](Together::Turn& now) mutable {
            FallAndPay(fall, now.player, now.frame);
            bool isAtGate = SceneControl::Instance && SceneControl::CurrentScene == 1 &&
                            SceneControl::Instance->IsScreenDarkening();
            if (now.player == fallen && isAtGate && !std::exchange(hasFallen, true))
                Player::Instance->Stats()->CurrentHP = 0;
        };
        runs.Add(Text("player ", fallen), WithSkills(turn), AllSkills, AllSkills);
    }
}

TEST_CASE("A partner who falls on the way out does not end the next fight") {
    CoopRuns runs;
    for (float fallAtZ : {9.5f, 10.0f, 10.5f, 11.0f}) {
        auto turn = [=](Together::Turn& now) {
            Player* hero = Player::Instance.Get();
            bool isOnWay = hero && SceneControl::CurrentScene == 1 && GameControl::Instance &&
                           GameControl::Instance->EndStageFlag;
            if (now.player == 1 && isOnWay && hero->object->Position().z > fallAtZ)
                hero->Stats()->CurrentHP = 0;
        };
        runs.Add(Text("at ", fallAtZ), WithSkills(turn, 60), AllSkills, "");
    }
}

TEST_CASE("A player at the gate waits until a partner who fell far behind is up, or has left") {
    CoopRuns runs;
    for (int fallen : {0, 1}) {
        for (bool hasRune : {true, false}) {
            const Fall fall{"", {false, false}, {hasRune, hasRune}, hasRune, {}};
            auto turn = [=, hasFallen = false](Together::Turn& now) mutable {
                FallAndPay(fall, now.player, now.frame);
                bool isWon = SceneControl::CurrentScene == 1 && GameControl::Instance &&
                             GameControl::Instance->EndStageFlag;
                auto* partner = Scenes::FindFirst<FakePlayer>();
                if (now.player != fallen || !isWon || !partner || hasFallen) return;
                Player::Instance->object->SetPosition({5.5f, 0, 2});  // stays behind
                hasFallen = partner->object->Position().z > 7;
                if (hasFallen) Player::Instance->Stats()->CurrentHP = 0;
            };
            auto expected = [&](int player) {
                return player == fallen && !hasRune ? "Jungle_Clearing 1 MenuScene " : AllSkills;
            };
            runs.Add(Text("player ", fallen, hasRune ? " with a rune" : ""), WithSkills(turn, 60),
                     expected(0), expected(1));
        }
    }
}
