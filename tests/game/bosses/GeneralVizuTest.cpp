#include <doctest/doctest.h>

#include <set>

#include "engine/ObjectMap.h"
#include "engine/Text.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "game/bosses/jungle/ApeBoss.h"
#include "game/bosses/jungle/ApeBossShots.h"
#include "game/combat/Arena.h"
#include "game/combat/InstantDamage.h"
#include "game/multiplayer/PlayerViews.h"
#include "tests/ParallelRunner.h"
#include "tests/TestLog.h"
#include "tests/game/bosses/BossFight.h"
#include "tests/game/multiplayer/SharedRun.h"
#include "tests/game/multiplayer/Together.h"

TEST_CASE("General Vizu uses all four attacks, never the same one twice in a row") {
    BossFight fight("GeneralVizu");
    fight.player.standsStill = true;
    auto* vizu = static_cast<ApeBoss*>(fight.enemy.Get());
    std::vector<ApeBossAttackTypes> attacks;
    bool wasAttacking = false;
    float length = fight.Play([&] {
        if (!fight.enemy) return;
        if (std::exchange(wasAttacking, vizu->StartAttacking) || !vizu->StartAttacking) return;
        attacks.push_back(vizu->AttackType);
    });
    CHECK(length > 25);
    CHECK(length < 110);
    REQUIRE(attacks.size() > 6);
    for (size_t i = 1; i < attacks.size(); ++i) CHECK(attacks[i] != attacks[i - 1]);
    CHECK(std::set(attacks.begin(), attacks.end()).size() == 4);
}

TEST_CASE("General Vizu never leaps at a player who stays close to him") {
    Room room;
    auto* vizu = room.Put<ApeBoss>("GeneralVizu");
    room.Stage().InitializeLevelParameters();
    bool hasLeapt = false;
    for (int frame = 0; frame < 30 * 60; ++frame) {
        room.Hero().object->SetPosition(vizu->object->Position().Flat() + Vector3{0, 0, -2});
        room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
        hasLeapt |= vizu->CanJump;
        AdvanceFrame();
    }
    CHECK_FALSE(hasLeapt);
}

TEST_CASE("After his rockets, General Vizu turns to where the hero is heading") {
    Room room;
    auto* vizu = room.Put<ApeBoss>("GeneralVizu");
    room.Stage().InitializeLevelParameters();
    SceneObject& hero = *room.Hero().object;
    auto looksAhead = [&] {
        return Distance(vizu->GetLastTargetPos(), hero.Position() + hero.Forward() * 5) < 0.1f;
    };
    CHECK(room.RunUntil(looksAhead, 40) < 40);
    CHECK(vizu->AttackType == ApeBossAttackTypes::RocketAttack);
    auto facesIt = [&] { return Angle(vizu->object->Forward(), vizu->GetTargetDirection()) < 1; };
    CHECK(room.RunUntil(facesIt) < 1);
}

// A room with a General Vizu who does only what the test tells him to.
struct ScriptedVizu : Room {
    ApeBoss* vizu = Put<ApeBoss>("GeneralVizu", {5.5f, 0, 4}, false);
    explicit ScriptedVizu(Vector3 hero = {5.5f, 0, -3}) {
        Stage().InitializeLevelParameters();
        Hero().object->SetPosition(hero);
        vizu->SetTarget(Hero().object);
    }
    void Attack(ApeBossAttackTypes attack) {
        vizu->AttackType = attack;
        vizu->AttackFinished = false;
        vizu->StartAttack();
    }
    void Leap() {
        vizu->CanJump = false;
        vizu->StartAtttackIndicator();
        Attack(ApeBossAttackTypes::ShockWaveAttack);
    }
    SceneObject& Part(const char* path) const { return *vizu->object->FindChild(path); }
};

// ---- Contact damage ----

// Records the damage it takes.
class HitRecorder : public PlayerBehavior {
public:
    std::vector<std::shared_ptr<InstantDamage>> hits;
    void Move() override {}
    void Attack() override {}
    void OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior>, bool) override {
        hits.push_back(std::dynamic_pointer_cast<InstantDamage>(damage));
    }
};

TEST_CASE(
    "Touching General Vizu hurts only once, and his beam counts as a shot for the bot partner") {
    ScriptedVizu room;
    for (const char* tag : {"Player", "PlayerCoopFake"})
        for (bool isBeamOn : {false, true}) {
            CAPTURE(tag);
            CAPTURE(isBeamOn);
            SceneObject* figure = Scenes::NewObject("dummy");
            figure->tag = tag;
            figure->Add<SphereCollider>();
            auto* dummy = figure->Add<HitRecorder>();
            room.Part("LaserSpawnPosition").SetActive(isBeamOn);
            figure->SetPosition(room.vizu->object->Position() + Vector3{0, 1, -0.5f});
            room.Run(1.5f);
            REQUIRE(dummy->hits.size() >= 1);
            CHECK(dummy->hits.size() <= (isBeamOn ? 2 : 1));
            bool isShot = isBeamOn && tag == std::string("PlayerCoopFake");
            CHECK(dummy->hits[0]->Type == (isShot ? DamageType::RANGED : DamageType::COLLISION));
            figure->DestroyNow();
        }
}

TEST_CASE("Resistance to contact damage works against General Vizu, but never heals") {
    Room room;
    for (auto [resistance, damage] : {std::pair{20, 40}, {1000, 0}}) {
        room.Hero().CollisionDamageResistance = resistance;
        EnemyBehavior* vizu = room.Put("GeneralVizu", {5.5f, 0, 4}, false);
        SceneObject* figure = Scenes::NewObject("dummy");
        figure->tag = "FakePlayer";
        figure->Add<SphereCollider>();
        auto* dummy = figure->Add<HitRecorder>();
        figure->SetPosition({5.5f, 1, 4});
        AdvanceFrames(3);
        REQUIRE(dummy->hits.size() == 1);
        CHECK(dummy->hits[0]->Amount == damage);
        figure->DestroyNow();
        vizu->object->DestroyNow();
    }
}

// ---- Rockets ----

TEST_CASE(
    "General Vizu's three rockets launch one by one, stop in a pause, and vanish when he dies") {
    ScriptedVizu room;
    room.Attack(ApeBossAttackTypes::RocketAttack);
    AdvanceFrame();
    CHECK(Scenes::FindAll<ApeRocket>().size() == 1);
    room.Run(0.4f);
    CHECK(Scenes::FindAll<ApeRocket>().size() == 2);
    CHECK_FALSE(room.vizu->AttackFinished);
    room.Run(0.3f);
    auto rockets = Scenes::FindAll<ApeRocket>();
    REQUIRE(rockets.size() == 3);
    CHECK(room.vizu->AttackFinished);
    CHECK_FALSE(room.vizu->StartAttacking);
    Vector3 position = rockets[2]->object->Position();
    room.Pause(true);  // for a level-up
    room.Run(1);
    CHECK(Scenes::FindAll<ApeRocket>().size() == 3);
    CHECK(Distance(rockets[2]->object->Position(), position) == 0);
    CHECK(room.vizu->RocketNumbers == 3);
    rockets[0]->OnBlocked();
    rockets[1]->Explode();
    CHECK(room.vizu->RocketNumbers == 1);
    room.Pause(false);
    room.vizu->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    CHECK(Scenes::FindAll<ApeRocket>().empty());
}

TEST_CASE("General Vizu's rocket vanishes without exploding when its target leaves") {
    ScriptedVizu room;
    SceneObject* partner = Scenes::NewObject("Partner");
    partner->SetPosition({5.5f, 0, -8});
    room.vizu->SetTarget(partner);
    room.Attack(ApeBossAttackTypes::RocketAttack);
    AdvanceFrame();
    room.vizu->StopAttack();
    partner->Destroy();
    CHECK(room.RunUntil([] { return Scenes::FindAll<ApeRocket>().empty(); }) < 0.3f);
    CHECK_FALSE(Scenes::Find("MortarImpactParticles(Clone)"));
    CHECK(room.vizu->RocketNumbers == 1);
}

TEST_CASE("General Vizu aims each rocket of a volley slightly to the side of the previous one") {
    ScriptedVizu room;
    SceneObject* target = Scenes::NewObject("Target");
    target->SetPosition({5.5f, 0, -8});
    room.vizu->SetTarget(target);
    room.Hero().object->SetPosition({1, 0, 9});
    room.Attack(ApeBossAttackTypes::RocketAttack);
    room.RunUntil([&] { return room.vizu->AttackFinished; });
    auto rockets = Scenes::FindAll<ApeRocket>();
    REQUIRE(rockets.size() == 3);
    Ref<ApeRocket> second = rockets[1];  // from the middle tube, straight in front of the target
    float offset = 0;
    room.RunUntil([&] {
        if (second) offset = second->object->Position().x - 5.5f;
        return !second;
    });
    CHECK(offset > 0.04f);
    CHECK(offset < 0.2f);
}

// ---- The beam ----

TEST_CASE(
    "General Vizu's beam tilts down to its target, ends on the ground there, and hurts once") {
    ScriptedVizu room({5.5f, 0, 0});
    int health = room.HeroHealth();
    room.vizu->SetLaserRotationSpeed(0.8f);
    room.vizu->StartLaserCharger();
    room.Run(1);
    CHECK(room.HeroHealth() == health);
    room.vizu->StopLaserCharger();
    room.vizu->StartLaserAttack();
    room.Attack(ApeBossAttackTypes::LaserAttack);
    AdvanceFrames(3);
    const SceneObject& beam = room.Part("LaserEffect/LaserHolder/LaserScaleTransform");
    const SceneObject& volume = room.Part("LaserSpawnPosition");
    Vector3 middle = room.Hero().object->Position() + Vector3{0, 0.5f, 0};
    CHECK(Angle(beam.Up(), middle - beam.Position()) < 2);
    CHECK(Angle(volume.Forward(), beam.Up()) < 0.1f);
    Vector3 end = beam.Position() + beam.Up() * beam.LocalScale().y;
    CHECK(std::abs(end.y) < 0.05f);
    CHECK(volume.LocalScale().z == doctest::Approx(beam.LocalScale().y));
    int healthAfterHit = room.HeroHealth();
    CHECK(healthAfterHit < health);
    room.Run(0.5f);
    CHECK(room.HeroHealth() == healthAfterHit);
    room.vizu->StopLaserAttack();
    CHECK_FALSE(volume.IsActive());
}

TEST_CASE("A player can outrun General Vizu's beam by circling him") {
    ScriptedVizu room({5.5f, 0, -1});
    room.vizu->SetLaserRotationSpeed(0.8f);
    room.vizu->StartLaserCharger();
    room.Run(1);
    room.vizu->StopLaserCharger();
    int health = room.HeroHealth();
    for (int frame = 0; frame < 120; ++frame) {
        if (frame == 25) {
            room.vizu->StartLaserAttack();
            room.Attack(ApeBossAttackTypes::LaserAttack);
        }
        Vector3 fromVizu = room.Hero().object->Position() - room.vizu->object->Position();
        room.Hero().object->SetPosition(room.vizu->object->Position() +
                                        Quaternion::Euler(0, 0.6f, 0) * fromVizu);
        AdvanceFrame();
    }
    CHECK(room.HeroHealth() == health);
    CHECK(Angle(room.vizu->object->Forward(), Vector3{0, 0, -1}) > 20);  // he does follow
}

// ---- The leap ----

TEST_CASE(
    "General Vizu marks where he will land, hangs in the air in a pause, and shakes the ground") {
    ScriptedVizu room({10.9f, 0, 9});
    room.Leap();
    SceneObject* marker = Scenes::Find("VizuLandingSign(Clone)");
    REQUIRE(marker);
    CHECK(marker->Position().x == doctest::Approx(10));
    CHECK(marker->Position().z == doctest::Approx(7));
    room.Run(0.7f);
    CHECK(room.vizu->object->Position().y == 0);
    room.Run(0.8f);
    float height = room.vizu->object->Position().y;
    CHECK(height > 2.5f);
    room.vizu->StopAttack();  // as his attack task does in a pause
    room.Pause(true);
    room.Run(2);
    CHECK(room.vizu->object->Position().y == doctest::Approx(height).epsilon(0.1));
    room.Pause(false);
    room.vizu->StartAttack();
    CHECK(room.RunUntil([&] { return room.vizu->AttackFinished; }) < 1.2f);
    CHECK(Distance(room.vizu->object->Position(), {10, 0, 7}) < 0.5f);
    CHECK(room.vizu->object->Position().y == 0);
    CHECK(Physics::Gravity() == Physics::DefaultGravity);
    CHECK_FALSE(Scenes::Find("VizuLandingSign(Clone)"));
    AdvanceFrames(5);
    const SceneObject& ring = room.Part("Shockvawe");
    float size = ring.LocalScale().x;
    CHECK(size > 0.3f);
    AdvanceFrames(5);
    CHECK(ring.LocalScale().x > size + 0.5f);
    room.Run(0.5f);
    CHECK_FALSE(ring.IsActive());
}

TEST_CASE("General Vizu's leap ends even if the game is paused just as he takes off") {
    for (int framesInAir = 0; framesInAir < 5; ++framesInAir) {
        CAPTURE(framesInAir);
        ScriptedVizu room;
        room.Leap();
        room.RunUntil([&] { return room.vizu->CanJump; });
        AdvanceFrames(framesInAir);
        room.Pause(true);
        room.Run(0.1f);
        room.Pause(false);
        CHECK(room.RunUntil([&] { return room.vizu->AttackFinished; }, 2) < 2);
    }
}

TEST_CASE("General Vizu's next shockwave waits until the last one has ended") {
    ScriptedVizu room;
    room.vizu->SetTarget(room.vizu->object);  // so that he lands where he is
    room.Leap();
    AdvanceFrames(2);
    const SceneObject& ring = room.Part("Shockvawe");
    REQUIRE(room.vizu->AttackFinished);
    room.Leap();
    AdvanceFrames(10);
    CHECK(ring.IsActive());
    CHECK_FALSE(room.vizu->AttackFinished);
    CHECK(room.RunUntil([&] { return room.vizu->AttackFinished; }) < 0.5f);
}

// ---- Rocks ----

static std::vector<Vector3> Rocks() {
    std::vector<Vector3> positions;
    for (ApeMountainSC* rock : Scenes::FindAll<ApeMountainSC>())
        positions.push_back(rock->object->Position());
    return positions;
}

TEST_CASE("General Vizu's rocks advance to the wall in rows of three, then five") {
    ScriptedVizu room({5.5f, 0, -8});
    Vector3 start = room.Part("MountainSpawnPosition").Position();
    room.Attack(ApeBossAttackTypes::MountainAttack);
    AdvanceFrame();
    std::vector<Vector3> rocks = Rocks();
    REQUIRE(rocks.size() == 6);
    CHECK(Distance(rocks[0], start) == doctest::Approx(1));
    CHECK(Distance(rocks[1], start) > Distance(rocks[0], start) + 1);  // the middle one is ahead
    room.Run(0.32f);
    rocks = Rocks();
    REQUIRE(rocks.size() == 16);
    for (size_t next : {3, 6, 11}) {  // there is room to stand between rows
        float gap = Distance(rocks[next], start) - Distance(rocks[next - 1], start);
        CHECK(gap == doctest::Approx(1.2).epsilon(0.2));
    }
    const SceneObject* visibleRock = Scenes::FindFirst<ApeMountainSC>()->object->FindChild("Rock");
    CHECK(visibleRock->Position().y == doctest::Approx(0));
    float farthest = 10;
    room.RunUntil([&] {
        for (Vector3 rock : Rocks()) farthest = std::min(farthest, rock.z);
        return room.vizu->AttackFinished;
    });
    CHECK(farthest < -7);
    CHECK(farthest > -10);
    CHECK(room.RunUntil([] { return Rocks().empty(); }) < 3);
    room.Attack(ApeBossAttackTypes::MountainAttack);
    AdvanceFrame();
    CHECK(Distance(Rocks()[0], start) == doctest::Approx(1));  // starts close to him again
}

TEST_CASE("General Vizu marks the paths of his rocks up to the wall, and no farther") {
    ScriptedVizu room({9, 0, -8});
    room.vizu->object->SetRotation(Quaternion::Euler(0, 120, 0));
    room.vizu->StartMountainIndicator();
    AdvanceFrame();
    Area arena = Arena();
    for (const SceneObject* way : room.Part("MountainAttackIndicator").Children()) {
        CAPTURE(way->name);
        Vector3 end = way->ToWorld(Vector3::Forward());
        CHECK(Distance(arena.Clamp(end), end) < 0.1f);
        CHECK_FALSE(Arena(0.1f).Has(end));
    }
}

TEST_CASE("General Vizu's rocks keep advancing after the outer ones have reached a wall") {
    ScriptedVizu room;
    room.vizu->object->SetPosition({3, 0, 4});
    room.Hero().object->SetPosition({3, 0, -8});
    room.vizu->SetTarget(room.Hero().object);
    room.Attack(ApeBossAttackTypes::MountainAttack);
    float farthest = 10;
    room.RunUntil([&] {
        for (Vector3 rock : Rocks()) farthest = std::min(farthest, rock.z);
        return room.vizu->AttackFinished;
    });
    CHECK(farthest < -7);
}

// ---- Co-op ----

TEST_CASE(
    "Remote calls from the master client make General Vizu's copy perform each attack itself") {
    ScriptedVizu room({5.5f, 0, -8});
    ApeBoss& copy = *room.vizu;
    copy.RPCForRocketAttack(GetViewId(room.Hero().object));
    room.Run(1);
    CHECK(Scenes::FindAll<ApeRocket>().size() == 3);
    copy.SyncAttackIndicator(false, {5, 0, 2});
    CHECK(Scenes::Find("VizuLandingSign(Clone)"));
    copy.SyncShockWaweAttackDOWN({5, 0, 2});
    AdvanceFrames(2);
    CHECK_FALSE(Scenes::Find("VizuLandingSign(Clone)"));
    CHECK(room.Part("Shockvawe").IsActive());
    copy.SyncAttackIndicator(true, {3, 0, 4});
    CHECK(room.Part("MountainAttackIndicator").IsActive());
    copy.SyncMountainAttackRPC({5.5f, 0, 3}, {5.5f, 0, -8});
    CHECK_FALSE(room.Part("MountainAttackIndicator").IsActive());
    AdvanceFrame();
    CHECK(Rocks().size() == 3);
    room.Run(0.32f);
    CHECK(Rocks().size() == 6);
    copy.SyncStartLaserAttackRPC({5.5f, 0.9f, 3}, {0, 0, -1});
    AdvanceFrame();
    CHECK(room.Part("LaserSpawnPosition").IsActive());
    copy.SyncStopLaserAttackRPC();
    CHECK_FALSE(room.Part("LaserSpawnPosition").IsActive());
}

TEST_CASE("The partner's client is told when General Vizu stops charging his beam, as in a pause") {
    SharedRun run;
    run.FinishLoading();
    TestLog log;  // he reports that there is no arena
    auto* vizu = Create(TemplateNamed<ApeBoss>("GeneralVizu"), Vector3{5, 0, 5});
    vizu->object->Get<BehaviourTree>()->SetEnabled(false);
    vizu->object->Get<NetworkView>()->SetViewID(100007);
    vizu->StartLaserCharger();
    vizu->StopLaserCharger();
    run.Run();
    std::vector<std::string> messages = run.TakePartnerMessages();
    CHECK(messages.size() == 2);
    CHECK(messages.back() == "event 200 from 1: [100007 \"SyncStopLaserCharger\" [] ]");
}

TEST_CASE("General Vizu fights on after the host has left, whatever he was doing at that moment") {
    ParallelRunner runs;
    for (int after = 3; after < 15; after += 2)
        runs.Add([=]() -> std::string {
            Together::Plan plan{{"Arena_Boss"}, {"GeneralVizu"}, float(after) + 16};
            plan.killed = 0;
            plan.killedAfter = float(after);
            plan.turn = [beams = 0, attacks = 0,
                         wasAttacking = false](Together::Turn& turn) mutable {
                auto* vizu = Scenes::FindFirst<ApeBoss>();
                if (turn.player == 0 || !vizu) return;
                bool isBeam = vizu->object->FindChild("LaserSpawnPosition")->IsActive();
                beams = isBeam ? beams + 1 : 0;
                attacks += !std::exchange(wasAttacking, vizu->StartAttacking) && wasAttacking;
                if (attacks == 2) turn.report = "fights";
                if (beams > 180) turn.report = "endless";
            };
            std::string way = Together(plan).HistoryOf(1);
            return way == "Arena_Boss fights " ? "" : Text(after, " s: ", way, '\n');
        });
    CHECK(runs.Run() == "");
}
