#include <doctest/doctest.h>

#include "engine/sound/Sound.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/DamageOverTime.h"
#include "game/combat/InstantDamage.h"
#include "game/enemies/core/EnemyShot.h"
#include "game/enemies/core/FireGround.h"
#include "game/enemies/desert/GroundCracks.h"
#include "game/level/traps/Arrows.h"
#include "game/level/traps/FireBalls.h"
#include "game/level/traps/FireTotemSC.h"
#include "game/level/traps/MineCartSC.h"
#include "game/level/traps/Mines.h"
#include "game/level/traps/Saw.h"
#include "game/level/traps/Spikes.h"
#include "game/skills/Skill.h"
#include "game/stage/LevelToMatrix.h"
#include "tests/TestLog.h"
#include "tests/game/Room.h"

namespace {
struct TrapRoom : Room {
    using Room::Room;

    template <class T = SceneObject>
    T* CreateTrap(const char* name, Vector3 position = {3.5f, 0, 2.5f}) const {
        SceneObject* made = Create(TemplateNamed(name), position);
        AdvanceFrame();
        return ComponentOf<T>(made);
    }
    void StandAt(Vector3 position) const { Hero().object->SetPosition(position); }
    // Returns the health that the hero loses in that time.
    int HealthLostIn(float seconds) const {
        int before = HeroHealth();
        Run(seconds);
        return before - HeroHealth();
    }
};
constexpr Vector3 away{8.5f, 0, -7.5f};
}  // namespace

TEST_CASE("Traps with an ID take their damage from the backend's table; others keep their own") {
    TrapRoom room;
    for (auto [id, isSignedIn, expected] :
         {std::tuple{7, false, 20}, {0, false, 33}, {0, true, 33}, {7, true, 55}, {8, true, 20}}) {
        GamesparksAuthenticationManager::GamesparksInitialized = isSignedIn;
        GamesparksData::TrapDataGS[7].Damage = 55;
        auto* trap = Create(TemplateNamed<Trap>("Spike"), {3.5f, 0, 2.5f});
        trap->ID = id;
        trap->Damage = 33;
        AdvanceFrame();
        CHECK(trap->GetDamage() == expected);
    }
}

TEST_CASE("Spikes hurt until the hero has left the last of them") {
    TrapRoom room;
    room.CreateTrap("Spike", {3.5f, 0, 2.5f});
    room.CreateTrap("Spike", {4.5f, 0, 2.5f});
    room.StandAt({4, 0, 2.5f});
    CHECK(room.HealthLostIn(0.2f) == 20);
    CHECK(room.Hero().NumberOfSpikesInTrigger == 2);
    room.StandAt({5.1f, 0, 2.5f});
    CHECK(room.HealthLostIn(2) == 20);
    CHECK(room.Hero().NumberOfSpikesInTrigger == 1);
    room.StandAt(away);
    room.Run(0.1f);
    CHECK(room.Hero().NumberOfSpikesInTrigger == 0);
    CHECK(room.HealthLostIn(3) == 0);
    room.StandAt({4, 0, 2.5f});
    room.Run(0.1f);
    Scenes::Load("Arena_Start");
    AdvanceFrames(3);
    CHECK(room.HealthLostIn(3) == 0);  // the old room's spikes are forgotten
}

TEST_CASE("Rising spikes show their tips first, except the first time, and stop during pauses") {
    TrapRoom room;
    auto* trap = room.CreateTrap<SpikeMoving>("SpikeMoving");
    auto height = [&] { return trap->Spikes->LocalPosition().y; };
    auto isAt = [&](float goal) {
        return [&, goal] { return std::abs(height() - goal) < 0.005f; };
    };
    CHECK(room.RunUntil(isAt(0)) < 0.15f);  // at once
    CHECK(room.RunUntil(isAt(-0.8f)) == doctest::Approx(1.4f).epsilon(0.05));
    room.Pause(true);
    room.Run(5);
    CHECK(height() == doctest::Approx(-0.8f));
    room.Pause(false);
    room.StandAt({3.5f, 0, 2.5f});
    CHECK(room.HealthLostIn(1.2f) == 0);
    CHECK(room.RunUntil(isAt(-0.42f)) < 0.5f);
    CHECK(room.HealthLostIn(trap->TimeToShowSpikes - 0.05f) == 0);
    CHECK(height() == doctest::Approx(-0.42f));
    CHECK(room.HealthLostIn(0.3f) == 20);
    room.RunUntil(isAt(-0.8f));
    CHECK(room.Hero().NumberOfSpikesInTrigger == 0);  // the spikes sank while he stood still
}

TEST_CASE("A saw runs from end to end of its rail, along either axis and even while paused") {
    for (bool isAlongZ : {false, true}) {
        TrapRoom room;
        SceneObject* saw = Create(TemplateNamed("Saw"), {2.5f, 0, 1.5f},
                                  Quaternion::Euler(0, isAlongZ ? 90 : 0, 0));
        Vector3 step = isAlongZ ? Vector3{0, 0, 1} : Vector3{1, 0, 0};
        Vector3 from{2.5f, 0, 1.5f};
        saw->Get<TileReceiver>()->ReceiveTiles(
            {from, from + step, from + step * 2, from + step * 3});
        Saw& blade = *saw->GetInChildren<Saw>();
        float lowest = 99, highest = -99, deviation = 0;
        room.Pause(true);
        for (int frame = 0; frame < 60 * 4; ++frame) {
            AdvanceFrame();
            Vector3 offset = blade.object->Position() - from;
            lowest = std::min(lowest, Dot(offset, step));
            highest = std::max(highest, Dot(offset, step));
            deviation =
                std::max(deviation, std::abs(offset.x * step.z) + std::abs(offset.z * step.x));
        }
        CHECK(lowest == doctest::Approx(-0.15f).epsilon(0.05).scale(1));
        CHECK(highest == doctest::Approx(3.15f).epsilon(0.05).scale(1));
        CHECK(deviation < 0.001f);
        room.Pause(false);
        CHECK(Sound::IsPlaying("Saw_Move"));
        room.StandAt(from + step);
        CHECK(room.HealthLostIn(3) >= 20);
    }
}

TEST_CASE("Two tracks send their carts in turn, and none once the room is clear") {
    for (bool isClear : {false, true}) {
        std::vector<Template<>> enemies;
        if (!isClear) enemies = {TemplateNamed("Zudir")};
        TrapRoom room(enemies);
        room.StandAt(away);
        for (EnemyParameters* enemy : Scenes::FindAll<EnemyParameters>()) enemy->CurrentHP = 1e6;
        room.Hero().Stats()->CurrentHP = 1e6;
        SceneObject* tracks[] = {room.CreateTrap("MineCartSC", {5.5f, 0, 2.5f}),
                                 room.CreateTrap("MineCartSC", {5.5f, 0, 6.5f})};
        std::string cartOrder = " ";
        for (int frame = 0; frame < 60 * 16; ++frame) {
            AdvanceFrame();
            for (int track : {0, 1})
                for (MineCartSC* cart : tracks[track]->GetAllInChildren<MineCartSC>())
                    if (cart->object->FindChild("Tub")->IsActive() &&
                        cartOrder.back() != "ab"[track])
                        cartOrder += "ab"[track];
        }
        CHECK(cartOrder == (isClear ? " " : " aba"));
        if (isClear) continue;
        auto tub = [&] { return Scenes::Find("Tub"); };
        REQUIRE(room.RunUntil([&] { return tub() != nullptr; }) < 10);
        room.Run(0.5f);
        Vector3 position = tub()->Position();
        room.Pause(true);
        room.Run(1);
        CHECK(Distance(tub()->Position(), position) < 0.2f);
    }
}

TEST_CASE("Arrows fly at intervals, freeze during pauses, and pass through only their own block") {
    TrapRoom room;
    room.StandAt(away);
    room.CreateTrap("ArrowsObstacle", {0.5f, 0, 2.5f});
    auto arrows = [] { return Scenes::FindAll<Arrow>(); };
    room.Run(1.9f);
    CHECK(Scenes::Find("DangerLine(Clone)"));
    room.Pause(true);
    room.Run(3);
    CHECK(arrows().empty());
    room.Pause(false);
    CHECK(room.RunUntil([&] { return !arrows().empty(); }) == doctest::Approx(0.3f).epsilon(0.1));
    Ref<Arrow> arrow = arrows()[0];
    room.Run(0.5f);
    CHECK_FALSE(Scenes::Find("DangerLine(Clone)"));
    room.Pause(true);
    Vector3 position = arrow->object->Position();
    room.Run(1);
    REQUIRE(arrow);
    CHECK(arrow->object->Position() == position);
    room.Pause(false);
    CHECK(position.x > 2);
    CHECK(room.RunUntil([&] { return !arrow; }) < 2);
    room.StandAt({5.5f, 0, 2.5f});
    CHECK(room.HealthLostIn(2.2f) == 100);
}

TEST_CASE("An arrow launcher's first shot can be delayed") {
    for (float start : {0.0f, 1.0f}) {
        TrapRoom room;
        room.StandAt(away);
        auto* launcher = Create(TemplateNamed<ArrowsObstacle>("ArrowsObstacle"), {0.5f, 0, 2.5f});
        ReadRecord(*launcher, Json{{"_startingTime", start}});
        CHECK(room.RunUntil([] { return Scenes::FindFirst<Arrow>() != nullptr; }) ==
              doctest::Approx(2.2f + start).epsilon(0.03));
    }
}

TEST_CASE("A fireball waits for its path, follows it round bends and ends in its hole") {
    TrapRoom room;
    room.StandAt(away);
    auto* launcher = room.CreateTrap<FireBallObstacle>("FireBallObstacle", {5.5f, 0, 2.5f});
    room.Run(1);
    FireBall* waiting = Scenes::FindFirst<FireBall>();  // there is no path yet
    REQUIRE(waiting);
    CHECK(Distance(waiting->object->Position(), {5.5f, 0.4f, 3.1f}) < 0.1f);
    waiting->object->Destroy();
    launcher->ReceiveTiles({{4.5f, 0, 2.5f}, {3.5f, 0, 2.5f}, {3.5f, 0, 3.5f}, {3.5f, 0, 4.5f}});
    Ref<FireBall> ball;
    CHECK(room.RunUntil([&] { return bool(ball = Scenes::FindFirst<FireBall>()); }) < 3.7f);
    CHECK(ball->object->Position().x < 5);
    room.Pause(true);
    Vector3 last = ball->object->Position();
    room.Run(3);
    REQUIRE(ball);
    CHECK(ball->object->Position() == last);
    room.Pause(false);
    bool hasPassedBend = false, hasPuffed = false;
    float seconds = room.RunUntil([&] {
        hasPuffed |= Scenes::Find("BallPuffParticles(Clone)") != nullptr;
        if (!ball) return true;
        last = ball->object->Position();
        hasPassedBend |= Distance(last, {3.5f, 0, 2.5f}) < 0.06f;
        return false;
    });
    CHECK(seconds < 2);
    CHECK(hasPassedBend);
    CHECK(hasPuffed);
    CHECK(Distance(last, {3.5f, 0, 4.5f}) < 0.1f);
    room.StandAt({3.5f, 0, 3.5f});
    CHECK(room.HealthLostIn(4) == 100);
}

TEST_CASE("A fire totem warns with small flames before it burns, and sets the hero alight") {
    TrapRoom room;
    room.StandAt(away);
    auto* totem = Create(TemplateNamed<FireTotemSC>("FireTotemSC"), {2.5f, 0, 2.5f});
    totem->TimeWithoutFireIntervalAttack = 2;
    totem->TimeForLittleFire = 1;
    totem->TimeForFireIntervalAttack = 3;
    auto isThere = [&](const char* part) {
        return [totem, part] { return totem->object->FindChild(part)->IsActive(); };
    };
    auto strip = isThere("BodyToRotate/Front/Strip"), fire = isThere("BodyToRotate/Front/Volume");
    CHECK(room.RunUntil(strip) == doctest::Approx(2).epsilon(0.03));
    room.Pause(true);
    room.Run(2);
    room.Pause(false);
    CHECK(room.RunUntil(fire) == doctest::Approx(1).epsilon(0.03));
    CHECK_FALSE(strip());
    room.Hero().OnTakeDamage(std::make_shared<CollisionDamage>(1), nullptr, true);
    room.StandAt({4.5f, 0, 2.5f});  // a recent hit doesn't protect him
    room.Run(0.1f);
    CHECK(room.Hero().Stats()->DamageControl->ContainsDamage<BlazeDamage>());
    room.StandAt(away);
    int lost = room.HealthLostIn(2.4f);
    CHECK(lost >= 66);
    CHECK(lost % 22 == 0);
    CHECK(room.RunUntil([&] { return !fire(); }) == doctest::Approx(0.5f).epsilon(0.1));
    totem->AttackState = FireTotemAttackState::OnDistance;
    room.Run(5);
    CHECK_FALSE((strip() || fire()));  // nobody is near
    room.StandAt({2.5f, 0, -0.5f});
    CHECK(room.RunUntil(fire) == doctest::Approx(3).epsilon(0.03));
    room.Hero().InvincibilityStarActivated = true;
    room.StandAt({4.5f, 0, 2.5f});
    CHECK(room.HealthLostIn(1) == 0);
}

TEST_CASE("A turning fire totem sweeps the room, and burns like the hero's flame bullets") {
    TrapRoom room;
    room.StandAt({2.5f, 0, 4.5f});  // a quarter turn away
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    GamesparksData::SkillData& skill =
        GamesparksData::SkillDataGS[SkillsID::FlameBulletsID].SkillData;
    skill.DamageToDealPercentage = 10;
    skill.TickInterval = 0.5f;
    skill.Duration = 2;  // ticks and visible flames both count it down, so it lasts half as long
    auto* totem = Create(TemplateNamed<FireTotemSC>("FireTotemSC"), {2.5f, 0, 2.5f});
    totem->AllTimeFire = totem->Rotate = true;
    totem->RotationSpeed = -30;
    AdvanceFrame();
    CHECK(room.HealthLostIn(2) == 0);
    CHECK(room.HealthLostIn(3) == 30);
    totem->Rotate = false;
    room.Hero().Stats()->CurrentHP = 0;
    room.StandAt(totem->object->Position() + totem->BodyToRotate->Forward() * 2);
    CHECK(room.HealthLostIn(0.7f) == 0);
}

TEST_CASE("Burning ground splits its damage between its ticks, and disappears in the end") {
    TrapRoom room;
    room.StandAt({3.5f, 0, 2.5f});
    for (auto [ticks, perTick] : {std::pair{0, 10}, {4, 12}}) {
        room.Run(2);  // until he can be hurt again
        auto* ground = Create(TemplateNamed<FireGround>("FireGround"), {3.5f, 0, 2.5f});
        ground->Damage = 50;
        ground->Ticks = ticks;
        Ref<FireGround> burning = ground;
        CHECK(room.HealthLostIn(2.0f / float(ticks ? ticks : 5) + 0.1f) == perTick);
        room.Pause(true);
        room.Run(5);
        REQUIRE(burning);
        room.Pause(false);
        CHECK(room.RunUntil([&] { return !burning; }) > 3);
    }
}

TEST_CASE("A blast mine deals half damage in the outer half of its radius") {
    TrapRoom room;
    for (auto [distance, expected] : {std::pair{0.9f, 41}, {1.5f, 20}, {2.0f, 0}}) {
        room.StandAt(away);
        room.Run(1);
        auto* mine = Create(TemplateNamed<MineBlastSC>("MineBlastSC"), {3.5f, 0, 2.5f});
        mine->ID = 0;
        mine->Damage = 41;
        room.StandAt(mine->object->Position());
        room.Run(0.1f);
        room.StandAt(mine->object->Position() + Vector3{distance, 0, 0});
        Ref<Trap> armed = mine;
        room.Pause(true);
        room.Run(2);
        REQUIRE(armed);
        CHECK(mine->sign->FindChild("Disc")->LocalScale().x < 0.2f);  // the countdown has stopped
        room.Pause(false);
        int health = room.HeroHealth();
        CHECK(room.RunUntil([&] { return !armed; }) == doctest::Approx(0.9f).epsilon(0.05));
        room.Run(0.1f);
        CHECK(health - room.HeroHealth() == expected);
    }
    GamesparksAuthenticationManager::GamesparksInitialized = true;
    GamesparksData::TrapDataGS[3] = {3, "", 50, 1, 4};
    auto* wide = room.CreateTrap<MineBlastSC>("MineBlastSC");
    room.Run(1);
    room.StandAt(wide->object->Position() + Vector3{3, 0, 0});
    wide->Arm();
    CHECK(room.HealthLostIn(1.1f) == 25);
}

TEST_CASE("A shrapnel mine fires eight pieces, which hurt the hero or end at the walls") {
    TrapRoom room;
    room.StandAt(away);
    auto* mine = room.CreateTrap<MineShrapnelSC>("MineShrapnelSC", {3.5f, 0, 2.5f});
    room.Run(2);
    CHECK(mine->IsAlive());  // nobody has touched it
    room.StandAt({3.5f, 0, 2.5f});
    room.Run(0.1f);
    room.StandAt({3.5f, 0, 5.5f});
    room.RunUntil([&] { return Scenes::FindFirst<ShrapnelSC>() != nullptr; });
    CHECK(Scenes::FindAll<ShrapnelSC>().size() == 8);
    CHECK(room.HealthLostIn(1) == 20);
    room.Run(2);
    CHECK_FALSE(Scenes::FindFirst<ShrapnelSC>());
}

TEST_CASE("A contact mine hurts the hero once, and is also set off by the partner's puppet") {
    TrapRoom room;
    Ref<SceneObject> mine = room.CreateTrap("Mine");
    room.StandAt({3.5f, 0, 2.5f});
    CHECK(room.HealthLostIn(0.2f) == 60);
    CHECK_FALSE(mine);
    room.StandAt(away);
    mine = room.CreateTrap("Mine");
    Create(TemplateNamed("HeroPuppet"), {3.5f, 0, 2.5f});
    CHECK(room.HealthLostIn(0.2f) == 0);
    CHECK_FALSE(mine);
}

TEST_CASE("A crack opens along its length, raises rocks and closes again") {
    TrapRoom room;
    for (auto [length, pieces, opened] : {std::array{8, 1, 7}, {9, 2, 9}, {12, 2, 12}}) {
        auto* crack = Create(TemplateNamed<CrackControl>("GroundCrack"), {2.5f, 0, 2.5f});
        crack->length = float(length);
        crack->StartAnim();
        room.Run(0.1f);
        crack->StartAnim();  // restarts it
        room.Run(0.1f);
        room.Pause(true);
        room.Run(2);
        CHECK_FALSE(Scenes::Find("CrackRocks(Clone)"));
        room.Pause(false);
        room.RunUntil([] { return Scenes::Find("CrackRocks(Clone)") != nullptr; });
        int open = 0;
        std::vector<Crack*> parts = Scenes::FindAll<Crack>();
        for (Crack* part : parts)
            for (int point = 0; point < Crack::Points; ++point)
                open += part->GetBlendWeight(point) == 0;
        CHECK(int(parts.size()) == pieces);
        CHECK(open == opened);  // where two pieces meet, both open
        Vector3 rocks = Scenes::Find("CrackRocks(Clone)")->Position();
        CHECK(rocks.x == doctest::Approx(2.5f + float(length) * 0.5f));
        room.Run(3);
        CHECK_FALSE(Scenes::FindFirst<CrackControl>());
        CHECK_FALSE(Scenes::Find("CrackRocks(Clone)"));
    }
    auto* late = Create(TemplateNamed<CrackControl>("GroundCrackEmergeDelay"), {2.5f, 0, 2.5f});
    late->StartAnim();
    room.Run(4);
    CHECK_FALSE(Scenes::FindFirst<CrackControl>());
    CHECK_FALSE(Scenes::Find("RockCluster(Clone)"));
}

TEST_CASE("Arrow launchers block their own tile and no other") {
    TrapRoom room({TemplateNamed("Zudir")}, "Desert_Arrows");
    LevelToMatrix& grid = *LevelToMatrix::Instance;
    std::vector<ArrowsObstacle*> launchers = Scenes::FindAll<ArrowsObstacle>();
    REQUIRE(launchers.size() == 4);
    for (ArrowsObstacle* launcher : launchers) {
        Tile tile = grid.TileAt(launcher->object->Position());
        CHECK_FALSE(grid.CheckIfTileAvailable(tile.row, tile.col, OverObstacleMove::Yes));
        CHECK(grid.CheckIfTileAvailable(tile.row + 1, tile.col, OverObstacleMove::Yes));
        CHECK(grid.CheckIfTileAvailable(tile.row - 1, tile.col, OverObstacleMove::Yes));
    }
}

TEST_CASE("Traps, their shots and their sounds end with their room") {
    TrapRoom room;
    room.StandAt(away);
    for (const char* name : {"ArrowsObstacle", "FireBallObstacle", "FireTotemSC", "FireGround",
                             "MineShrapnelSC", "Saw", "MineCartSC", "GroundCrack"})
        room.CreateTrap(name);
    Scenes::FindFirst<MineShrapnelSC>()->Arm();
    Scenes::FindFirst<CrackControl>()->StartAnim();
    Scenes::FindFirst<FireTotemSC>()->AllTimeFire = true;
    room.Run(2.5f);
    CHECK(Scenes::FindFirst<Projectile>());
    Scenes::Load("Arena_Start");
    AdvanceFrames(3);
    CHECK_FALSE(Scenes::FindFirst<Projectile>());
    for (const char* loop : {"FlameLoop", "TornadoRider_Fireball_Fire", "ObstacleBullet"})
        CHECK_FALSE(Sound::IsPlaying(loop));
}

TEST_CASE("The torches around a boss throw fire at the hero only while he stands still") {
    TrapRoom room({TemplateNamed("Slime")}, "BossHunt");
    Scenes::FindFirst<Watchfires>()->SetEnabled(true);
    EnemyBehavior& slime = *room.Stage().EnemyDictionary.begin()->second;
    slime.BehaviourTree->SetEnabled(false);
    slime.Stats()->CurrentHP = 1'000'000;
    auto isThrown = [] { return Scenes::FindFirst<LobbedShot>() != nullptr; };
    for (int i = 0; i < 20; ++i) {  // steps back and forth
        room.StandAt({4.5f + 2 * float(i % 2), 0, -5});
        CHECK(room.RunUntil(isThrown, 0.5f) > 1);
    }
    room.Pause(true);
    CHECK(room.RunUntil(isThrown, 6) > 6);
    room.Pause(false);
    room.StandAt({10.4f, 0, -2});  // right beside a torch
    REQUIRE(room.RunUntil(isThrown) < 5);
    int health = room.HeroHealth();
    SUBCASE("he is hit if he stays, with time to see it coming") {
        float seen = room.RunUntil([&] { return room.HeroHealth() < health; });
        CHECK(seen > 0.6f);
        CHECK(seen < 2);
        CHECK(Scenes::FindAll<LobbedShot>().size() < 2);  // one at a time
    }
    SUBCASE("he is not hit if he steps aside") {
        room.StandAt(away);
        CHECK(room.HealthLostIn(2) == 0);
    }
}

TEST_CASE("All hazards work in their gallery, where there is no hero") {
    TestLog log;
    Scenes::Load("GalleryHazards");
    AdvanceFrames(60 * 40);  // long enough to show each of them
    CHECK_FALSE(log.Has("OnFrame"));
}
