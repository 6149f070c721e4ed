#include <doctest/doctest.h>

#include "engine/ObjectMap.h"
#include "engine/animation/Animator.h"
#include "engine/sound/SoundLog.h"
#include "game/bosses/jungle/BombermanBoss.h"
#include "game/bosses/jungle/DroppedMine.h"
#include "game/enemies/core/ParabolBullet.h"
#include "game/level/traps/Mines.h"
#include "tests/game/bosses/BossFight.h"

static bool IsInRow(const DroppedMine& mine) {
    return mine.object->Get<MineBlastSC>() != nullptr;
}

TEST_CASE("Colonel Boomer lobs shells in threes, scatters mines, and lays them in rows") {
    BossFight fight("ColonelBoomer");
    ObjectMap<ParabolBullet, bool> shells;
    ObjectMap<DroppedMine, bool> scattered, rows;
    float length = fight.Play([&] {
        for (ParabolBullet* shell : Scenes::FindAll<ParabolBullet>()) shells[shell] = true;
        for (DroppedMine* mine : Scenes::FindAll<DroppedMine>())
            (IsInRow(*mine) ? rows : scattered)[mine] = true;
    });
    CHECK(length > 25);
    CHECK(length < 60);
    CHECK(shells.Size() >= 9);
    CHECK(scattered.Size() >= 6);  // he also scatters some while a row is there
    CHECK(rows.Size() >= 5);
    CHECK(fight.RunUntil([] { return Scenes::FindAll<DroppedMine>().empty(); }) < 3);
}

TEST_CASE(
    "Colonel Boomer marks his path for a while, then lays a row of mines where the player is") {
    for (float depth : {-6.3f, -2.7f, 2.2f}) {
        BossFight room("ColonelBoomer");
        room.Hero().Stats()->CurrentDamage = 0;
        room.Hero().object->SetPosition({5.5f, 0, depth});
        const EnemyBehavior* boomer = room.enemy.Get();
        const SceneObject& way = *boomer->object->FindChild("Way");
        float shown = 0;
        std::vector<Vector3> row;
        auto isLaid = [&] {
            bool isAlong = std::abs(way.Forward().x) > 0.99f;
            if (way.IsActive()) shown += isAlong ? FrameTime() : -1;
            room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
            row.clear();
            for (DroppedMine* mine : Scenes::FindAll<DroppedMine>())
                if (IsInRow(*mine)) row.push_back(mine->GetDestination());
            if (row.empty()) return false;
            CHECK(shown > 0.6f);
            return row.size() > 1 && !boomer->StartAttacking;
        };
        CHECK(room.RunUntil(isLaid, 30) < 30);
        CHECK_FALSE(boomer->object->Get<Animator>()->GetBool("Row"));
        CHECK(row.size() >= 5);
        CHECK(std::abs(row.front().x - row.back().x) > 6);
        for (size_t i = 0; i < row.size(); ++i) {
            CHECK(std::abs(row[i].z - depth) < 1);  // the row passes close to the player
            if (i > 0) CHECK(Distance(row[i], row[i - 1]) >= 1.6f);
        }
    }
}

TEST_CASE("Colonel Boomer's mines never overlap, and no more than six lie scattered at once") {
    BossFight room("ColonelBoomer");
    room.Hero().Stats()->CurrentDamage = 0;
    std::vector<Ref<DroppedMine>> mines;
    size_t mostScattered = 0;
    for (int frame = 0; frame < 150 * 60; ++frame) {
        AdvanceFrame();
        room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
        // Moves the hero around, always above the mines.
        if (frame % 300 == 0)
            room.Hero().object->SetPosition({5.5f, 3, float(frame / 300 % 9 - 6)});
        std::erase_if(mines, [](auto& mine) { return !mine; });
        for (DroppedMine* mine : Scenes::FindAll<DroppedMine>()) {
            if (std::ranges::find(mines, mine) != mines.end()) continue;
            for (const Ref<DroppedMine>& other : mines)
                CHECK(Distance(mine->GetDestination(), other->GetDestination()) >=
                      (IsInRow(*mine) ? 0.7f : 2));
            mines.push_back(mine);
        }
        auto isScattered = [](auto& other) { return !IsInRow(*other); };
        mostScattered = std::max(mostScattered, size_t(std::ranges::count_if(mines, isScattered)));
    }
    CHECK(mostScattered == 6);
}

TEST_CASE("Colonel Boomer skips a row while the mines at its start are still there") {
    Room room;
    auto* boomer = room.Put<BombermanBoss>("ColonelBoomer", {5.5f, 0, 4}, false);
    const float depth = room.Hero().object->Position().z;
    Vector3 nearest = boomer->ChooseLine(depth).value();
    CHECK(std::abs(nearest.z - depth) <= 1);
    float way = nearest.x < 5.5f ? 1.6f : -1.6f;
    auto drop = [&](int index) {
        Vector3 there = nearest + Vector3{way * float(index), 0, 0};
        boomer->SyncBoomerBossAttack(int(BoomerBossAttackTypes::DropMineBlast), there);
    };
    for (int index : {0, 1, 2, 4, 5}) drop(index);
    CHECK(boomer->ChooseLine(depth) == nearest);
    drop(3);
    Vector3 next = boomer->ChooseLine(depth).value();
    CHECK(std::abs(next.z - nearest.z) == doctest::Approx(1.5f));
    CHECK(next.x == doctest::Approx(11 - nearest.x));  // starts at the opposite wall
    Scenes::FindAll<DroppedMine>()[2]->object->Destroy();
    CHECK(boomer->ChooseLine(depth) == nearest);
    CHECK_FALSE(boomer->ChooseLine(depth + 100));
}

TEST_CASE("Colonel Boomer's mines deal as much damage as he does, even after he is gone") {
    for (auto kind :
         {BoomerBossAttackTypes::DropMineBlast, BoomerBossAttackTypes::DropMineShrapnel}) {
        BossFight room("Pepper", {1, 0, 8});
        room.enemy->BehaviourTree->SetEnabled(false);
        auto* boomer = room.Put<BombermanBoss>("ColonelBoomer", {2, 0, 6}, false);
        boomer->Stats()->BaseDamage = 77;
        boomer->SyncBoomerBossAttack(int(kind), room.Hero().object->Position());
        boomer->object->Destroy();
        int health = room.HeroHealth();
        CHECK(room.RunUntil([&] { return room.HeroHealth() < health; }) < 3);
        CHECK((health - room.HeroHealth()) % 77 == 0);
    }
}

TEST_CASE("A mine does not go off while it is in the air, or after its boss has died") {
    Room room;
    EnemyBehavior* boss = room.Put("Pepper", {1, 0, 8}, false);
    room.Stage().InitializeLevelParameters();
    Vector3 feet = room.Hero().object->Position();
    auto* mine = Create(TemplateNamed<DroppedMine>("BoomerBlastMine"), feet + Vector3{0, 0.3f, 3});
    mine->SetDestination(feet);
    const SceneObject& lamp = *mine->object->FindChild("BlinkSphere");
    room.Run(0.5f);
    room.Pause(true);
    room.Run(1);
    CHECK_FALSE(lamp.IsActive());
    room.Pause(false);
    room.Run(0.1f);
    CHECK_FALSE(lamp.IsActive());
    CHECK(room.RunUntil([&] { return lamp.IsActive(); }) < 0.5f);
    boss->Stats()->CurrentHP = 0;
    for (int i = 0; i < 9; ++i)  // in the air when he dies
        Create(TemplateNamed<DroppedMine>("BoomerBlastMine"), feet)->SetDestination(feet);
    CHECK(room.RunUntil([] { return Scenes::FindAll<DroppedMine>().empty(); }) < 2);
    CHECK(SoundLog::Count("Mine_Activation") == 1);
}

TEST_CASE("Colonel Boomer's hull bursts, and his cabin falls to the ground separately") {
    Room room;
    for (float x : {2.0f, 9.0f}) {
        SceneObject* wreck = Create(TemplateNamed("ColonelBoomerWreck"), {x, 0, 4});
        SceneObject* cabin = wreck->FindChild("Hover/Lean/BodyToLean/Cabin");
        SceneObject* cannon = cabin->FindChild("Cannon");
        CHECK(room.RunUntil([&] { return cabin->body != nullptr; }) < 3);
        CHECK(room.RunUntil([&] { return cabin->Position().y < 0.4f; }) < 1);
        room.RunUntil([&] { return cannon->body != nullptr; }, 2);
        REQUIRE(cannon->body);
        CHECK((cannon->body->velocity.x > 0) == (x < 5.5f));  // thrown in the direction of flight
        room.Run(1);
        wreck->DestroyNow();
    }
}

TEST_CASE("Colonel Boomer's volley has three shells, and ends early if his target leaves") {
    Room room;
    auto* boomer = room.Put<BombermanBoss>("ColonelBoomer", {5.5f, 0, 4}, false);
    ObjectMap<ParabolBullet, bool> shells;
    const SceneObject& cannon = *boomer->object->FindChild("Hover/Lean/BodyToLean/Cabin/Cannon");
    std::vector<float> shots;  // when each was fired
    float time = 0, highest = 0;
    auto fireAt = [&](SceneObject* target) {
        boomer->SetTarget(target);
        boomer->SetAttackType(BoomerBossAttackTypes::ThreeBulletsAttack);
        boomer->AttackFinished = false;
        boomer->StartAttack();
    };
    auto isOver = [&] {
        time += FrameTime();
        for (ParabolBullet* shell : Scenes::FindAll<ParabolBullet>()) {
            shells[shell] = true;
            highest = std::max(highest, shell->object->Position().y);
        }
        if (shells.Size() == shots.size()) return boomer->AttackFinished;
        shots.push_back(time);
        Vector3 aim = room.Hero().object->Position() - boomer->object->Position();
        CHECK(Angle(cannon.Forward(), aim) < 5);
        return boomer->AttackFinished;
    };
    room.Hero().object->SetPosition({9, 0, -5});
    fireAt(room.Hero().object);
    CHECK(room.RunUntil(isOver) < 5);
    REQUIRE(shots.size() == 3);
    CHECK(shots[0] == doctest::Approx(1.5f).epsilon(0.05));  // first his gun lights up as a warning
    CHECK(shots[1] - shots[0] == doctest::Approx(0.45f).epsilon(0.1));
    CHECK(shots[2] - shots[1] == doctest::Approx(0.45f).epsilon(0.1));
    CHECK(highest > 2.5f);  // high enough to clear every obstacle
    SceneObject* partner = Scenes::NewObject("Partner");
    fireAt(partner);
    partner->Destroy();
    CHECK(room.RunUntil(isOver) < 0.1f);
}

TEST_CASE("Colonel Boomer leans into his turns") {
    for (float x : {1.0f, 10.0f}) {
        Room room;
        auto* boomer = room.Put<BombermanBoss>("ColonelBoomer", {5.5f, 0, 4}, false);
        const SceneObject& hull = *boomer->object->FindChild("Hover/Lean/BodyToLean");
        boomer->SetDestination({x, 0, 4});
        boomer->StartMove();
        room.Run(0.4f);
        CHECK(hull.Up().x * (x - 5.5f) > 0.1f);
    }
}
