// The earlier bot partner, where it differs from the present one.
#include <doctest/doctest.h>

#include "engine/navigation/Agent.h"
#include "game/level/traps/Spikes.h"
#include "game/multiplayer/bot/PlayerCoopFake.h"
#include "game/skills/LevelUp.h"
#include "game/skills/SkillControl.h"
#include "tests/game/Room.h"
#include "tests/game/SignedInRoom.h"

TEST_CASE("The earlier partner gains skills on the older screen and follows to the next room") {
    SignedInRoom run(
        {"Arena_OlderPartner", "Jungle_Stones"}, "Hero", {}, [] {}, 0);
    REQUIRE(PlayerCoopFake::Instance);
    PlayerCoopFake& bot = *PlayerCoopFake::Instance;
    CHECK(bot.Stats()->CurrentHP >= 600);
    run.Hero().Stats()->IsInvincible = bot.Stats()->IsInvincible = true;
    size_t before = bot.SkillControl->GetAllSkills().size();
    for (int frame = 0; frame < 120 * 60 && SceneControl::CurrentScene == 1; ++frame) {
        LevelUp* screen = LevelUp::Instance.Get();
        if (screen && screen->IsOpen()) screen->SelectSkillButton(0);
        AdvanceFrame();
    }
    REQUIRE(SceneControl::CurrentScene == 2);
    CHECK(bot.SkillControl->GetAllSkills().size() > before);
    for (int frame = 0; frame < 10 * 60 && !bot.ClossestEnemy; ++frame) AdvanceFrame();
    CHECK(bot.ClossestEnemy);
}

namespace {
struct QuietRoom : Room {
    QuietRoom() : Room({TemplateNamed("TrainingDummy")}, "Arena_Party") {
        Scenes::NewObject("Arrival")->Add<OlderPartner>();
        Bot().SetHPAndDamage();
        Run(3);
    }
    static PlayerCoopFake& Bot() { return *PlayerCoopFake::Instance; }
};
}  // namespace

TEST_CASE_FIXTURE(QuietRoom, "The earlier partner steps out of the way of shots") {
    for (float yaw : {45, 135, 225, 315}) {
        INFO(yaw);
        constexpr Vector3 position{5.5f, 0, 2};
        Bot().OnStageStart();
        Bot().Agent->Warp(position);
        Quaternion heading = Quaternion::Euler(0, yaw, 0);
        Create(TemplateNamed("CactusBullet"), position - heading * Vector3{0, 0, 2}, heading);
        Run(0.6f);
        Vector3 sideways = heading * Vector3{1, 0, 0};
        CHECK(std::abs(Dot(Bot().object->Position() - position, sideways)) > 0.7f);
    }
}

TEST_CASE_FIXTURE(QuietRoom, "The earlier partner waits for spikes to sink before crossing them") {
    SpikeMoving* spikes = nullptr;
    constexpr float line = 2.5f, edge = line - 0.42f;
    for (int tile = 0; tile < 11; ++tile)
        spikes = Create(TemplateNamed<SpikeMoving>("SpikeMoving"), {float(tile) + 0.5f, 0, line});
    AdvanceFrames(2);
    Stage().KillAllEnemies();
    float before = 0, waited = 0;
    for (int frame = 0; frame < 20 * 60 && before < line + 1; ++frame) {
        AdvanceFrame();
        float now = Bot().object->Position().z;
        bool isOut = spikes->Spikes->LocalPosition().y > -0.1f;
        if (before < edge && now >= edge) CHECK_FALSE(isOut);
        if (isOut && now == before) waited += FrameTime();
        before = now;
    }
    CHECK(before > line);
    CHECK(waited > 0);
}
