#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/Parameters.h"
#include "game/combat/Walls.h"
#include "game/enemies/core/FireGround.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/enemies/core/PatientShot.h"
#include "game/enemies/core/SharedShots.h"
#include "game/enemies/core/Shooting.h"
#include "game/stage/PrefabManager.h"
#include "tests/game/Room.h"

static ParabolBullet* Throw(Vector3 from, Vector3 to, float angle = 45) {
    auto* shell = Create(TemplateNamed<ParabolBullet>("ParabolBullet"), from);
    shell->SetTarget(to);
    shell->SetFiringAngle(angle);
    return shell;
}

TEST_CASE("A shell lands where it is aimed, in the time that follows from its angle") {
    Room room;
    struct Case {
        Vector3 from, to;
        float angle, seconds;
    };
    for (const Case& c :
         {Case{{0.6f, 0.01f, 3}, {10.4f, 0, 3}, 45, 1.41f},
          Case{{2, 0.01f, 3}, {2, 0, 8}, 70, 1.67f}, Case{{2, 1.5f, 3}, {9, 0, 8}, 60, 1.78f},
          Case{{2, 1, 3}, {9, 0, 8}, 0, 0}, Case{{2, 1, 3}, {9, 0, 8}, 90, 0},
          Case{{2, 1, 3}, {2, 1, 3}, 45, 0}}) {
        Ref<ParabolBullet> shell = Throw(c.from, c.to, c.angle);
        Vector3 last;
        float seconds = room.RunUntil([&] {
            if (!shell) return true;
            Vector3 before = std::exchange(last, shell->object->Position());
            if (before == Vector3{}) return false;
            CHECK(Angle(shell->object->Forward(), last - before) < 10);
            SceneObject* marker = Scenes::Find("ShellRing(Clone)");
            CHECK((marker && marker->Position() == c.to.Flat()));
            return false;
        });
        CHECK_FALSE(Scenes::Find("ShellRing(Clone)"));
        CHECK(seconds == doctest::Approx(c.seconds).epsilon(0.05).scale(1));
        CHECK(Distance(last.Flat(), (c.seconds > 0 ? c.to : c.from).Flat()) < 0.3f);
    }
}

TEST_CASE("A shell leaves its fire only once, whether its time runs out or it hits the ground") {
    Room room;
    for (float height : {0.01f, 2.0f}) {
        Ref<ParabolBullet> shell = Throw({2, height, 3}, {8, 0, 5});
        shell->PoisonObject = TemplateNamed("FireGround");
        shell->SetGroundFire({3, 6, 90});
        room.RunUntil([&] { return !shell; });
        AdvanceFrames(3);
        std::vector<FireGround*> fires = Scenes::FindAll<FireGround>();
        REQUIRE(fires.size() == 1);
        CHECK(fires[0]->Damage == 90);
        CHECK(fires[0]->object->Position().y == 0);
        CHECK(Distance(fires[0]->object->Position(), {8, 0, 5}) < 0.3f);
        fires[0]->object->Destroy();
        CHECK_FALSE(Scenes::Find("ShellRing(Clone)"));
    }
}

TEST_CASE("A shell that hits the hero poisons him, and leaves neither a fire nor a marker") {
    Room room;
    room.Hero().Stats()->DodgeChance = 0;
    Vector3 position = room.Hero().object->Position();
    Ref<ParabolBullet> shell =
        Throw(position + Vector3{0, 0.8f, 3}, position + Vector3{0, 0, -1}, 10);
    shell->PoisonObject = TemplateNamed("FireGround");
    room.RunUntil([&] { return !shell; });
    AdvanceFrames(2);
    CHECK(room.Hero().Stats()->DamageControl->ContainsDamage<RangedPoisonDamage>());
    CHECK_FALSE(Scenes::FindFirst<FireGround>());
    CHECK_FALSE(Scenes::Find("ShellRing(Clone)"));
}

TEST_CASE(
    "A lobbed rock breaks at a wall or player in its path, but not at a wall it starts beside") {
    Room room;
    room.Run(2);  // until the hero can be hurt
    SceneObject* obstacle = Scenes::NewObject("thing");
    obstacle->SetPosition({4, 3, 0});
    obstacle->SetLocalScale({0.5f, 20, 4});
    obstacle->Add<BoxCollider>();
    int health = room.HeroHealth();
    Vector3 hero = room.Hero().object->Position();
    struct Case {
        int layer;
        Vector3 from, to;
        float end, healthLost;
    };
    for (const Case& c : {Case{Parameters::WallLayer, {2, 2, 0}, {9, 0, 0}, 3.6f, 0},
                          Case{Parameters::WallLayer, {3.6f, 2, 0}, {9, 0, 0}, 9, 0},
                          Case{Parameters::WaterLayer, {2, 2, 0}, {9, 0, 0}, 9, 0},
                          Case{0, hero + Vector3{-3, 0.2f, 0}, hero, hero.x - 0.5f, 40}}) {
        CAPTURE(c.end);
        obstacle->layer = c.layer;
        Ref<LobbedShot> rock = Create(TemplateNamed<LobbedShot>("RockTrollBullet"), c.from);
        rock->SetDamage(40);
        rock->SetDestination(c.to);
        Vector3 last;
        room.RunUntil([&] {
            if (rock) last = rock->object->Position();
            return !rock;
        });
        CHECK(last.x == doctest::Approx(c.end).epsilon(0.06));
        AdvanceFrame();
        CHECK(health - room.HeroHealth() == c.healthLost);
    }
}

TEST_CASE("Shots vanish in a pause, but if a solo player has pressed the pause button, they wait") {
    Room room;
    struct Case {
        std::string name;
        InPause inPause;
        bool byButton, isShared;
        enum { Vanishes, Waits, GoesOn } expected;
    };
    std::vector<Case> cases{{"EnemyBullet", InPause::Wait, false, false, Case::Waits},
                            {"EnemyBullet", InPause::GoOn, false, false, Case::GoesOn}};
    for (std::string name : {"ParabolBullet", "EnemyBullet", "SprayingBullet"}) {
        cases.push_back({name, InPause::Vanish, true, false, Case::Waits});
        cases.push_back({name, InPause::Vanish, false, false, Case::Vanishes});
        cases.push_back({name, InPause::Vanish, true, true, Case::Vanishes});
    }
    for (const Case& c : cases) {
        INFO(c.name, " ", int(c.inPause), " ", c.byButton, " ", c.isShared);
        Ref<EnemyShot> shot =
            Create(TemplateNamed<EnemyShot>(c.name), {2, 1, 3}, Quaternion::Euler(0, 90, 0));
        shot->InPause = c.inPause;
        if (auto* shell = dynamic_cast<ParabolBullet*>(shot.Get())) shell->SetTarget({9, 0, 3});
        AdvanceFrames(20);
        if (c.isShared) GameSettings::GameState = GameState::Multiplayer;
        room.Pause(true, c.byButton);
        AdvanceFrame();
        Vector3 position = shot ? shot->object->Position() : Vector3{};
        AdvanceFrames(20);
        GameSettings::GameState = GameState::SinglePlayer;
        REQUIRE(bool(shot) == (c.expected != Case::Vanishes));
        if (shot)
            CHECK((Distance(shot->object->Position(), position) < 0.05f) ==
                  (c.expected == Case::Waits));
        room.Pause(false);
        AdvanceFrames(10);
        if (shot) CHECK(shot->object->Position().x > position.x + 0.5f);
        if (shot) shot->object->Destroy();
    }
}

TEST_CASE("Straight shots hurt the hero, and end at walls") {
    Room room;
    Vector3 hero = room.Hero().object->Position() + Vector3{0, 0.7f, 0};
    for (std::string name : {"EnemyBullet", "SprayingBullet"}) {
        INFO(name);
        int health = room.HeroHealth();
        auto* shot = Create(TemplateNamed<Projectile>(name), hero + Vector3{0, 0, 4},
                            Quaternion::Euler(0, 180, 0));
        shot->SetDamage(30);
        Ref<Projectile> flying = shot;
        CHECK(room.RunUntil([&] { return !flying; }) < 0.6f);
        room.Run(0.1f);
        CHECK(room.HeroHealth() == health - 30);
        flying =
            Create(TemplateNamed<Projectile>(name), {2, 0.7f, 5}, Quaternion::Euler(0, 270, 0));
        CHECK(room.RunUntil([&] { return !flying; }) < 0.6f);
    }
    // Fired from a gun that points down, a shot still flies level.
    auto* tilted = Create(TemplateNamed("EnemyBullet"), {2, 0.7f, 5}, Quaternion::Euler(30, 90, 0));
    AdvanceFrames(20);
    CHECK(tilted->Position().y == doctest::Approx(0.7f));
    CHECK(tilted->Position().x > 4);
}

TEST_CASE("Shots fan out both from a muzzle and from a position sent by the other client") {
    Room room;
    EnemyBehavior& beety = *room.Put("Beety", {5.5f, 0, 4});
    ShotOptions fan;
    fan.angles = {-20, 0, 20};
    auto shot = TemplateNamed<Projectile>("SniperBullet");
    for (bool hasMuzzle : {true, false}) {
        if (hasMuzzle)
            Shoot(beety, shot, Muzzles{beety.object}, fan);
        else
            Shoot(beety, shot, {5.5f, 0, 4}, Quaternion(), fan);
        std::vector<Projectile*> shots = Scenes::FindAll<Projectile>();
        REQUIRE(shots.size() == 3);
        CHECK(Angle(shots.front()->object->Forward(), shots.back()->object->Forward()) ==
              doctest::Approx(40));
        for (Projectile* one : shots) one->object->Destroy();
    }
}

TEST_CASE("A flyer with a wall ahead either bounces off like a ball or turns back") {
    Room room;
    SceneObject* flyer = Scenes::NewObject("flyer");
    Vector3 direction = Vector3{-1, 0, 1}.Normalized();
    for (bool bounces : {true, false}) {
        flyer->SetPosition({0.6f, 0.5f, 3});
        flyer->SetRotation(Quaternion::Look(direction));
        CHECK_FALSE(BounceOff(*flyer, 0.1f));
        CHECK((bounces ? BounceOff(*flyer, 3) : TurnBackAtWall(*flyer, 3)));
        CHECK(Distance(flyer->Forward(),
                       bounces ? Vector3{-direction.x, 0, direction.z} : -direction) < 0.01f);
    }
}

TEST_CASE("A shot and its pieces keep the damage and speed that the shot was created with") {
    Room room;
    bool isWeaker = false;
    SUBCASE("equal pieces") {}
    SUBCASE("weaker pieces") {
        isWeaker = true;
    }
    auto* owner = room.Put("Beety", {5.5f, 0, 4}, false);
    owner->Stats()->CurrentDamage = 30;
    auto* shell = static_cast<ParabolBullet*>(PrefabManager::InstantiateProjectile(
        TemplateNamed<Projectile>("ParabolBullet"), {5, 1, 3}, {}, owner));
    shell->SetTarget({5, 0, 6});
    shell->SetOnTrueIfIsBoomerenemy();
    if (isWeaker) shell->SetDamageForChild(12);
    shell->BoomerSprayingBullet = TemplateNamed<Projectile>("SprayingBullet");
    for (float yaw : {0.0f, 90.0f}) {
        SceneObject* muzzle = Scenes::NewObject("muzzle", shell->object);
        muzzle->SetLocalRotation(Quaternion::Euler(0, yaw, 0));
        shell->BoomerSprayedBulletSpawnPositions.push_back(muzzle);
    }
    owner->object->Destroy();
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    std::vector<SprayingBullet*> pieces;
    room.RunUntil([&] { return !(pieces = Scenes::FindAll<SprayingBullet>()).empty(); });
    REQUIRE(pieces.size() == 2);
    AdvanceFrame();
    for (SprayingBullet* piece : pieces) {
        CHECK(piece->GetDamage() == (isWeaker ? 12 : 30));
        CHECK(piece->object->Position().y == doctest::Approx(0.5f));
        CHECK(piece->Speed == 7);  // a multiplier that is not set has no effect
    }
    CHECK(Dot(pieces[0]->object->Forward(), pieces[1]->object->Forward()) < 0.01f);
    GamesparksData::ActiveABTest.EnemyBulletSpeedMultiplier = 2;
    auto* quick = Create(TemplateNamed<SprayingBullet>("SprayingBullet"), {2, 1, 3});
    AdvanceFrame();
    CHECK(quick->Speed == 14);
}

TEST_CASE("Jumps reach the given height and land on target, even after a pause") {
    Room room;
    struct Case {
        Vector3 from, to;
        float height;
        void (ApexFlight::*resume)(Body&);  // how it continues after a pause
    };
    for (const Case& c :
         {Case{{2, 0, 3}, {8, 0, 6}, 5, nullptr}, Case{{2, 2, 3}, {8, 0, 6}, 3, nullptr},
          Case{{2, 0, 3}, {8, 0, 6}, 5, &ApexFlight::GoOn},
          Case{{2, 0, 3}, {8, 0, 6}, 5, &ApexFlight::FallToDestination},
          Case{{2, 2, 3}, {2, 0, 3}, 0, nullptr}}) {
        SceneObject* jumper = Scenes::NewObject("jumper");
        jumper->SetPosition(c.from);
        Body* body = jumper->Add<Body>();
        AdvanceFrame();
        jumper->SetPosition(c.from);
        ApexFlight flight;
        flight.Launch(*body, c.to, c.height, -20);
        float highest = 0;
        for (int frame = 0; frame < 300 && (frame < 3 || jumper->Position().y > 0); ++frame) {
            AdvanceFrame();
            highest = std::max(highest, jumper->Position().y);
            if (!c.resume || frame != 30) continue;
            flight.Hold(*body);
            Vector3 position = jumper->Position();
            AdvanceFrames(30);
            flight.Hold(*body);
            CHECK(jumper->Position() == position);
            (flight.*c.resume)(*body);
        }
        bool risesAgain = c.resume != &ApexFlight::FallToDestination;
        CHECK((highest > c.from.y + c.height * 0.95f - 0.05f) == risesAgain);
        CHECK(highest < c.from.y + c.height * 1.05f + 0.01f);
        CHECK(Distance(jumper->Position().Flat(), c.to.Flat()) < 0.3f);
        jumper->Destroy();
    }
}

TEST_CASE("A flight without any height has no velocity") {
    CHECK(ApexFlight::Velocity({2, 0, 4}, {2, 0, 4}, 0, -9) == Vector3{});
    CHECK(ApexFlight::Velocity({2, 0, 4}, {3, 0, 4}, 0, -9) == Vector3{});
}

TEST_CASE(
    "A weaving shot circles around its path, stops in pauses, and hurts with its visible part") {
    Room room;
    Vector3 hero = room.Hero().object->Position();
    auto throwIt = [&](Vector3 from) {
        auto* shot =
            Create(TemplateNamed<Oscilator>("Oscilator"), from, Quaternion::Euler(0, 180, 0));
        shot->SetDamage(30);
        AdvanceFrame();
        return Ref<Oscilator>(shot);
    };
    Ref<Oscilator> shot = throwIt({2, 0, 8});
    float left = 0, right = 0;
    for (int frame = 0; frame < 100; ++frame) {
        AdvanceFrame();
        left = std::min(left, shot->RotatingObject->Position().x - 2);
        right = std::max(right, shot->RotatingObject->Position().x - 2);
    }
    CHECK(left == doctest::Approx(-shot->Width).epsilon(0.01));
    CHECK(right == doctest::Approx(shot->Width).epsilon(0.01));
    room.Pause(true);
    AdvanceFrame();
    Vector3 position = shot->RotatingObject->Position();
    room.Run(1);
    REQUIRE(shot);
    CHECK(shot->RotatingObject->Position() == position);
    room.Pause(false);
    CHECK(room.RunUntil([&] { return !shot; }) < 4);  // at the wall
    // The second shot arrives while the hero is still immune to contact damage.
    int health = room.HeroHealth();
    for (float distance : {1.5f, 5.0f}) shot = throwIt(hero + Vector3{0, 0, distance});
    room.RunUntil([&] { return !shot; });
    room.Run(0.1f);
    CHECK(room.HeroHealth() == health - 30);
}

TEST_CASE("Every kind of straight shot hurts the hero") {
    Room room({}, "Arena_Boss");
    room.Hero().Stats()->DodgeChance = 0;
    room.Run(2);                                                   // until the hero can be hurt
    EnemyBehavior* owner = room.Put("Crystal", {1, 0, 8}, false);  // its shards need this owner
    Vector3 position = room.Hero().object->Position();
    std::string harmless;
    for (const std::string& name : Content::Names("templates")) {
        Template<StraightShot> kind = TemplateNamed<StraightShot>(name);
        bool needsItsBear = name == "BearPickaxe";
        if (!Original(kind) || needsItsBear) continue;
        int health = room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
        StraightShot* shot =
            Create(kind, position + Vector3{0, 0.8f, 1.2f}, Quaternion::Euler(0, 180, 0));
        shot->SetOwner(owner);
        auto isHurt = [&] { return room.HeroHealth() < health; };
        if (room.RunUntil(isHurt, 4) >= 4) harmless += name + " ";
        for (Projectile* left : Scenes::FindAll<Projectile>()) left->object->Destroy();
        room.Run(0.5f);
    }
    CHECK(harmless == "");
}
