#include "engine/Input.h"
#include "engine/canvas/Label.h"
#include "engine/rendering/BuiltMesh.h"
#include "engine/sound/SoundLog.h"
#include "game/menu/map/PlanetPathCreator.h"
#include "game/menu/map/PlanetSystemControler.h"
#include "game/menu/map/SpaceShip.h"
#include "game/services/LocalizationController.h"
#include "game/stage/SceneControl.h"
#include "tests/game/menu/map/VeteranPlayer.h"

using GamesparksData::PlayerData;

namespace {
class PlanetMap : public VeteranPlayer {
public:
    static bool IsOpen() { return Scenes::ActiveName() == "NewMapScene"; }
    static void Open() {
        Input::PostTap("WorldScreen/Corners/Planets");
        AdvanceFrames(60);
        REQUIRE(IsOpen());
    }
    // As after a run that unlocked that chapter.
    static void FlyTo(int chapter) {
        GameSettings::ChapterToPlayID = PlayerData.MapProgress.Chapter = chapter;
        GameSettings::AutoCameraMoveOnPlanetMap = true;
        SceneControl::Instance->LoadMenuScene();
        AdvanceFrames(5);
        REQUIRE(IsOpen());
    }
    static PlanetSystemControler& Map() { return *PlanetSystemControler::Instance; }
    static SceneObject& Ship() { return *Scenes::Find("Ship"); }
    static bool IsLocked(const PlanetOnMap& planet) {
        return planet.object->FindChild("Stuff/Plate/Lock")->IsActive();
    }
    static bool IsBackShown() { return Scenes::Find("Back") != nullptr; }
    static void TapScreen() {
        for (bool isDown : {true, false}) {
            Input::PostTouch(0, {0.5f, 0.5f}, isDown);
            AdvanceFrame();
        }
    }
    static int FramesToMenu() {
        int frames = 0;
        while (IsOpen() && frames < 1200) AdvanceFrame(), ++frames;
        CHECK(Scenes::ActiveName() == "MenuScene");
        return frames;
    }
};
}  // namespace

TEST_CASE("The home page leads to the planet map and back") {
    PlanetMap session;
    session.Open();
    const PlanetSystemControler& map = session.Map();
    REQUIRE(map.PlanetOnMapList.size() == 5);
    for (size_t i = 0; i < 5; ++i) {
        Vector2 sides = map.PlanetSphereXDelimeter;
        Vector3 place = map.PlanetOnMapList[i]->PositionOnRoad();
        CHECK(place == Vector3{i % 2 ? sides.x : sides.y, 0, float(i) * map.PlanetDistance});
    }
    for (auto* road : Scenes::FindAll<PlanetPathCreator>())  // they swing out first, then across
        CHECK(road->path[0].x * road->path[1].x > 0);
    CHECK(map.CurrentPlanet == map.PlanetOnMapList[4]);
    CHECK_FALSE(map.NextPlanet);
    CHECK(session.Ship().Position() == map.CurrentPlanet->PositionOnRoad());
    SUBCASE("with the button, pressed twice") {
        Input::PostTap("Back");
        AdvanceFrame();
        Input::PostTap("Back");
    }
    SUBCASE("with the Escape key") {
        Input::PostKey(Key::Escape, true);
    }
    CHECK(session.FramesToMenu() < 60);
    CHECK_FALSE(GameSettings::FromPlanetMapToMenuScene);
    AdvanceFrames(60);
    session.Open();
}

TEST_CASE("The ship flies to the newly unlocked chapter, then the menu returns") {
    PlanetMap session;
    session.FlyTo(4);
    const PlanetSystemControler& map = session.Map();
    CHECK(map.CurrentPlanet == map.PlanetOnMapList[2]);
    CHECK(map.NextPlanet == map.PlanetOnMapList[3]);
    CHECK_FALSE(session.IsBackShown());
    Vector3 start = map.CurrentPlanet->PositionOnRoad(), goal = map.NextPlanet->PositionOnRoad();
    CHECK(session.Ship().Position() == start);
    auto fill = [&] {
        float part = 1;
        for (auto* road : Scenes::FindAll<BuiltMesh>()) part = std::min(part, road->material.part);
        return part;
    };
    CHECK(fill() == 0);
    AdvanceFrames(150);
    CHECK(fill() > 0.2f);
    CHECK(fill() < 0.9f);
    Ref<SceneObject> burst = map.NextPlanet->object->FindChild("Stuff/Burst");
    CHECK_FALSE(burst->IsActive());
    CHECK(session.IsLocked(*map.NextPlanet));
    while (!burst->IsActive() && session.IsOpen()) AdvanceFrame();
    REQUIRE(session.IsOpen());
    CHECK(map.NextPlanet->object->FindChild("Stuff/Glow")->IsActive());
    AdvanceFrames(30);
    CHECK_FALSE(session.IsLocked(*map.NextPlanet));
    CHECK(Distance(session.Ship().Position(), goal) < 0.6f);
    CHECK(fill() == 1);
    CHECK(GameSettings::FromPlanetMapToMenuScene);
    session.FramesToMenu();
    CHECK(SoundLog::Count("MapTransition") == 1);
    CHECK(SoundLog::Count("UnlockPlanet") == 1);
    SceneControl::Instance->LoadMenuScene();  // after the next run
    AdvanceFrames(5);
    CHECK(Scenes::ActiveName() == "MenuScene");
}

TEST_CASE("The planet map always leads back to the menu, whatever the chapter") {
    PlanetMap session;
    for (int chapter : {0, 1, 2, 5, 6, 7, 40}) {
        CAPTURE(chapter);
        session.FlyTo(chapter);
        CHECK(session.FramesToMenu() < 480);

        session.FlyTo(chapter);  // skipped by tapping
        for (int i = 0; i < 3; ++i) session.TapScreen();
        CHECK(session.FramesToMenu() < 60);

        for (bool isSignedIn : {true, false}) {
            GameSettings::ChapterToPlayID = chapter;
            GameSettings::AutoCameraMoveOnPlanetMap = !isSignedIn;
            GamesparksAuthenticationManager::GamesparksInitialized = isSignedIn;
            Scenes::Load("NewMapScene");
            AdvanceFrames(30);
            Input::PostTap("Back");
            CHECK(session.FramesToMenu() < 60);
        }
        GamesparksAuthenticationManager::GamesparksInitialized = true;
    }
}

TEST_CASE("Planet names follow the language, and only locked planets show a lock") {
    PlanetMap session;
    PlayerData.MapProgress.Chapter = GameSettings::ChapterToPlayID = 3;
    session.Open();
    const auto& planets = session.Map().PlanetOnMapList;
    for (size_t i = 0; i < planets.size(); ++i) CHECK(session.IsLocked(*planets[i]) == (i > 2));
    Label& name = *planets[3]->object->FindChild("Stuff/Plate/Texts/Name")->Get<Label>();
    CHECK(name.GetText() == "Snow");
    LocalizationController::SetLanguage(LanguageCodes::DE);
    CHECK(name.GetText() == "Schnee");
    LocalizationController::SetLanguage(LanguageCodes::EN);
}
