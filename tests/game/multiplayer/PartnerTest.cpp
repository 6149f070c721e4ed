#include <doctest/doctest.h>

#include "engine/Input.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/HealthUI.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/multiplayer/CoopStatsController.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/MPMatch.h"
#include "game/multiplayer/MultiplayerManager.h"
#include "game/multiplayer/PhotonPool.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/NameColors.h"
#include "game/skills/SkillControl.h"
#include "game/stage/ResourcesManager.h"
#include "tests/TestLog.h"
#include "tests/game/Room.h"
#include "tests/game/multiplayer/SharedRun.h"

static FakePlayer* PutPuppet(const Room& room) {
    auto* puppet = Create(TemplateNamed<FakePlayer>("HeroPuppet"), Vector3{8, 0, -5});
    room.Run(0.1f);
    return puppet;
}

TEST_CASE("The partner's puppet fires one harmless shot for each one reported") {
    Room room({}, "Arena_Start");
    FakePlayer* puppet = PutPuppet(room);
    EnemyBehavior* beety = room.Put("Beety", {8, 0, 0}, false);
    auto bullets = [] { return Scenes::FindAllByTag("FakeBullet").size(); };
    int health = beety->Stats()->CurrentHP;
    puppet->PlayerObservable->SetShoot({true, 0, Vector3{0, 0, 0}});
    CHECK(bullets() == 1);
    puppet->PlayerObservable->SetShoot({false, 0});
    {
        TestLog log;
        puppet->PlayerObservable->SetShoot({true, 0, 5});
        CHECK(log.lines.size() == 1);
    }
    CHECK(bullets() == 1);
    room.Run(2);
    CHECK(bullets() == 0);
    CHECK(beety->Stats()->CurrentHP == health);
}

TEST_CASE("The puppet has the health that its player reports, and stays dead until a revive") {
    Room room;
    FakePlayer* puppet = PutPuppet(room);
    PlayerObservable& link = *puppet->PlayerObservable;
    link.ReadState({300, 500});
    puppet->OnTakeDamage(nullptr, nullptr, true);
    CHECK(puppet->Stats()->CurrentHP == 300);
    link.ReadState({0, 500});
    CHECK(puppet->FakePlayerDied);
    link.ReadState({200, 500});
    CHECK(puppet->FakePlayerDied);
    link.OnReviveRPC();
    CHECK_FALSE(puppet->FakePlayerDied);
}

TEST_CASE("The puppet rejects unknown skills and impossible numbers of bullets") {
    Room room;
    FakePlayer* puppet = PutPuppet(room);
    TestLog log;
    puppet->PlayerObservable->SendSkillEnum(9999, 0, 0, 0, 0);
    puppet->PlayerObservable->SendSkillEnum(int(Skills::FlameBullet), 1000000, 0, 0, 0);
    CHECK(log.lines.size() == 2);
    puppet->PlayerObservable->SendSkillEnum(int(Skills::FlameBullet), 1, 0, 0, 0);
    CHECK(puppet->SkillControl->FrontBulletCount == 1);
}

TEST_CASE("The pause screen shows the partner's skills and describes them") {
    Room room;
    auto tap = [&](const char* part) {
        Input::PostTap(part);
        room.Run(0.5f);
    };
    tap("GameHUD/PauseButton");
    CHECK_FALSE(Scenes::Find("Partner"));
    tap("PauseScreen/Elements/Window/Buttons/GoOn");
    FakePlayer* puppet = PutPuppet(room);
    ResourcesManager::Instance->FakePlayers = {puppet};
    for (Skills skill : {Skills::RateOfFireMajor, Skills::Heal, Skills::FlameBullet})
        puppet->PlayerObservable->SendSkillEnum(int(skill), 0, 0, 0, 0);
    tap("GameHUD/PauseButton");
    std::vector<SceneObject*> slots = Scenes::Find("SkillGrid")->Children();
    CHECK(std::ranges::count_if(slots, &SceneObject::IsActive) == 2);
    tap("Partner/SkillGrid/2");
    CHECK(Scenes::Find("Description")->Get<Label>()->GetText() == "Bullets set enemies on fire");
}

TEST_CASE("The partner's name never has the colour of the player's own name") {
    Room room;
    FakePlayer* puppet = PutPuppet(room);
    GamesparksData::PlayerData.DisplayNameColor = 3;
    HealthUI& bar = *puppet->PlayerObservable->HealthBar();
    auto colorOf = [&](int sent) {
        puppet->PlayerObservable->SendNameAndColorMultiplayerData("Ada", sent);
        room.Run(0.1f);
        return bar.GetNameColor();
    };
    CHECK(bar.GetNameText()->GetText() != "Ada");
    CHECK(colorOf(5) == NameColors::Of(5));
    for (int sent : {3, -1, 100}) CHECK(colorOf(sent) != NameColors::Of(3));
    CHECK(bar.GetNameText()->GetText() == "Ada");
    GamesparksData::PlayerData.DisplayNameColor = 0;
}

TEST_CASE("The partner's items strengthen this hero, and take back only what they gave") {
    Room room;
    auto& stats = *room.Hero().Stats();
    auto& items = *room.Hero().object->Get<CoopStatsController>();
    stats.CurrentDamage = 40;
    items.IncreasePlayerDamageByPercentage(0.5f, true);
    CHECK(stats.CurrentDamage == 40);
    items.IncreasePlayerDamageByPercentage(250, true);
    CHECK(stats.CurrentDamage == 80);
    stats.AttackSpeed = 1.5f;
    items.IncreasePlayerAttackSpeedByPercentage(10, true);
    CHECK(stats.AttackSpeed == doctest::Approx(1.65f));
    auto& resistances = room.Hero().object->Get<ResistancesFromAttacksComponent>()->Resistances;
    items.IncreaseMeleeResistanceCoop(5, false);  // was never given
    items.IncreaseMeleeResistanceCoop(5, true);
    items.IncreaseMeleeResistanceCoop(3, false);
    CHECK(resistances[DamageType::MELEE] == 2);
    items.IncreaseRangedResistanceCoop(4, true);
    CHECK(resistances[DamageType::RANGED] == 4);
}

TEST_CASE("Enemies scaled for two are halved if the partner had died before leaving") {
    for (bool hadDied : {true, false}) {
        CAPTURE(hadDied);
        SharedRun run;
        auto* stage = Scenes::NewObject("Stage")->Add<GameControl>();
        auto* players = Scenes::NewObject("Players")->Add<ResourcesManager>();
        run.Run();
        players->AllPlayers.assign(hadDied ? 1 : 2,
                                   Scenes::NewObject("Hero")->Add<PlayerObservable>());
        auto* match = MultiplayerManager::Instance.CreateMatch(nullptr);
        const int healths[][2] = {{100, 100}, {41, 80}, {1, 1}, {0, 60}};
        std::vector<EnemyParameters*> enemies;
        for (auto [health, maxHealth] : healths) {
            auto* enemy = Create(TemplateNamed<EnemyBehavior>("Beety"));
            enemy->Stats()->CurrentHP = health;
            enemy->Stats()->MaxHealth = maxHealth;
            for (int part = 0; part < 2; ++part) {  // only these are registered
                auto* plane = Create(TemplateNamed<EnemyBehavior>("Beety"), enemy->object);
                stage->EnemyDictionary[plane->object] = plane;
            }
            enemies.push_back(enemy->Stats());
        }
        match->OnPlayerLeftRoom({2, "guest 2", {}, false});
        const int halves[][2] = {{50, 50}, {20, 40}, {1, 1}, {0, 30}};
        for (size_t i = 0; i < enemies.size(); ++i) {
            CHECK(enemies[i]->CurrentHP == (hadDied ? halves : healths)[i][0]);
            CHECK(enemies[i]->MaxHealth == (hadDied ? halves : healths)[i][1]);
        }
    }
}

TEST_CASE("A stage that waits for an absent partner goes on when the partner leaves") {
    SharedRun run;
    auto* stage = Scenes::NewObject("Stage")->Add<GameControl>();
    auto* coordinator = run.NewView(5)->object->Add<GameManagerForMultiplayer>();
    run.Run();
    coordinator->SyncAppFocus(false);
    CHECK(stage->IsPaused());
    run.partner->client.LeaveRoom();
    run.Run();
    CHECK_FALSE(stage->IsPaused());
}

TEST_CASE("A master who loses the connection just as the level changes soon notices") {
    SharedRun run;
    auto* stage = Scenes::NewObject("Stage")->Add<GameControl>();
    Scenes::NewObject("Sequencer")->Add<SceneControl>();
    auto* coordinator = run.NewView(5)->object->Add<GameManagerForMultiplayer>();
    run.Run();
    TestLog log;
    coordinator->StartFakeFadeAnim();
    PhotonNetworkExtension::LoadLevel("GalleryTouch");
    AdvanceFrames(90);  // the relay no longer answers
    CHECK(stage->IsPaused());
}

TEST_CASE("Another client can spawn only its own puppet here, and only one") {
    SharedRun run;
    GameSettings::SomePlayerAlreadyEnterRoom = false;
    MultiplayerManager::Instance.CreateMatch(nullptr);
    auto arrives = [&](const char* what, int id) {
        Values content{what, Vector3{4.5f, 0, -5}, Quaternion{}, id, false};
        run.partner->client.RaiseEvent(25, content);
        run.Run();
        return NetworkView::Find(id) != nullptr;
    };
    TestLog log;
    CHECK_FALSE(arrives("HeroPuppet", 100001));  // this client's ID
    CHECK_FALSE(arrives("Beety", 200001));
    CHECK(arrives("HeroPuppet", 200001));
    CHECK_FALSE(arrives("HeroPuppet", 200002));
}

TEST_CASE("Two players at the gate change the level only once") {
    SharedRun run;
    auto* sceneControl = Scenes::NewObject("Sequencer")->Add<SceneControl>();
    auto* coordinator = run.NewView(5)->object->Add<GameManagerForMultiplayer>();
    run.Run();
    TestLog log;
    coordinator->StartFakeFadeAnim();
    sceneControl->OtherPlayerSceneLoaded = true;
    coordinator->StartFakeFadeAnim();
    CHECK(sceneControl->OtherPlayerSceneLoaded);
}

TEST_CASE("A partner who isn't the master can't spawn enemies or report another hero's health") {
    SharedRun run;
    Scenes::NewObject("pool")->Add<PhotonPool>()->RegisterTemplate(TemplateNamed("Beety"));
    run.partner->client.RaiseEvent(201, Values{"Beety", Vector3{}, Quaternion{}, Values{200001}});
    run.Run();
    CHECK_FALSE(NetworkView::Find(200001));

    auto* puppet = Create(TemplateNamed<FakePlayer>("HeroPuppet"));
    for (int id : {100001, 200001}) {
        puppet->object->Get<NetworkView>()->SetViewID(id);
        puppet->Stats()->CurrentHP = 100;
        Values sent{id};
        for (Observed* part : puppet->object->GetAll<Observed>()) {
            Values state;
            part->WriteState(state);
            if (dynamic_cast<PlayerObservable*>(part)) state[0] = 7;
            sent.push_back(state);
        }
        run.partner->client.SendObserved(Values{sent});
        run.Run();
        CHECK(puppet->Stats()->CurrentHP == (id == 100001 ? 100 : 7));
    }
}
