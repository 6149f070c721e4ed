#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "game/onboarding/HealthBarMentor.h"
#include "game/onboarding/Mentor.h"
#include "game/onboarding/MentorBullet.h"
#include "game/onboarding/MentorSwicher.h"
#include "tests/game/Room.h"

TEST_CASE(
    "Only one mentor exists, with one health bar, and his running animation doesn't move him") {
    Room room({}, "TutorialLevel_01");
    room.Run(0.5f);
    REQUIRE(Mentor::Instance);
    Mentor* second = Create(TemplateNamed<Mentor>("Mentor"));
    room.Run(0.5f);
    CHECK(Scenes::FindAll<Mentor>() == std::vector<Mentor*>{Mentor::Instance.Get()});
    CHECK(Mentor::Instance != second);
    CHECK(Scenes::FindAll<HealthBarMentor>().size() == 1);

    Vector3 place = Mentor::Instance->object->Position();
    Mentor::Instance->Animator->SetBool("Run", true);
    room.Run(1);
    CHECK(Mentor::Instance->object->Position() == place);
}

TEST_CASE("The mentor can look like either hero, and grips his weapon accordingly") {
    Room room({}, "TutorialLevel_01");
    SceneObject& mentor = *Mentor::Instance->object;
    auto* look = mentor.Get<MentorSwicher>();
    SceneObject& hand = *mentor.FindChild("ArmLeft/Hand");
    auto holds = [&](const char* head, const char* grip) {
        room.Run(0.1f);
        int heads = 0;
        for (SceneObject* each : mentor.FindChild("Head")->Children()) heads += each->IsActive();
        Vector3 place = mentor.FindChild(std::string("Weapon/Staff/") + grip)->Position();
        return heads == 1 && mentor.FindChild(std::string("Head/") + head)->IsActive() &&
               Distance(hand.Position(), place) < 0.1f;
    };
    CHECK(holds("Derov", "DerovGrip"));
    look->TurnOnDiz();
    CHECK(holds("Zid", "ZidGrip"));
    look->TurnOnDerov();
    CHECK(holds("Derov", "DerovGrip"));
}

TEST_CASE("The mentor's bullet flies where he faces, and only enemies and walls stop it") {
    Room room({}, "TutorialLevel_01");
    auto* enemy = room.Put("Beety", {8, 0, 5}, false);
    SceneObject& mentor = *Mentor::Instance->object;
    auto shoot = [&](Vector3 from, Vector3 to) {
        mentor.SetPosition(from);
        mentor.SetRotation(Quaternion::Look(to - from));
        SceneObject& muzzle = *Mentor::Instance->BulletSpawnerPos;
        Ref<MentorBullet> bullet = Create(TemplateNamed<MentorBullet>("MentorBullet"),
                                          muzzle.Position(), muzzle.Rotation());
        bullet->SetDamage(30);
        room.Pause(true);  // the bullet waits during a pause
        room.Run(1);
        room.Pause(false);
        return room.RunUntil([&] { return !bullet; }, 3);
    };
    int health = enemy->Stats()->CurrentHP;
    SUBCASE("through the hero to an enemy") {
        room.Hero().object->SetPosition({8, 0, 3});
        int heroHealth = room.HeroHealth();
        CHECK(shoot({8, 0, 0}, {8, 0, 5}) < 1);
        AdvanceFrame();
        CHECK(enemy->Stats()->CurrentHP == health - 30);
        CHECK(room.HeroHealth() == heroHealth);
    }
    SUBCASE("to a stone") {
        CHECK(shoot({3, 0, -3}, {3, 0, 5}) < 1);
        CHECK(enemy->Stats()->CurrentHP == health);
    }
    SUBCASE("to the arena's border") {
        CHECK(shoot({8, 0, -5}, {20, 0, -5}) < 1);
    }
}
