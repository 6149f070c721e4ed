#include <doctest/doctest.h>

#include <algorithm>
#include <set>

#include "game/bosses/city/Chapter_04BossTwo.h"
#include "game/bosses/city/Chapter_04BossTwoShots.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/SharedShots.h"
#include "tests/game/bosses/BossFight.h"
#include "tests/game/multiplayer/Together.h"

using enum Ch_04BossTwoAttackTypes;

static std::vector<EnemyBullet*> Pieces() {
    return Scenes::FindAll<EnemyBullet>();
}

TEST_CASE("Churner pours, spits and throws; only the pouring may repeat") {
    BossFight fight("CityBossTwo");
    auto* churner = static_cast<Chapter_04BossTwo*>(fight.enemy.Get());
    std::vector<Ch_04BossTwoAttackTypes> attacks;
    std::set<Ch_04BossTwoAttackTypes> kinds;
    bool wasAttacking = false;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        if (!std::exchange(wasAttacking, churner->StartAttacking) && churner->StartAttacking)
            attacks.push_back(churner->AttackType);
    });
    REQUIRE(attacks.size() > 6);
    for (size_t i = 0; i < attacks.size(); ++i) {
        kinds.insert(attacks[i]);
        if (i > 0 && attacks[i] != SprayedAttack) CHECK(attacks[i] != attacks[i - 1]);
    }
    CHECK(kinds.size() == 3);
}

TEST_CASE(
    "The middle ball of Churner's fan is slower, and the stronger Churner's pieces are faster") {
    float middle = 0, side = 0, piece = 0;
    for (const char* name : {"CityBossTwo", "StrongerCityBossTwo"}) {
        CAPTURE(name);
        Room room({}, "Arena_Boss");
        room.Hero().object->SetPosition({0.6f, 0, 9});
        auto* churner = room.Put<Chapter_04BossTwo>(name, {5.5f, 0, 4}, false);
        churner->SyncSprayedAttack();
        auto balls = Scenes::FindAll<Ch_04BossTwoSprayedBullet>();
        REQUIRE(balls.size() == 5);
        std::ranges::sort(balls, {}, [](auto* ball) { return ball->object->Position().x; });
        for (size_t i : {0, 1, 3, 4}) CHECK(balls[i]->Speed > balls[2]->Speed * 1.1f);
        CHECK(balls[2]->Speed > std::exchange(middle, balls[2]->Speed));
        if (side > 0) CHECK(balls[0]->Speed == side);
        side = balls[0]->Speed;
        churner->object->Destroy();  // the balls no longer need it
        REQUIRE(room.RunUntil([] { return !Pieces().empty(); }, 2) < 2);
        CHECK(Pieces().size() == 15);
        CHECK(Pieces()[0]->Speed > std::exchange(piece, Pieces()[0]->Speed));
    }
}

TEST_CASE("Churner's wall shot bursts at the wall, towards the current position of its target") {
    for (bool hasTarget : {true, false}) {
        CAPTURE(hasTarget);
        Room room({}, "Arena_Boss");
        SceneObject& hero = *room.Hero().object;
        auto* churner = room.Put<Chapter_04BossTwo>("CityBossTwo", {5.5f, 0, 4}, false);
        if (hasTarget) churner->SetTarget(&hero);
        churner->SyncWallAttack(0);
        hero.SetPosition({1.5f, 0, 2});
        REQUIRE(room.RunUntil([] { return !Pieces().empty(); }, 4) < 4);
        REQUIRE(Pieces().size() == 5);
        SceneObject& middle = *Pieces()[2]->object;
        CHECK(middle.Position().z < -8.5f);
        Vector3 direction =
            hasTarget ? (hero.Position() - middle.Position()).Flat() : Vector3{0, 0, -1};
        CHECK(Angle(middle.Forward(), direction) < 3);
    }
}

TEST_CASE(
    "Churner's thrown balls land apart, one close to the hero, and roll along their markers") {
    Room room({}, "Arena_Boss");
    room.Hero().object->SetPosition({0.6f, 0, -9.4f});
    auto* churner = room.Put<Chapter_04BossTwo>("CityBossTwo", {5.5f, 0, 4}, false);
    churner->StartAttack();
    churner->ThrowAttack_AnimEvent();
    churner->ThrowAttack_AnimEvent();  // does nothing, as the attack is over
    AdvanceFrame();
    auto balls = Scenes::FindAll<Ch_04BossTwoDropedBullet>();
    REQUIRE(balls.size() == 4);
    CHECK(Distance(balls[0]->GetDestination(), {1, 0, -7}) < 0.01f);  // as close as a ball can land
    std::vector<Vector3> positions{churner->object->Position()};
    for (auto* ball : balls) {
        for (Vector3 position : positions) CHECK(Distance(ball->GetDestination(), position) > 2.5f);
        positions.push_back(ball->GetDestination());
    }
    std::vector<DangerSign*> tracks = Scenes::FindAll<DangerSign>();
    std::erase_if(tracks, [](DangerSign* sign) { return sign->Shape != DangerShape::Strip; });
    CHECK(tracks.size() == 4);
    std::vector<Vector3> directions;
    for (DangerSign* track : tracks) directions.push_back(track->object->Forward());
    room.Run(2.1f);
    std::vector<Ref<SceneObject>> landed;
    for (size_t i = 0; i < 4; ++i) {
        landed.push_back(balls[i]->object);
        CHECK(Distance(landed[i]->Position(), positions[i + 1]) < 0.3f);
        positions[i + 1] = landed[i]->Position();
    }
    room.Run(0.2f);
    for (size_t i = 0; i < 4; ++i)
        if (landed[i]) CHECK(Angle(landed[i]->Position() - positions[i + 1], directions[i]) < 1);
    CHECK(room.RunUntil([] { return !Scenes::FindFirst<Ch_04BossTwoDropedBullet>(); }, 5) < 5);
}

TEST_CASE("Churner's wall shot flies back at the same player on both clients") {
    Together::Plan plan{{"Arena_Boss"}, {"CityBossTwo"}, 40};
    plan.turn = [](Together::Turn& turn) {
        if (!Player::Instance) return;
        bool isFlying = Scenes::FindFirst<Ch_04BossTwoWallBullet>() != nullptr;
        float side = turn.player == 0 ? -1 : 1;
        Player::Instance->object->SetPosition(isFlying ? Vector3{5.5f + 4.5f * side, 0, 2}
                                                       : Vector3{5.5f + side, 0, -5});
        std::vector<EnemyBullet*> pieces = Pieces();
        std::erase_if(pieces, [](auto* piece) {
            return piece->object->name != "Ch_04BossTwoWallLittleBullet(Clone)";
        });
        if (pieces.size() != 5) return;
        Vector3 direction = pieces[2]->object->Forward();
        turn.report = direction.z < 0 ? "on" : direction.x < 0 ? "left" : "right";
    };
    Together fight(plan);
    CHECK(fight.HistoryOf(0).size() > 12);
    CHECK(fight.HistoryOf(0) == fight.HistoryOf(1));
}
