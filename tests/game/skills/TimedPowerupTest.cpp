#include <doctest/doctest.h>

#include "engine/Input.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/physics/Collider.h"
#include "engine/sound/SoundLog.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageControl.h"
#include "game/combat/ResistancesFromAttacksComponent.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"
#include "game/stage/CinematicScene.h"
#include "tests/game/Room.h"
#include "tests/game/level/BeginRun.h"

namespace {
// Everything that a power-up can change.
struct HeroState {
    int damage;
    float attackSpeed, pace, size, resistance;
    bool operator==(const HeroState&) const = default;
};
HeroState CurrentState() {
    PlayerParameters& stats = *Player::Instance->Stats();
    float resistance = 0;  // equal against all damage types
    for (int type = 0; type < 12; ++type)
        resistance += stats.Resistances->Resistances[DamageType(type)];
    return {stats.CurrentDamage, stats.AttackSpeed, Player::Instance->Animator->speed,
            Player::Instance->object->LocalScale().x, resistance / 12};
}
std::ostream& operator<<(std::ostream& out, const HeroState& state) {
    return out << state.damage << " damage, " << state.attackSpeed << " shots a second, pace "
               << state.pace << ", size " << state.size << ", resists " << state.resistance;
}

bool IsActive(InGamePowerup kind) {
    return Player::Instance->Stats()->HasPowerup(kind);
}
// The pickup appears in front of the hero, who doesn't have to move.
void Take(InGamePowerup kind) {
    Vector3 position = Player::Instance->object->Position() + Vector3{0, 0, 5.5f};
    Ref<SceneObject> pickup = Create(TemplateNamed("Pickup" + std::string(NameOf(kind))), position);
    for (int frame = 0; frame < 40 && pickup; ++frame) AdvanceFrame();
    REQUIRE_FALSE(pickup);
}
float TimerOpacity() {
    return Scenes::Find("PowerupTimer")->Get<CanvasGroup>()->opacity;
}
float BarFill() {
    return Scenes::Find("PowerupTimer")->FindChild("Bar/Fill")->Get<Image>()->fill;
}
}  // namespace

using enum InGamePowerup;

TEST_CASE("A timed power-up changes the hero while it lasts, and two of a kind stack") {
    struct {
        InGamePowerup kind;
        float seconds;
        HeroState with, withTwo, afterFirst;  // instead of {100, 2, 1, 1, 10}
    } const cases[] = {
        {QuadDamage, 12, {200, 2, 1, 1, 10}, {400, 2, 1, 1, 10}, {200, 2, 1, 1, 10}},
        {Regenerate, 10, {100, 2, 1, 1, 10}, {100, 2, 1, 1, 10}, {100, 2, 1, 1, 10}},
        {Giant,
         12,
         {100, 2, 1 / 1.5f, 1.6f, 70},
         {100, 2, 1 / 2.25f, 1.6f, 130},
         {100, 2, 1, 1, 70}},
        {Haste, 15, {100, 2.5f, 1.2f, 1, 10}, {100, 3, 1.2f, 1, 10}, {100, 2.5f, 1, 1, 10}}};
    for (auto& c : cases) {
        CAPTURE(NameOf(c.kind));
        Room room;
        PlayerParameters& stats = *room.Hero().Stats();
        stats.CurrentDamage = 100;
        for (int type = 0; type < 12; ++type) stats.Resistances->Resistances[DamageType(type)] = 10;
        const HeroState before = CurrentState();
        Take(c.kind);
        CHECK(IsActive(c.kind));
        CHECK(TimerOpacity() == 1);
        room.Run(2);
        CHECK(CurrentState() == c.with);
        float left = BarFill();
        CHECK(left == doctest::Approx(1 - 2 / c.seconds).epsilon(0.05));
        Take(c.kind);
        room.Run(2);
        CHECK(CurrentState() == c.withTwo);
        CHECK(room.RunUntil([] { return TimerOpacity() == 0; }) < c.seconds);
        CHECK(CurrentState() == c.afterFirst);
        CHECK(IsActive(c.kind));
        room.Run(3);
        CHECK(CurrentState() == before);
        CHECK_FALSE(IsActive(c.kind));
    }
}

TEST_CASE("Regenerate heals a tenth every one and a half seconds, and once more at its end") {
    Room room;
    PlayerParameters& stats = *room.Hero().Stats();
    stats.CurrentHP = 1000;
    Take(Regenerate);
    std::vector<int> healed;
    for (int health = stats.CurrentHP, frame = 0; frame < 660; ++frame, AdvanceFrame())
        if (int now = stats.CurrentHP; now != std::exchange(health, now)) healed.push_back(now);
    CHECK(healed == std::vector{2000, 3000, 4000, 5000, 6000, 7000, 8000});
    stats.CurrentHP = stats.MaxHealth - 5;
    Take(Regenerate);
    room.Run(2);
    CHECK(stats.CurrentHP == stats.MaxHealth);
}

TEST_CASE("Regenerate neither heals nor revives a downed hero") {
    Room room;
    Take(Regenerate);
    room.Hero().Stats()->CurrentHP = 0;
    room.Run(2.8f);
    CHECK(room.Hero().Stats()->CurrentHP == 0);
}

TEST_CASE("A skill gained during power-ups is worth as much after they end") {
    for (Skills skill : {Skills::WeaponPowerMajor, Skills::WeaponPowerMinor,
                         Skills::RateOfFireMajor, Skills::RateOfFireMinor, Skills::DoubleBarrel}) {
        CAPTURE(NameOf(skill));
        HeroState gained[2];
        for (bool hasPowerups : {false, true}) {
            Room room;
            Player& hero = room.Hero();
            if (hasPowerups)
                for (InGamePowerup kind : {QuadDamage, QuadDamage, Haste}) Take(kind);
            const HeroState before = CurrentState();
            hero.SkillControl->AddSkill(EnumToSkillConverter::ConvertEnumToSkill(&hero, skill));
            CHECK_FALSE(CurrentState() == before);
            room.Run(17);
            gained[hasPowerups] = CurrentState();
        }
        CHECK(gained[true].damage == gained[false].damage);
        CHECK(gained[true].attackSpeed == doctest::Approx(gained[false].attackSpeed));
    }
}

TEST_CASE("Haste increases the fire rate") {
    int shots[2] = {};
    for (bool isHasty : {false, true}) {
        Room room({TemplateNamed("Beety")}, "Jungle_Clearing");
        for (auto& [object, enemy] : room.Stage().EnemyDictionary)
            enemy->Stats()->CurrentHP = 100000;
        if (isHasty) Take(Haste);
        room.Run(1);
        SoundLog::Clear();
        room.Run(8);
        shots[isHasty] = SoundLog::Count("Hero_Shoot");
    }
    CHECK(shots[0] > 10);
    CHECK(shots[1] >= shots[0] * 6 / 5);
}

TEST_CASE("A giant hero damages the enemies he touches") {
    Room room;
    room.Hero().Stats()->CurrentDamage = 101;
    room.Hero().Stats()->AttackSpeed = 0.01f;
    room.Hero().UpdateAttackSpeed();
    Take(Giant);
    auto* enemy = room.Put("Beety", room.Hero().object->Position() + Vector3{0, 0, 4}, false);
    enemy->Stats()->CurrentHP = 5000;
    enemy->object->SetPosition(room.Hero().object->Position());
    AdvanceFrames(3);
    CHECK(enemy->Stats()->CurrentHP == 5000 - 50);
}

TEST_CASE("Power-ups don't run out during a pause, and a giant stays slow after it") {
    Room room;
    Take(Giant);
    room.Run(2);
    HeroState giant = CurrentState();
    float left = BarFill();
    Input::PostTap("GameHUD/PauseButton");
    room.Run(15);
    CHECK(room.Hero().Animator->speed == 0);
    Ref<SceneObject> pickup =
        Create(TemplateNamed("PickupHaste"), room.Hero().object->Position() + Vector3{0, 0, 3});
    room.Run(1);
    CHECK(pickup);
    if (pickup) pickup->Destroy();
    Input::PostTap("PauseScreen/Elements/Window/Buttons/GoOn");
    room.Run(0.5f);
    CHECK(CurrentState() == giant);
    CHECK(BarFill() == doctest::Approx(left).epsilon(0.1));
    room.Run(12);
    CHECK(CurrentState().size == 1);
}

TEST_CASE("A cinematic before a boss stops the timers of power-ups, except Regenerate's") {
    for (InGamePowerup kind : {QuadDamage, Regenerate, Giant, Haste}) {
        CAPTURE(NameOf(kind));
        Room room;
        Take(kind);
        room.Run(1);
        Scenes::NewObject("Talk")->Add<CinematicScene>()->SetEnabled(false);
        room.Run(14);
        CHECK(IsActive(kind) == (kind != Regenerate));
    }
}

TEST_CASE("The last five seconds are counted aloud, but not during a pause") {
    for (bool isPaused : {false, true}) {
        CAPTURE(isPaused);
        Room room;
        SoundLog::Clear();
        Take(Haste);
        room.Run(9.3f);
        CHECK(SoundLog::Count("Countdown") == 0);
        room.Run(1.5f);
        CHECK(SoundLog::Count("Countdown") == 1);
        room.Pause(isPaused);
        room.Run(3);
        CHECK(SoundLog::Count("Countdown") == (isPaused ? 1 : 4));
        room.Pause(false);
        room.Run(6);
        CHECK(SoundLog::Count("Back_To_Normal") == 1);
        if (!isPaused) CHECK(SoundLog::Count("Countdown") == 5);
    }
}

TEST_CASE("A hero downed as a giant gets up, and is back to normal when the time is up") {
    Room room;
    GamesparksData::PlayerData.RemainingRevives = 2;
    const HeroState before = CurrentState();
    Take(Giant);
    Take(QuadDamage);
    room.Run(1);
    room.Hero().Stats()->CurrentHP = 0;
    REQUIRE(room.RunUntil([&] { return room.Hero().PlayerDied; }) < 1);
    REQUIRE(room.RunUntil([&] { return !room.Hero().PlayerDied; }) < 8);
    room.Run(14);
    CHECK(CurrentState() == before);
    CHECK_FALSE(IsActive(Giant));
}

TEST_CASE("A power-up lasts into the next room, even through a portal, and ends there") {
    for (bool throughPortal : {false, true}) {
        CAPTURE(throughPortal);
        BeginRun run({"JUNGLE", "JUNGLE"});
        Player& hero = *Player::Instance;
        GameControl::Instance->GamePause = GamePause::NO;
        const HeroState before = CurrentState();
        Take(Giant);
        Take(Haste);
        AdvanceFrames(throughPortal ? 60 * 11 : 120);
        if (throughPortal) hero.PlayerWanishing(true, {});
        if (throughPortal) AdvanceFrames(120);  // its time runs out inside the portal
        run.LoadNextLevel();
        GameControl::Instance->GamePause = GamePause::NO;
        CHECK(IsActive(Giant) != throughPortal);
        CHECK(hero.object->LocalScale().x == (throughPortal ? 1 : 1.6f));
        AdvanceFrames(60 * 16);
        CHECK(CurrentState() == before);
        CHECK(TimerOpacity() == 0);
    }
}

TEST_CASE("The next run starts without any effects of the last run's power-ups") {
    BeginRun run({"JUNGLE"});
    const HeroState before = CurrentState();
    GameControl::Instance->GamePause = GamePause::NO;
    for (InGamePowerup kind : {Giant, QuadDamage, Haste}) Take(kind);
    AdvanceFrames(60);
    CHECK_FALSE(CurrentState() == before);
    SceneControl::Instance->LoadMenuScene();
    AdvanceFrames(10);
    SceneControl::Instance->LoadScene();
    AdvanceFrames(10);
    CHECK(CurrentState() == before);
    CHECK(TimerOpacity() == 0);
    CHECK_FALSE(IsActive(Giant));
}
