#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "engine/ways/Agent.h"
#include "game/bosses/core/HomingRocket.h"
#include "game/bosses/jungle/TankBoss.h"
#include "game/enemies/core/SharedShots.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE("Captain Rocky fires five at once, lets rockets out of the open door, and rams") {
    BossFight fight("CaptainRocky");
    auto* rocky = static_cast<TankBoss*>(fight.enemy.Get());
    ObjectMap<HomingRocket, bool> rockets;
    ObjectMap<EnemyBullet, bool> bullets;
    bool isAlwaysFive = true, isDoorOpen = true;
    float fastest = 0, besideLine = 0;  // the one he lays on the ground before he rams
    Vector3 line;
    float length = fight.Play([&] {
        size_t before = bullets.Size(), rocketsBefore = rockets.Size();
        for (EnemyBullet* shot : Scenes::FindAll<EnemyBullet>()) bullets[shot] = true;
        for (HomingRocket* rocket : Scenes::FindAll<HomingRocket>()) rockets[rocket] = true;
        isAlwaysFive &= (bullets.Size() - before) % 5 == 0;
        if (!fight.enemy) return;
        isDoorOpen &= rockets.Size() == rocketsBefore || rocky->CanFireRocket;
        Vector3 speed = rocky->object->Get<Agent>()->velocity;
        fastest = std::max(fastest, speed.Length());
        if (rocky->object->FindChild("Way")->IsActive()) line = rocky->object->Forward();
        if (speed.Length() > 8) besideLine = std::max(besideLine, Angle(speed, line));
    });
    CHECK(length > 15);
    CHECK(length < 60);
    CHECK(bullets.Size() >= 15);
    CHECK(isAlwaysFive);
    CHECK(rockets.Size() >= 2);
    CHECK(isDoorOpen);
    CHECK(fastest > 8);
    CHECK(besideLine < 5);
}

TEST_CASE("Captain Rocky can go in the middle of a ram") {
    BossFight fight("CaptainRocky");
    bool hasRammed = false;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->object->Get<Agent>()->velocity.Length() < 8) return;
        hasRammed = true;
        fight.enemy->object->Destroy();
    });
    CHECK(hasRammed);
}

TEST_CASE("A rocket finds whoever walks away, and bursts on him or at his feet") {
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
    Vector3 place = rocket->object->Position();
    room.Run(1);
    CHECK(rocket->object->Position() == place);
    room.Pause(false);
    room.Hero().object->SetPosition({2, 0, 2});
    CHECK(room.RunUntil([&] { return !rocket; }, 8) < 8);
    CHECK(room.HeroHealth() == health - 50);
}

TEST_CASE("A rocket goes with its target, and only through a door that is open") {
    Room room;
    auto* rocky = room.Put<TankBoss>("CaptainRocky", {5.5f, 0, 4}, false);
    room.Stage().InitializeLevelParameters();
    rocky->CanFireRocket = true;  // from the last time
    rocky->MoveDoor(true);
    float opened = room.RunUntil([&] { return rocky->CanFireRocket; });
    CHECK(opened > 0.5f);
    CHECK(opened < 1);
    SceneObject* target = Scenes::NewObject("Target");
    rocky->Target = target;
    rocky->LaunchRocket();
    target->Destroy();
    room.Run(0.7f);
    CHECK(Scenes::FindAll<HomingRocket>().empty());
}
