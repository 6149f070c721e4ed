#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/Recognizers.h"
#include "engine/rendering/Shapes.h"
#include "game/menu/map/MapCameraMove.h"
#include "game/menu/map/PlanetSystemControler.h"

namespace {
struct Fresh {
    Fresh() { StartOver(); }
};

// Six planets, ten units apart.
struct PlanetMap : Fresh {
    PlanetMap() {
        ship->SetPosition({0, 0, 25});
        map->PlanetDistance = 10;
        map->NumOfPlanets = 6;
        PlanetSystemControler::Instance = map;
        map->object->SetActive(false);  // no planets are built here
        camera->Add<DragRecognizer>();
        move = camera->Add<MapCameraMove>();
        move->_targetToFollow = ship;
        move->_spaceBackgroundMesh = space;
        AdvanceFrame();
    }
    float CameraZ() const { return camera->Position().z; }
    // Returns how far the camera glides on after the swipe.
    float Fling(float points) {
        for (bool isDown : {true, false}) {
            Input::PostTouch(0, {0.5f, 0.5f}, isDown);
            if (!isDown) move->OnDrag({DragPhase::Updated, {0, points}, {}});
            AdvanceFrame();
        }
        float before = CameraZ();
        AdvanceFrames(120);
        return CameraZ() - before;
    }
    SceneObject* ship = Scenes::NewObject("Ship");
    Shapes* space = Scenes::NewObject("Space")->Add<Shapes>();
    PlanetSystemControler* map = Scenes::NewObject("Map")->Add<PlanetSystemControler>();
    SceneObject* camera = Scenes::NewObject("Camera");
    MapCameraMove* move = nullptr;
};
}  // namespace

TEST_CASE("The planet camera follows the finger up to a top speed, and springs back at its ends") {
    PlanetMap planets;
    CHECK(planets.CameraZ() == 20);
    CHECK(planets.Fling(0) == 0);
    float gentle = planets.Fling(5), hasty = planets.Fling(15);
    CHECK(gentle < -2);
    CHECK(hasty < gentle * 2);
    planets.camera->SetPosition({0, 0, 44});
    planets.Fling(900);
    CHECK(planets.CameraZ() == doctest::Approx(7.4f).epsilon(0.05));
    planets.camera->SetPosition({0, 0, 49});  // beyond the limit at the last planet
    AdvanceFrames(2);
    planets.Fling(-10);
    CHECK(planets.CameraZ() == doctest::Approx(45).epsilon(0.01));

    planets.map->AutoCameraMovement = true;
    planets.ship->SetPosition({0, 0, 31});
    planets.move->OnDrag({DragPhase::Updated, {0, 30}, {}});
    AdvanceFrame();
    CHECK(planets.CameraZ() == 26);
}

TEST_CASE("Space changes colour as the camera moves, one channel at a time") {
    PlanetMap planets;
    auto color = [&] { return planets.space->material.GetColor("Color_969B96F8"); };
    Color before = color();
    planets.camera->SetPosition({0, 0, 20.9f});
    AdvanceFrame();
    CHECK(color() == before);
    planets.camera->SetPosition({0, 0, 21.1f});
    AdvanceFrame();
    CHECK(color().r > before.r);
    CHECK(color().g == before.g);
    for (int i = 0; i < 200; ++i) planets.move->SetBackGroundColor();
    for (float channel : {color().r, color().g, color().b}) {
        CHECK(channel > 0.05f);
        CHECK(channel < 0.38f);
    }
}
