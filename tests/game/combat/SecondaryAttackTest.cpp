#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rect.h"
#include "engine/sound/SoundLog.h"
#include "game/combat/HealthUI.h"
#include "game/combat/SecondaryGauge.h"
#include "game/combat/SpecialAttacks.h"
#include "game/skills/NewBullet.h"
#include "tests/game/SignedInRoom.h"

namespace {
// Surrounded by crates that do not break.
struct ChargingRoom : SignedInRoom {
    explicit ChargingRoom(const char* hero = "Hero",
                          std::vector<Talents> talents = {Talents::SecondaryAttackPower})
        : SignedInRoom({"Arena_Start", "Arena_Start"}, hero, std::move(talents)) {
        for (Vector3 place : {Vector3{4, 0, -2}, {5.5f, 0, -2}, {10.5f, 0, 0}}) {
            crates.push_back(Put("HealingCrate", place));
            crates.back()->Stats()->CurrentHP = crates.back()->Stats()->MaxHealth = 100000;
        }
        Stage().InitializeLevelParameters();
        AdvanceFrames(2);
    }
    ~ChargingRoom() { Run(0); }

    // Runs back and forth, so that the hero stays in place. Run(0) stops him.
    void Run(float seconds, bool stops = true) {
        for (int frame = 0; frame < int(seconds * 60); ++frame) {
            Steer(frame / 10 % 2 == 0 ? 1 : -1);
            AdvanceFrame();
        }
        if (stops) Steer(0);
    }
    static float Fill() {
        SecondaryGauge* gauge = Scenes::FindFirst<SecondaryGauge>();
        return gauge ? gauge->object->FindChild("Round/Fill")->Get<Image>()->fill : -1;
    }
    static bool HasMarker() { return Scenes::Find("SpecialAttackEffectIndicatorParticles(Clone)"); }
    static int HealthLost(EnemyBehavior* crate) {
        return crate->Stats()->MaxHealth - crate->Stats()->CurrentHP;
    }

    std::vector<EnemyBehavior*> crates;

private:
    void Steer(int direction) {
        if (std::exchange(steeredDirection, direction) == direction) return;
        Input::PostKey(Key::D, direction > 0);
        Input::PostKey(Key::A, direction < 0);
    }
    int steeredDirection = 0;
};
}  // namespace

TEST_CASE("The secondary attack charges while the hero runs, and fires once when he stops") {
    ChargingRoom room;
    room.Hero().Stats()->SecondaryAttackDamageIncrease = 77;
    room.Run(1);
    float usual = room.Fill();
    CHECK(usual > 0.3f);
    AdvanceFrames(3);
    room.Hero().Stats()->SecondaryAttackChargeSpeedIcrease = 50;
    room.Run(1);
    CHECK(room.Fill() == doctest::Approx(usual * 1.5f).epsilon(0.03));
    AdvanceFrames(3);
    CHECK(room.Fill() == 0);  // stopped too early
    for (EnemyBehavior* crate : room.crates) crate->Stats()->CurrentHP = crate->Stats()->MaxHealth;
    room.Run(4);
    CHECK(room.Hero().SpecialAttack->DoSpecialAttack);
    CHECK(room.HasMarker());
    SoundLog::Clear();
    const PlayerParameters& stats = *room.Hero().Stats();
    AdvanceFrames(20);
    CHECK(SoundLog::Count("DizSpecialAttack") == 1);
    CHECK(room.Fill() == 0);
    CHECK_FALSE(room.HasMarker());
    // This crate is beside the target.
    CHECK(room.HealthLost(room.crates[0]) ==
          stats.CurrentDamage + stats.SecondaryAttackDamageIncrease);
    AdvanceFrames(120);
    CHECK(SoundLog::Count("DizSpecialAttack") == 1);
    CHECK(room.HealthLost(room.crates[2]) == 0);  // too far away

    room.Run(4, false);  // charged once more
    CHECK(room.Hero().SpecialAttack->DoSpecialAttack);
    for (EnemyBehavior* crate : room.crates) crate->Stats()->CurrentHP = 0;
    AdvanceFrames(3);
    CHECK(room.Fill() == 0);
    CHECK_FALSE(room.Hero().SpecialAttack->DoSpecialAttack);
    CHECK(SoundLog::Count("DizSpecialAttack") == 1);
}

TEST_CASE("Without its talent there is no secondary attack") {
    ChargingRoom room("Hero", {});
    room.Run(4);
    CHECK(room.Fill() == -1);
    CHECK_FALSE(room.Hero().SpecialAttack->DoSpecialAttack);
}

TEST_CASE("Derov's burst alternates between left and right, and waits while the stage is paused") {
    ChargingRoom room("Derov");
    room.Run(4);
    std::vector<Ref<SpecialAttackPlayerBullet>> seen;
    std::string sides;
    for (int frame = 0; frame < 90; ++frame) {
        room.Stage().GamePause = frame >= 8 && frame < 40 ? GamePause::YES : GamePause::NO;
        size_t before = seen.size();
        AdvanceFrame();
        for (auto* bullet : Scenes::FindAll<SpecialAttackPlayerBullet>()) {
            if (std::ranges::find(seen, Ref(bullet)) != seen.end()) continue;
            seen.push_back(bullet);
            Vector3 offset = bullet->object->Position() - room.Hero().object->Position();
            sides += Dot(offset, bullet->object->Right()) < 0.12f ? 'l' : 'r';
        }
        if (frame >= 9 && frame < 40) CHECK(seen.size() == before);
    }
    CHECK(sides == "lrlrlr");
    int lost = 0;
    for (EnemyBehavior* crate : room.crates) lost += room.HealthLost(crate);
    CHECK(lost >= 6 * room.Hero().Stats()->CurrentDamage);
}

TEST_CASE("A burst ends when its level does") {
    ChargingRoom room("Derov");
    room.Run(4);
    AdvanceFrames(6);
    SceneControl::Instance->LoadScene();
    AdvanceFrames(60);
    CHECK(Scenes::FindFirst<SpecialAttackPlayerBullet>() == nullptr);
    CHECK_FALSE(room.log.Has("SpecialShootAttack"));
}

TEST_CASE("Heavy bullets end at walls") {
    ChargingRoom room;
    Ref<SceneObject> bullet =
        Create(TemplateNamed("HeavyBullet"), {8, 0.6f, 4}, Quaternion::Euler(0, 90, 0));
    AdvanceFrames(5);
    CHECK(bullet);
    AdvanceFrames(15);
    CHECK_FALSE(bullet);
}

TEST_CASE_FIXTURE(ChargingRoom,
                  "Next to a wall, the hero's health bar and its gauge stay fully visible") {
    SceneObject* bar = Scenes::FindFirst<HealthUI>()->object;
    for (float x : {0.5f, 10.5f}) {
        Hero().object->SetPosition({x, 0, -5});
        AdvanceFrames(60);
        for (SceneObject* part : {bar, bar->FindChild("Gauge")}) {
            const Rect& rect = *Rect::Of(*part);
            CHECK(rect.ToScreen(rect.Min()).x > 0);
            CHECK(rect.ToScreen(rect.Max()).x < Screen::Size().x);
        }
    }
}
