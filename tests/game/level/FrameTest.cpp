#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/rendering/Drawable.h"
#include "engine/rendering/Light.h"
#include "engine/rendering/Palette.h"
#include "game/level/LevelFrameMaker.h"
#include "game/level/StageExits.h"
#include "game/level/Weather.h"
#include "game/stage/SceneControl.h"
#include "tests/TestLog.h"
#include "tests/game/Room.h"

static std::vector<Vector3> PositionsOf(const std::string& piece) {
    std::vector<Vector3> positions;
    for (SceneObject* object : Scenes::AllObjects())
        if (object->IsActive() && object->name == piece + "(Clone)")
            positions.push_back(object->Position());
    return positions;
}

TEST_CASE("Each room is framed by its world's scenery, lit for its weather, and has one gate") {
    for (const char* world : {"Jungle", "Desert", "Snow", "City"}) {
        CAPTURE(world);
        std::string weather = world;
        std::ranges::transform(weather, weather.begin(), ::toupper);
        Room room({}, "Arena_Start", (weather + "_NIGHT").c_str());
        using Positions = std::vector<Vector3>;
        CHECK(PositionsOf(Text(world, "Start")) == Positions{{0, 0, -10}});
        CHECK(PositionsOf(Text(world, "BossEnd")) == Positions{{0, 0, 10}});
        CHECK(PositionsOf(Text(world, "Side10")) == Positions{{0, 0, -9}, {11, 0, 1}});
        CHECK(PositionsOf(Text(world, "Side8")) == Positions{{0, 0, 1}, {11, 0, 9}});
        CHECK(PositionsOf(Text(world, "Ground")).size() == 2);  // the last room has one more
        CHECK(Palette::Theme().starts_with(world));
        CHECK(Light::Main()->intensity < 0.8f);
        Color mist = Scenes::FindByTag("Fog")->Get<Drawable>()->material.GetColor("_BaseColor");
        CHECK(mist.r + mist.g + mist.b < 1.2f);
        CHECK(Scenes::FindAll<StageExit>().size() == 1);
    }
}

TEST_CASE("Frame pieces must match the weather, and match final levels where possible") {
    using enum WeatherType;
    std::vector<LevelFrameData> pieces{{"Day", {Day, DayRain}, FrameType::End},
                                       {"Castle", {Day}, FrameType::End, 0, 0, true},
                                       {"Tower", {Dusk}, FrameType::End, 0, 0, true}};
    auto first = [&](WeatherType weather, bool isFinal) -> std::string {
        auto found = LevelFrameMaker::FindAll(pieces, FrameType::End, weather, isFinal);
        return found.empty() ? "" : found.front()->PoolTag;
    };
    CHECK(first(Day, false) == "Day");
    CHECK(first(Day, true) == "Castle");
    CHECK(first(DayRain, true) == "Day");
    CHECK(first(Dusk, false) == "Tower");
    CHECK(first(Night, false) == "");
}

TEST_CASE("A wall without a length is skipped and logged") {
    TestLog log;
    std::vector<LevelFrameData> pieces{{"Point", {}, FrameType::Mid},
                                       {"Wall", {}, FrameType::Mid, 0, 6}};
    auto walls = LevelFrameMaker::FindAll(pieces, FrameType::Mid, WeatherType::Day, false);
    REQUIRE(walls.size() == 1);
    CHECK(walls[0]->PoolTag == "Wall");
    CHECK(log.lines.size() == 1);
}

TEST_CASE("A shot that hits a wall throws off dust and moss") {
    Room room;
    for (float yaw : {0.0f, 90.0f, 180.0f, 270.0f}) {
        CAPTURE(yaw);
        Create(TemplateNamed("HeroBullet"), Vector3{3.3f, 0.7f, 2.3f},
               Quaternion::Euler(0, yaw, 0));
        room.RunUntil([] { return !Scenes::FindByTag("Bullet"); });
        SceneObject* dust = Scenes::Find("WallHitParticles(Clone)");
        REQUIRE(dust);
        CHECK(Dot(dust->Forward(), Quaternion::Euler(0, yaw, 0) * Vector3{0, 0, -1}) > 0.9f);
        room.Run(3.1f);
        CHECK_FALSE(Scenes::Find("WallHitParticles(Clone)"));
    }
}

TEST_CASE("Reloading the content rebuilds the walls around the room") {
    Room room;
    Ref<SceneObject> old = Scenes::FindByTag("Gate");
    Content::Reload();
    SceneControl::Instance->ReloadScene();
    AdvanceFrames(4);
    CHECK_FALSE(old);
    CHECK(Scenes::FindByTag("Gate"));
}
