#include <doctest/doctest.h>

#include "engine/animation/Animator.h"
#include "game/bosses/city/Chapter_04BossOne.h"
#include "game/enemies/core/DangerSign.h"
#include "game/enemies/core/SharedShots.h"
#include "game/enemies/desert/WormFireGround.h"
#include "tests/game/bosses/BossFight.h"

using enum Ch_04BossOneAttackTypes;

static Chapter_04BossOne* PutFrog(Room& room, Ch_04BossOneAttackTypes attack) {
    auto* frog = room.Put<Chapter_04BossOne>("FrogBoss", {5.5f, 0, 5}, false);
    frog->StopAttack();  // its behaviour tree has already started one
    room.Hero().Stats()->CurrentDamage = 0;
    frog->SetTarget(room.Hero().object);
    frog->AttackType = attack;
    return frog;
}

static std::vector<Vector3> Puddles() {
    std::vector<Vector3> positions;
    for (auto* puddle : Scenes::FindAll<WormFireGround>())
        positions.push_back(puddle->object->Position());
    return positions;
}

TEST_CASE(
    "Croaker lands on each of its markers, far apart from each other, and leaves poison there") {
    Room room({}, "Arena_Boss");
    auto* frog = PutFrog(room, JumpAttack);
    std::vector<Vector3> positions{frog->object->Position()};
    frog->StartAttack();
    CHECK(room.RunUntil([&] {
        if (auto* sign = Scenes::FindFirst<DangerSign>())
            if (Vector3 position = sign->object->Position().Flat(); position != positions.back())
                positions.push_back(position);
        return !frog->StartAttacking;
    }) < 6);
    REQUIRE(positions.size() == 4);
    std::vector<Vector3> puddles = Puddles();
    REQUIRE(puddles.size() == 3);
    for (size_t i = 1; i < positions.size(); ++i) {
        CHECK(Distance(puddles[i - 1], positions[i]) < 0.2f);
        for (size_t j = 0; j < i; ++j) CHECK(Distance(positions[i], positions[j]) > 3);
    }
    frog->object->SetPosition({5.5f, 0, 5});
    int health = room.HeroHealth();
    room.Hero().object->SetPosition(puddles[2]);
    room.Run(1.5f);
    CHECK(room.HeroHealth() < health);
    frog->StartMove();
    CHECK(room.RunUntil([&] { return !frog->StartMoving; }) > 1);
    CHECK(Puddles().size() == 3);
    frog->object->Destroy();
    CHECK(room.RunUntil([] { return Puddles().empty(); }, 10) < 10);
}

TEST_CASE("Croaker's bubbles burst as they land, or one after another on the ground") {
    struct Volley {
        Ch_04BossOneAttackTypes type;
        const char* before;  // pose that the previous volley left on the partner's client
    };
    for (const Volley& volley :
         {Volley{VerticalBombAttack, "Shoot"}, Volley{HorizontalBombAttack, "ShootRafal"}}) {
        CAPTURE(int(volley.type));
        Room room({}, "Arena_Boss");
        auto* frog = PutFrog(room, volley.type);
        frog->object->Get<Animator>()->SetBool(volley.before, true);
        SceneObject* goal = Scenes::NewObject("Goal");
        goal->SetPosition({3, 0, -5});
        frog->SetTarget(goal);
        frog->StartAttack();
        std::vector<int> bursts;  // frame numbers
        int frame = 0, maxLanded = 0;
        room.RunUntil([&] {
            room.Hero().object->SetPosition({9.5f, 0, 0});
            auto pieces = Scenes::FindAll<EnemyBullet>();
            if (!pieces.empty()) {
                CHECK(pieces.size() == 6);
                for (EnemyBullet* piece : pieces)
                    CHECK(std::abs(piece->object->Forward().y) < 0.01f);
                bursts.push_back(frame);
            }
            for (EnemyBullet* piece : pieces) piece->object->Destroy();
            int landed = 0;
            for (auto* bubble : Scenes::FindAll<Ch_04BossOneParabolBullet>()) {
                if (bubble->object->Position().y > 0) continue;
                ++landed;
                CHECK(std::ranges::any_of(Scenes::FindAll<DangerSign>(), [&](DangerSign* sign) {
                    return Distance(sign->object->Position().Flat(), bubble->object->Position()) <
                           0.1f;
                }));
            }
            maxLanded = std::max(maxLanded, landed);
            ++frame;
            return bursts.size() == 4;
        });
        REQUIRE(bursts.size() == 4);
        CHECK_FALSE(frog->StartAttacking);
        CHECK(maxLanded == (volley.type == HorizontalBombAttack ? 4 : 0));
        for (size_t i = 1; i < bursts.size(); ++i) CHECK(bursts[i] - bursts[i - 1] > 10);

        goal->Destroy();  // the next volley has a new target, and starts like the first one
        frog->StartAttack();
        auto bubble = [] { return Scenes::FindFirst<Ch_04BossOneParabolBullet>(); };
        CHECK(room.RunUntil([&] { return bubble() != nullptr; }, 2) > 0.3f);
        REQUIRE(bubble());
        CHECK(Distance(bubble()->GetDestination(), room.Hero().object->Position()) < 2);
    }
}

TEST_CASE("Croaker makes no new puddles while old ones remain, and hops about instead") {
    BossFight fight("FrogBoss");
    auto* frog = static_cast<Chapter_04BossOne*>(fight.enemy.Get());
    int splashes = 0, hops = 0;
    bool wasAttacking = false, wasMoving = false;
    fight.Play([&] {
        if (!fight.enemy || fight.enemy->IsDead) return;
        bool begins = !std::exchange(wasAttacking, frog->StartAttacking) && frog->StartAttacking;
        if (begins && frog->AttackType == JumpAttack) {
            CHECK(Puddles().empty());
            ++splashes;
        }
        hops += !std::exchange(wasMoving, frog->StartMoving) && frog->StartMoving;
    });
    CHECK(splashes > 1);
    CHECK(hops > 1);
}

TEST_CASE("A bubble that hits a player in the air does not burst into pieces") {
    Room room;
    room.Hero().object->SetPosition({8, 0, 0});
    auto* frog = PutFrog(room, VerticalBombAttack);
    int health = room.HeroHealth();
    frog->SyncVerticalBombAttack({8, 2, 5}, {8, 0, -0.3f});
    REQUIRE(room.RunUntil([] { return !Scenes::FindFirst<LobbedShot>(); }, 4) < 4);
    CHECK(room.HeroHealth() < health);
    CHECK_FALSE(Scenes::FindFirst<EnemyBullet>());
}

TEST_CASE("Croaker falls to the ground when it dies in the air, and leaves no poison there") {
    for (float moment : {0.3f, 1.0f}) {
        CAPTURE(moment);
        Room room({}, "Arena_Boss");
        auto* frog = PutFrog(room, JumpAttack);
        Ref<SceneObject> body = frog->object;
        frog->StartAttack();
        room.Run(moment);
        CHECK((body->Position().y > 0.5f) == (moment > 0.5f));
        frog->Die();
        AdvanceFrames(2);
        CHECK_FALSE(Scenes::FindFirst<DangerSign>());
        room.Run(1.3f);
        REQUIRE(body);
        CHECK(body->Position().y == 0);
        CHECK(Puddles().empty());
        CHECK(room.RunUntil([&] { return !body; }) < 1);
    }
}
