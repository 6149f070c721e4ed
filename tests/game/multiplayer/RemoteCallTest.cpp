#include <doctest/doctest.h>

#include "engine/sound/SoundLog.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/PlayerParameters.h"
#include "game/enemies/jungle/FireEnemy.h"
#include "game/enemies/jungle/SpiderEnemy.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/PhotonPool.h"
#include "game/multiplayer/PoseMirror.h"
#include "tests/TestLog.h"
#include "tests/game/multiplayer/SharedRun.h"

using Lines = std::vector<std::string>;

static std::string CallLine(int view, const char* name, const char* values) {
    return Text("event 200 from 1: [", view, " \"", name, "\" [", values, "] ]");
}

TEST_CASE("Remote calls wait until both clients have loaded the level, then go out view by view") {
    SharedRun run;
    NetworkView *twelve = run.NewView(12), *seven = run.NewView(7), *gone = run.NewView(9);
    Scenes::loaded.Raise("GalleryTouch");
    PhotonNetworkExtension::RPC("ShowReviveScreen", RpcTarget::Others, {1}, twelve);
    PhotonNetworkExtension::RPC("HideReviveScreen", RpcTarget::Others, {}, gone);
    PhotonNetworkExtension::RPC("HideReviveScreen", RpcTarget::Others, {}, seven);
    PhotonNetworkExtension::RPC("ShowReviveScreen", RpcTarget::Others, {2}, twelve);
    gone->object->Destroy();
    run.Run();
    CHECK(run.TakePartnerMessages() == Lines{"event 2 from 1: none"});
    run.partner->client.RaiseEvent(2, {});
    run.Run();
    CHECK(run.TakePartnerMessages() == Lines{CallLine(12, "ShowReviveScreen", "1 "),
                                             CallLine(12, "ShowReviveScreen", "2 "),
                                             CallLine(7, "HideReviveScreen", "")});

    PhotonNetworkExtension::LoadLevel("GalleryTouch");
    PhotonNetworkExtension::RPC("HideReviveScreen", RpcTarget::Others, {}, seven);
    CHECK_FALSE(PhotonNetworkExtension::AllClientsSynced());
    run.partner->client.LeaveRoom();  // while the level loads, so nobody is left to wait for
    run.Run();
    CHECK(PhotonNetworkExtension::AllClientsSynced());
}

TEST_CASE("Only the room's master can load a level, and it then loads on every client") {
    SUBCASE("as master") {
        SharedRun run;
        run.networkObject
            ->Add<PhotonNetworkExtension>();  // a duplicate, as when its scene loads again
        int loads = 0;
        struct Counter : Component {
            int* loads;
            void Count(const std::string&) { ++*loads; }
        };
        auto* counter = Scenes::NewObject("counter")->Add<Counter>();
        counter->object->KeepAcrossScenes();
        counter->loads = &loads;
        Scenes::loaded.Add(counter, &Counter::Count);
        PhotonNetworkExtension::LoadLevel("GalleryRoom");
        CHECK(Scenes::ActiveName() != "GalleryRoom");
        run.Run();
        CHECK(Scenes::ActiveName() == "GalleryRoom");
        CHECK(loads == 1);
        CHECK(run.TakePartnerMessages() ==
              Lines{"event 1 from 1: \"GalleryRoom\"", "event 2 from 1: none"});
        run.partner->client.RaiseEvent(1, "GalleryTouch");
        TestLog log;
        run.Run();
        CHECK(Scenes::ActiveName() == "GalleryRoom");
        CHECK(log.lines.size() == 1);
    }
    SUBCASE("as the other client") {
        SharedRun run(false);
        TestLog log;
        run.partner->client.RaiseEvent(1, "MenuScene");  // not a level of this run
        run.Run();
        CHECK(Scenes::ActiveName() != "MenuScene");
        run.partner->client.RaiseEvent(1, "GalleryTouch");
        run.partner->client.RaiseEvent(9, "heard in the new level");
        std::string sceneAtEvent;
        run.self->onEvent = [&](const RealtimeEvent& event) {
            if (event.Code == 9) sceneAtEvent = Scenes::ActiveName();
        };
        run.Run();
        CHECK(sceneAtEvent == "GalleryTouch");
    }
}

TEST_CASE("The partner's calls reach the component that declares them, if they are valid") {
    SharedRun run(false);
    TestLog log;
    auto* beety = Create(TemplateNamed<SpiderEnemy>("Beety"), Vector3{5, 0, 5});
    auto* view = beety->object->Get<NetworkView>();
    view->SetViewID(100007);
    run.Run();
    int health = beety->Stats()->CurrentHP;
    log.lines.clear();
    beety->object->SetActive(false);  // hidden behind its spawn effect
    run.CallFromPartner(*view, "DealDamage", {3, true});
    CHECK(beety->Stats()->CurrentHP == health - 3);
    CHECK(log.lines.empty());

    const Values wrong[] = {{3.0f, true}, {3}, {3, true, 1}, {"3", true}, {3, 1}};
    for (const Values& values : wrong) run.CallFromPartner(*view, "DealDamage", values);
    CHECK(beety->Stats()->CurrentHP == health - 3);
    CHECK(log.lines.size() == std::size(wrong));

    log.lines.clear();
    run.CallFromPartner(*view, "Destroy", {});             // not a remote call
    run.CallFromPartner(*view, "SyncPepperMove", {true});  // declared by another enemy class
    run.CallFromPartner(*run.NewView(3), "DealDamage", {3, true});
    run.partner->client.RaiseEvent(200, Values{999, "DealDamage", Values{3, true}});
    run.partner->client.RaiseEvent(200, "no call");
    run.Run();
    CHECK(log.lines.empty());
    CHECK(beety->IsAlive());
}

TEST_CASE("Only the room's master can move enemies") {
    for (bool isPartnerMaster : {true, false}) {
        SharedRun run(!isPartnerMaster);
        TestLog log;
        auto* beety = Create(TemplateNamed<SpiderEnemy>("Beety"), Vector3{5, 0, 5});
        auto* view = beety->object->Get<NetworkView>();
        view->SetViewID(100007);
        run.Run();
        log.lines.clear();
        run.CallFromPartner(*view, "SyncBettyMove", {true});
        CHECK(log.Has("Only the room's master may call SyncBettyMove") != isPartnerMaster);
        NetworkView* manager = run.NewView(5);
        manager->object->Add<GameManagerForMultiplayer>();
        run.CallFromPartner(*manager, "SyncBossRandomIndex", {3});
        CHECK(log.Has("Only the room's master may call SyncBossRandomIndex") != isPartnerMaster);
        run.FinishLoading();
        beety->Share("SyncBettyMove", {true});
        run.Run();
        CHECK(run.TakePartnerMessages().empty() == isPartnerMaster);
    }
}

TEST_CASE("Only a hero's own player can report damage to that hero") {
    SharedRun run;
    auto* puppet = Create(TemplateNamed<FakePlayer>("HeroPuppet"), Vector3{8, 0, -5});
    auto* view = puppet->object->Get<NetworkView>();
    run.Run();
    for (bool isPartners : {true, false}) {
        view->SetViewID(isPartners ? 200001 : 100001);
        int health = puppet->Stats()->CurrentHP = 100;
        run.CallFromPartner(*view, "DealDamage", {30, true});
        CHECK(puppet->Stats()->CurrentHP == health - (isPartners ? 30 : 0));
    }
}

TEST_CASE("Not even the room's master can remove another player's hero") {
    SharedRun run(false);
    for (bool isMasters : {false, true}) {
        Ref<SceneObject> hero = Create(TemplateNamed("HeroPuppet"), Vector3{8, 0, -5});
        int id = isMasters ? 100001 : 200001;
        hero->Get<NetworkView>()->SetViewID(id);
        run.partner->client.RaiseEvent(202, id);
        run.Run();
        CHECK(bool(hero) != isMasters);
    }
}

TEST_CASE("Calls to all clients run here at once, and invalid calls are never sent") {
    SharedRun run;
    run.FinishLoading();
    auto* beety = Create(TemplateNamed<SpiderEnemy>("Beety"), Vector3{5, 0, 5});
    auto* view = beety->object->Get<NetworkView>();
    view->SetViewID(100007);
    int health = beety->Stats()->CurrentHP;
    auto call = [&](RpcTarget target, Values values) {
        PhotonNetworkExtension::RPC("DealDamage", target, values, view);
    };
    call(RpcTarget::All, {1, true});
    CHECK(beety->Stats()->CurrentHP == health - 1);
    call(RpcTarget::MasterClient, {2, true});
    CHECK(beety->Stats()->CurrentHP == health - 3);
    call(RpcTarget::Others, {4, true});
    CHECK(beety->Stats()->CurrentHP == health - 3);
    {
        TestLog log;
        call(RpcTarget::All, {5.0f, true});
        CHECK(beety->Stats()->CurrentHP == health - 3);
        CHECK(log.lines.size() == 1);
    }
    run.Run();
    CHECK(run.TakePartnerMessages() == Lines{CallLine(100007, "DealDamage", "1 yes "),
                                             CallLine(100007, "DealDamage", "4 yes ")});
}

static PhotonPool* PoolOf(const char* name) {
    auto* pool = Scenes::NewObject("pool")->Add<PhotonPool>();
    pool->RegisterTemplate(TemplateNamed(name));
    return pool;
}

TEST_CASE("The master's enemies exist on every client until removed or until the client leaves") {
    SUBCASE("as master") {
        SharedRun run;
        PoolOf("Beety");
        SceneObject* beety = SharedObjects::Create("Beety", {5, 0, 6});
        REQUIRE(beety);
        int id = beety->Get<NetworkView>()->ViewID;
        CHECK(id == 100000 + id % 100000);
        run.Run();
        CHECK(run.TakePartnerMessages() ==
              Lines{Text("event 201 from 1: [\"Beety\" (5 0 6) <0 0 0 1> [", id, " ] ]")});
        SharedObjects::Destroy(beety);
        run.Run();
        CHECK(run.TakePartnerMessages() == Lines{Text("event 202 from 1: ", id)});
    }
    SUBCASE("as the other client") {
        SharedRun run(false);
        PoolOf("Beety");
        auto create = [&](const char* name, int id) {
            run.partner->client.RaiseEvent(
                201, Values{name, Vector3{5, 0, 6}, Quaternion{}, Values{id}});
            run.Run();
        };
        create("Beety", 100001);
        create("Beety", 100002);
        NetworkView *first = NetworkView::Find(100001), *second = NetworkView::Find(100002);
        REQUIRE((first && second));
        CHECK_FALSE(first->IsMine());
        Ref<SceneObject> one = first->object, two = second->object;
        TestLog log;
        create("Pepper", 100003);  // this level has none
        CHECK(log.Has("Pepper"));
        CHECK_FALSE(SharedObjects::Create("Beety", {}));  // only the master can create enemies
        run.partner->client.RaiseEvent(202, 100001);
        run.Run();
        CHECK_FALSE(one);
        run.partner->client.LeaveRoom();
        run.Run();
        CHECK(two->Get<NetworkView>()->IsMine());
        run.self->client.LeaveRoom();
        run.Run();
        CHECK_FALSE(two);
    }
}

TEST_CASE("The number of enemies that the master can create on this client is limited") {
    SharedRun run(false);
    PoolOf("Beety");
    TestLog log;
    for (int i = 1; i <= 400; ++i) {
        run.partner->client.RaiseEvent(201, Values{"Beety", Vector3{}, Quaternion{}, Values{i}});
        if (i % 50 == 0) run.Run();
    }
    CHECK(Scenes::FindAll<NetworkView>().size() == 300);
}

TEST_CASE("Registering an enemy also registers the enemies that it spawns, in every run") {
    StartOver();
    for (int run : {1, 2}) {
        CAPTURE(run);
        PhotonPool* pool = PoolOf("MajorHopper");
        CHECK(PhotonPool::Find("Hopper"));  // hatches from its eggs
        pool->object->DestroyNow();
    }
}

TEST_CASE("A call that an enemy shares runs on both clients; invalid calls are logged, not sent") {
    SharedRun run;
    run.FinishLoading();
    auto* pepper = Create(TemplateNamed<FireEnemy>("Pepper"), Vector3{});
    pepper->photonView->SetViewID(12);
    run.ClearMessages();
    SoundLog::Clear();
    pepper->Share("SyncPepperCharge");
    run.Run();
    CHECK(SoundLog::Count("Dinorider_Charge") == 1);
    CHECK(run.TakePartnerMessages() == Lines{CallLine(12, "SyncPepperCharge", "")});
    for (GameState state : {GameState::Multiplayer, GameState::SinglePlayer}) {
        TestLog log;
        GameSettings::GameState = state;
        pepper->Share("SyncPepperMove", {1});  // not a bool
        CHECK(log.Has("cannot share SyncPepperMove"));
        pepper->Share("GetBody");
        CHECK(log.Has("cannot share GetBody"));
    }
    run.Run();
    CHECK(run.TakePartnerMessages().empty());
}

TEST_CASE(
    "An ID belongs to the first object that uses it, and passes on once that one is destroyed") {
    SharedRun run;
    Ref<NetworkView> first = run.NewView(5), second = run.NewView(5);
    CHECK(NetworkView::Find(5) == first.Get());
    second->object->Destroy();
    CHECK(NetworkView::Find(5) == first.Get());
    Ref<NetworkView> third = run.NewView(5);
    first->object->Destroy();
    CHECK(NetworkView::Find(5) == third.Get());
}

TEST_CASE("The partner's objects don't keep stopping if their states arrive unevenly") {
    SharedRun run(false);
    SceneObject& follower = *run.NewView(100001)->object;
    follower.Add<PoseMirror>();
    float last = 0;
    for (int i = 1; i <= 300; ++i) {  // 4 units per second
        if (i % 12 == 0 || i % 12 == 3)
            run.partner->client.SendObserved(
                Values{Values{100001, Values{Vector3{float(i) / 15, 0, 0}, Quaternion{}}}});
        run.party.Step();
        float step = follower.Position().x - std::exchange(last, follower.Position().x);
        if (i > 60) CHECK(step > 0.02f);
    }
}

TEST_CASE("The partner's objects move smoothly, and only their owner can move them") {
    SharedRun run(false);
    auto* follower = run.NewView(100001);
    follower->object->Add<PoseMirror>();
    auto sendPose = [&](Vector3 at, int id = 100001) {
        run.partner->client.SendObserved(Values{Values{id, Values{at, Quaternion{}}}});
    };
    float last = 0;
    for (int i = 1; i <= 40; ++i) {  // 4 units per second, reported 15 times per second
        if (i % 4 == 0) sendPose({float(i) / 15, 0, 0});
        run.party.Step();
        float now = follower->object->Position().x;
        CHECK(now >= last);
        CHECK(now - last < 0.15f);
        last = now;
    }
    CHECK(last > 2.2f);
    sendPose({30, 0, 0});  // a long jump isn't smoothed
    run.party.Step(), run.party.Step();
    CHECK(follower->object->Position().x == 30);
    sendPose({NAN, 0, 0});
    sendPose({7, 0, 0}, run.NewView(200001)->ViewID);
    run.Run();
    CHECK(follower->object->Position().x == 30);

    auto* own = run.NewView(200002);
    own->object->Add<PoseMirror>();
    own->object->SetPosition({1, 2, 3});
    run.partner->observed.clear();
    run.Run(1);
    CHECK(run.partner->observed.size() == 15);
    CHECK(run.partner->observed.back() == "2: [[200002 [(1 2 3) <0 0 0 1> ] ] ]");
}
