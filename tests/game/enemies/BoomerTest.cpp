#include <doctest/doctest.h>

#include "engine/sound/Sound.h"
#include "game/combat/Arena.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/enemies/core/SharedShots.h"
#include "game/enemies/jungle/Bomberman.h"
#include "tests/game/Room.h"

TEST_CASE("Boomer flies about, and lobs bombs at the hero's position that burst into four") {
    Room room;
    SceneObject& hero = *room.Hero().object;
    hero.SetPosition({2, 0, -6});
    auto* boomer = room.Put<Bomberman>("Boomer", {5.5f, 0, 3});
    for (int bomb = 0; bomb < 3; ++bomb) {
        CAPTURE(bomb);
        REQUIRE(room.RunUntil([&] { return boomer->StartMoving; }) < 2);
        CHECK(Arena(0.5f).Has(boomer->NewPosition));
        REQUIRE(room.RunUntil([&] { return !boomer->StartMoving; }) < 3);
        Ref<ParabolBullet> shell;
        REQUIRE(room.RunUntil([&] { return bool(shell = Scenes::FindFirst<ParabolBullet>()); }) <
                2);
        Vector3 aim = hero.Position();
        CHECK(shell->GetDestination() == aim);
        CHECK(Angle(boomer->object->Forward(), (aim - boomer->object->Position()).Flat()) < 1);
        hero.SetPosition({8, 0, -6});
        CHECK(room.RunUntil([&] { return !shell; }) > 0.8f);
        std::vector<EnemyBullet*> pieces = Scenes::FindAll<EnemyBullet>();
        REQUIRE(pieces.size() == 4);
        for (EnemyBullet* piece : pieces) {
            CHECK(Distance(piece->object->Position().Flat(), aim) < 0.6f);
            CHECK(piece->GetDamage() == boomer->Stats()->CurrentDamage);
            piece->object->Destroy();
        }
        hero.SetPosition({2, 0, -6});
    }
    boomer->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(Sound::IsPlaying("Boomer_flying"));
}
