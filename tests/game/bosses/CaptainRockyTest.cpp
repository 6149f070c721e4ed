#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "engine/navigation/Agent.h"
#include "engine/sound/Sound.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/bosses/jungle/TankBoss.h"
#include "game/combat/DamageControl.h"
#include "game/enemies/core/SharedShots.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/stage/ResourcesManager.h"
#include "tests/game/bosses/BossFight.h"

static float SpeedOf(const TankBoss& rocky) {
    return rocky.object->Get<Agent>()->velocity.Length();
}

TEST_CASE(
    "Captain Rocky fires volleys of five, launches rockets only through an open door, and rams") {
    BossFight fight("CaptainRocky");
    auto* rocky = static_cast<TankBoss*>(fight.enemy.Get());
    ObjectMap<HomingRocket, bool> rockets;
    ObjectMap<EnemyBullet, bool> bullets;
    bool isAlwaysFive = true, isDoorOpen = true;
    float fastest = 0;
    float length = fight.Play([&] {
        size_t before = bullets.Size(), rocketsBefore = rockets.Size();
        for (EnemyBullet* shot : Scenes::FindAll<EnemyBullet>()) bullets[shot] = true;
        for (HomingRocket* rocket : Scenes::FindAll<HomingRocket>()) rockets[rocket] = true;
        isAlwaysFive &= (bullets.Size() - before) % 5 == 0;
        if (!fight.enemy) return;
        isDoorOpen &= rockets.Size() == rocketsBefore || rocky->CanFireRocket;
        fastest = std::max(fastest, SpeedOf(*rocky));
    });
    CHECK(length > 15);
    CHECK(length < 60);
    CHECK(bullets.Size() >= 15);
    CHECK(isAlwaysFive);
    CHECK(rockets.Size() >= 2);
    CHECK(isDoorOpen);
    CHECK(fastest > 8);
}

TEST_CASE("Captain Rocky can be removed in the middle of a ram") {
    BossFight fight("CaptainRocky");
    bool hasRammed = false;
    fight.Play([&] {
        if (!fight.enemy || SpeedOf(static_cast<TankBoss&>(*fight.enemy)) < 8) return;
        hasRammed = true;
        fight.enemy->object->Destroy();
    });
    CHECK(hasRammed);
}

TEST_CASE("Captain Rocky marks the full path of his ram, even for a player who strafes") {
    Room room;
    auto* rocky = room.Put<TankBoss>("CaptainRocky");
    room.Stage().InitializeLevelParameters();
    room.Hero().Stats()->CurrentDamage = 0;
    SceneObject &hero = *room.Hero().object, &path = *rocky->object->FindChild("ShownWay/Way");
    for (int ram = 0; ram < 3; ++ram) {
        Vector3 from, end;
        int frame = 0;
        auto strafe = [&] {  // 4 units a second
            float x = 2 + 2 * std::abs(std::remainder(float(++frame) / 60, 3.5f));
            hero.SetPosition({x, 0, -6});
            room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
        };
        auto hasRammed = [&] {
            strafe();
            if (path.IsActive() && SpeedOf(*rocky) == 0) {
                from = path.Position();
                end = path.ToWorld(Vector3::Forward());
            }
            return SpeedOf(*rocky) > 8;
        };
        REQUIRE(room.RunUntil(hasRammed, 40) < 40);
        CHECK(Angle(rocky->object->Get<Agent>()->velocity, end - from) < 5);
        room.RunUntil([&] { return strafe(), SpeedOf(*rocky) < 1; });
        CHECK(Distance(rocky->object->Position(), end) < 1.1f);
    }
}

TEST_CASE("Captain Rocky's ram stops during a pause, and has to build up speed again") {
    Room room;
    auto* rocky = room.Put<TankBoss>("CaptainRocky");
    room.Stage().InitializeLevelParameters();
    room.Hero().object->SetPosition({5.5f, 0, -8});
    auto isFast = [&] { return SpeedOf(*rocky) > 8; };
    REQUIRE(room.RunUntil(isFast) < 20);
    room.Pause(true, true);
    room.Run(1);
    room.Pause(false);
    AdvanceFrame();
    CHECK(SpeedOf(*rocky) < 2);
    CHECK(room.RunUntil(isFast) < 0.5f);
    rocky->Stats()->State = CharacterState::Stun;
    room.Run(0.5f);
    CHECK(SpeedOf(*rocky) == 0);
}

TEST_CASE("Captain Rocky still moves after the player whose game controlled him has left") {
    Room room;
    auto* rocky = room.Put<TankBoss>("CaptainRocky");
    room.Stage().InitializeLevelParameters();
    rocky->BehaviourTree->EndAll();
    room.Hero().object->SetPosition({5.5f, 0, -8});
    CHECK(room.RunUntil([&] { return SpeedOf(*rocky) > 8; }) < 20);
}

TEST_CASE("Captain Rocky returns to the gate after a ram, and fires from there") {
    BossFight fight("CaptainRocky");
    fight.player.standsStill = true;
    auto* rocky = static_cast<TankBoss*>(fight.enemy.Get());
    int volleys = 100, volleysAtTheGate = 0;  // since the last ram
    bool wasFiring = false;
    fight.Play([&] {
        if (!fight.enemy) return;
        if (SpeedOf(*rocky) > 8) volleys = 0;
        if (std::exchange(wasFiring, rocky->AttackFinished) || !rocky->AttackFinished) return;
        if (++volleys > 3) return;
        ++volleysAtTheGate;
        CHECK(rocky->object->Position().z == doctest::Approx(6).epsilon(0.1));
    });
    CHECK(volleysAtTheGate >= 3);
}

TEST_CASE("Captain Rocky's rockets home in on the player who is closest at launch") {
    Room room;
    auto* partner = Create(TemplateNamed<FakePlayer>("HeroPuppet"), Vector3{5.5f, 0, 0});
    ResourcesManager::Instance->AllPlayers.push_back(partner->PlayerObservable);
    room.Hero().object->SetPosition({5.5f, 0, -8});
    auto* rocky = room.Put<TankBoss>("CaptainRocky", {5.5f, 0, 7});
    room.Stage().InitializeLevelParameters();
    REQUIRE(room.RunUntil([&] { return rocky->CanFireRocket; }) < 8);
    CHECK(rocky->Target == partner->object);
    partner->object->SetPosition({9, 0, -8});
    room.Hero().object->SetPosition({5.5f, 0, 0});
    auto count = [] { return Scenes::FindAll<HomingRocket>().size(); };
    REQUIRE(room.RunUntil([&] { return count() == 3; }) < 1);
    rocky->BehaviourTree->SetEnabled(false);
    for (EnemyBullet* bullet : Scenes::FindAll<EnemyBullet>()) bullet->object->Destroy();
    int health = room.HeroHealth();
    REQUIRE(room.RunUntil([&] { return count() == 0; }) < 8);
    CHECK(room.HeroHealth() <= health - rocky->Stats()->CurrentDamage);
}

TEST_CASE("Captain Rocky's wreck faces the way his turret did") {
    Room room;
    auto* rocky = room.Put<TankBoss>("CaptainRocky", {5.5f, 0, 4}, false);
    rocky->TopPart->SetLocalRotation(Quaternion::Euler(0, 70, 0));
    rocky->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    auto* wreck = Scenes::FindFirst<DestroyedBosses>();
    REQUIRE(wreck);
    Vector3 facing = wreck->object->FindChild("Body/TopPart")->Forward();
    CHECK(Angle(facing,
                wreck->object->Rotation() * Quaternion::Euler(0, 70, 0) * Vector3::Forward()) < 2);
}

TEST_CASE("A homing rocket finds a player who walks away, and explodes on them or at their feet") {
    Room room;
    room.Put("Pepper", {1, 0, 9}, false);
    room.Stage().InitializeLevelParameters();
    HomingRocket* made = Create(TemplateNamed<HomingRocket>("CaptainRockyRocket"), {5.5f, 1, 4},
                                Quaternion::Look(Vector3::Up()));
    Ref<HomingRocket> rocket = made;
    rocket->SetDamage(50);
    rocket->SetTarget(room.Hero().object);
    int health = room.HeroHealth();
    room.Run(0.4f);
    CHECK(rocket->object->Position().x == doctest::Approx(5.5f));
    CHECK(rocket->object->Position().y > 2);
    room.Pause(true, true);
    Vector3 position = rocket->object->Position();
    room.Run(1);
    CHECK(rocket->object->Position() == position);
    room.Pause(false);
    room.Hero().object->SetPosition({2, 0, 2});
    CHECK(room.RunUntil([&] { return !rocket; }, 8) < 8);
    CHECK(room.HeroHealth() == health - 50);
}

TEST_CASE("Captain Rocky launches no rockets until his door has opened") {
    Room room;
    auto* rocky = room.Put<TankBoss>("CaptainRocky", {5.5f, 0, 4}, false);
    rocky->CanFireRocket = true;  // left over from the previous rockets
    rocky->MoveDoor(true);
    float opened = room.RunUntil([&] { return rocky->CanFireRocket; });
    CHECK(opened > 0.5f);
    CHECK(opened < 1);
}

TEST_CASE(
    "A homing rocket explodes when the fight ends, but just vanishes when its target leaves") {
    enum class End { HeroDies, NobodyIsLeft, TargetLeaves };
    for (End end : {End::HeroDies, End::NobodyIsLeft, End::TargetLeaves}) {
        CAPTURE(int(end));
        Room room;
        EnemyBehavior* pepper = room.Put("Pepper", {1, 0, 9}, false);
        room.Stage().InitializeLevelParameters();
        SceneObject* target = Scenes::NewObject("Target");
        target->SetPosition({5.5f, 0, -8});
        HomingRocket* made = Create(TemplateNamed<HomingRocket>("CaptainRockyRocket"), {5.5f, 1, 4},
                                    Quaternion::Look(Vector3::Up()));
        Ref<HomingRocket> rocket = made;
        rocket->SetTarget(target);
        room.Run(0.6f);
        REQUIRE(rocket);
        CHECK(Sound::IsPlaying("Captain_Rocky_RocketFlying"));
        if (end == End::HeroDies) room.Hero().Stats()->CurrentHP = 0;
        if (end == End::NobodyIsLeft) pepper->Stats()->CurrentHP = 0;
        if (end == End::TargetLeaves) target->Destroy();
        CHECK(room.RunUntil([&] { return !rocket; }) < 0.1f);
        CHECK(bool(Scenes::Find("MortarImpactParticles(Clone)")) == (end != End::TargetLeaves));
        CHECK_FALSE(Sound::IsPlaying("Captain_Rocky_RocketFlying"));
    }
}
