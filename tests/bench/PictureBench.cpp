#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/picture/Camera.h"
#include "engine/picture/Light.h"
#include "engine/picture/Window.h"
#include "tests/bench/Bench.h"

// The hero, 40 enemies, 200 shots and some blasts in one room, 540 x 960, all of it in view.
BENCH(draw_room_fps, "pictures a second") {
    StartOver();
    SceneObject* eye = Scenes::NewObject("camera");
    eye->SetPosition({0, 30.64f, -25.7f});
    eye->SetRotation(Quaternion::Euler(50, 0, 0));
    eye->Add<Camera>();
    SceneObject* sun = Scenes::NewObject("sun");
    sun->SetRotation(Quaternion::Euler(60.6f, 102, 0));
    sun->tag = "MainLight";
    sun->Add<Light>();
    Create(TemplateNamed("JungleRoom"));
    Create(TemplateNamed("HeroFigure"), Vector3{0, 0, -5});
    auto somewhere = [](float height) {
        return Vector3{Chance().Range(-5.0f, 5.0f), height, Chance().Range(-7.0f, 9.0f)};
    };
    for (int i = 0; i < 40; ++i)
        Create(TemplateNamed(i % 2 ? "BeetyFigure" : "PepperFigure"), somewhere(0),
               Quaternion::Euler(0, float(i * 50), 0));
    for (int i = 0; i < 200; ++i)
        Create(TemplateNamed(i % 2 ? "HeroShot" : "EnemyShot"), somewhere(0.8f));
    for (int i = 0; i < 5; ++i) Create(TemplateNamed("TNTExplodeParticles"), somewhere(0));
    double time = 0;
    {
        Window window(false);
        AdvanceFrames(10);
        window.Paint();
        time = Milliseconds(60, [&] { window.Paint(); });
        if (const char* path = std::getenv("PICTURE")) {
            window.TakePicture();
            window.SavePictures(path);
        }
    }
    StartOver();
    return 1000 / time;
}
