#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/rendering/Light.h"
#include "engine/rendering/RenderSettings.h"
#include "engine/sound/SoundLog.h"
#include "game/level/NavmeshSwitcher.h"
#include "game/level/Weather.h"
#include "game/level/WeatherController.h"
#include "game/level/WeatherParts.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"
#include "tests/game/Room.h"
#include "tests/game/level/BeginRun.h"

static int64_t CountLitLamps() {
    return std::ranges::count_if(Scenes::FindAll<OnSceneWeatherObject>(),
                                 [](auto* part) { return part->object->name == "Shine"; });
}

TEST_CASE("Lamps are lit at night, even if a day level has put them out before") {
    BeginRun run({"JUNGLE_NIGHT", "JUNGLE", "JUNGLE_NIGHT"});
    int64_t burning = CountLitLamps();
    CHECK(burning > 0);
    run.LoadNextLevel();
    CHECK(CountLitLamps() == 0);
    run.LoadNextLevel();
    CHECK(CountLitLamps() == burning);
}

TEST_CASE(
    "An old street lamp flickers in each level, even if the last one ended while it was dark") {
    GamesparksData::LevelData night;
    night.LevelName = "Arena_Start";
    night.WeatherID = "CITY_NIGHT";
    GamesparksData::ChapterData city;
    city.PoolTag = "W5_";
    city.LevelFrameConfig = 5;
    city.Levels.assign(2, night);
    BeginRun run(city);
    for (int level = 0; level < 2; ++level) {
        AdvanceFrames(10);
        auto* lamp = Scenes::FindFirst<CityPoleLight>();
        REQUIRE(lamp);
        const float& alpha = lamp->object->Get<Drawable>()->material.color.a;
        CHECK(alpha == 1);
        for (int frame = 0; frame < 600 && alpha > 0.5f; ++frame) AdvanceFrame();
        CHECK(alpha < 0.5f);
        if (level == 0) run.LoadNextLevel();
    }
}

TEST_CASE("Palms sway out of step, also when they are used again") {
    StartOver();
    SceneObject* palms = Scenes::NewObject("Palms");
    for (float x : {0.0f, 3.0f}) Create(TemplateNamed("Palm"), {x, 0, 0}, {}, palms);
    auto pose = [&](size_t palm) {
        return palms->Children()[palm]->FindChild("Crown")->LocalRotation();
    };
    for (bool isShown : {true, false, true}) {
        palms->SetActive(isShown);
        AdvanceFrames(30);
        CHECK(pose(0) != pose(1));
    }
    StartOver();
}

TEST_CASE("A level sets its weather only once; unknown weather is logged, and no gate is built") {
    TestLog log;
    BeginRun run({"JUNGLE", "JUNGLE_HAIL"});
    WeatherSystemControl& weather = *WeatherSystemControl::Instance;
    float byDay = Light::Main()->intensity;
    weather.InitializeWeather(*weather.Find("JUNGLE_NIGHT"));
    CHECK(Light::Main()->intensity == byDay);
    run.LoadNextLevel();
    CHECK_FALSE(Scenes::FindByTag("Gate"));
    CHECK(std::ranges::any_of(
        log.lines, [](const std::string& line) { return line.find("JUNGLE_HAIL") != line.npos; }));
}

TEST_CASE("Lightning lights up the room, then leaves it as dark as before") {
    BeginRun run({"JUNGLE_NIGHTRAIN"});
    const Color& sky = RenderSettings::Current().skyColor;
    const Color dark = sky;
    SoundLog::Clear();
    for (int i = 0; i < 60 * 30 && SoundLog::Count("Thunderstorm") == 0; ++i) AdvanceFrame();
    AdvanceFrames(4);
    CHECK(sky.g > dark.g + 0.1f);
    AdvanceFrames(60);
    CHECK(sky == dark);
    CHECK(Light::Main()->intensity < 0.5f);
}

TEST_CASE("A scene with its own weather shows only the objects meant for that time of day") {
    StartOver();
    Content::SetFolder(TestFolder() + "/weather");
    WriteFile(Content::Folder() + "/scenes/Cinematic.json", R"({"children": {
        "Sun": {"tag": "MainLight", "components": {"Light": {}}},
        "Lantern": {"components": {"SceneWeatherObject": {"weatherEnableData": [{"type": "DAY", "enabled": false}]}}},
        "Tree": {"components": {"SceneWeatherObject": {"weatherEnableData": [{"type": "NIGHT", "enabled": false}]}}},
        "Unset": {"components": {"WeatherController": {"_Enabled": true}}},
        "Weather": {"components": {"WeatherController": {"_Enabled": true, "defaultConfig": {
            "MainLightColor": {"Red": 255, "Blue": 51, "Alpha": 255}, "ambientColor": {"Green": 255}}}}}
    }})");
    Content::Reload();
    Scenes::Load("Cinematic");
    AdvanceFrames(2);
    CHECK(Light::Main()->color == Color{1, 0, 0.2f, 1});
    RenderSettings::Current().ambientColor = {};
    AdvanceFrame();
    CHECK(RenderSettings::Current().ambientColor == Color{0, 1, 0, 0});
    CHECK_FALSE(Scenes::Find("Lantern"));
    CHECK(Scenes::Find("Tree"));
    StartOver();
    Content::SetFolder("");
}

TEST_CASE("After a win, only the navmesh on the hero's side of the switch is active") {
    Room room;
    std::map<std::string, SceneObject*> grounds;
    for (auto kind :
         {Enumerations::NavmeshSurfaceType::Level, Enumerations::NavmeshSurfaceType::Prefab}) {
        auto* surface = Scenes::NewObject("Surface")->Add<::NavmeshSurfaceType>();
        surface->_navmeshSurface = kind;
        surface->_navmeshSurfaceObject = Scenes::NewObject(std::string(NameOf(kind)));
        grounds[std::string(NameOf(kind))] = surface->_navmeshSurfaceObject.Get();
    }
    Scenes::NewObject("Switch")->Add<NavmeshSwitcher>()->Init();
    auto isOnlyActiveGround = [&](const char* ground, float z) {
        room.Hero().object->SetPosition({5.5f, 0, z});
        AdvanceFrames(2);
        return grounds["Level"]->IsActive() == (std::string(ground) == "Level") &&
               grounds["Prefab"]->IsActive() == (std::string(ground) == "Prefab");
    };
    CHECK(isOnlyActiveGround("Prefab", 3));
    CHECK(isOnlyActiveGround("Level", -3));
    EnemyBehavior* enemy = room.Put("Beety");
    room.Stage().InitializeLevelParameters();
    CHECK(isOnlyActiveGround("Level", 3));
    enemy->object->Destroy();
}
