#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/picture/Window.h"
#include "tests/bench/Bench.h"

static double PicturesASecond() {
    Window window(false);
    AdvanceFrames(10);
    window.Paint();
    double time = Milliseconds(60, [&] { window.Paint(); });
    if (const char* path = std::getenv("PICTURE")) {
        window.TakePicture();
        window.SavePictures(path);
    }
    return 1000 / time;
}

// The menu's map with all its worlds at once; the home page shows two of them.
BENCH(draw_map_fps, "pictures a second of one core") {
    StartOver();
    Scenes::Load("GalleryMap");
    AdvanceFrame();
    double result = PicturesASecond();
    StartOver();
    return result;
}

// The hero, 40 enemies, 200 shots and some blasts in one room, 540 x 960, all of it in view.
BENCH(draw_room_fps, "pictures a second of one core") {
    StartOver();
    Scenes::Load("GalleryJungle");
    AdvanceFrame();
    auto somewhere = [](float height) {
        return Vector3{Chance().Range(0.5f, 10.5f), height, Chance().Range(1.0f, 17.0f)};
    };
    for (int i = 0; i < 40; ++i)
        Create(TemplateNamed(i % 2 ? "BeetyFigure" : "PepperFigure"), somewhere(0),
               Quaternion::Euler(0, float(i * 50), 0));
    for (int i = 0; i < 200; ++i)
        Create(TemplateNamed(i % 2 ? "HeroShot" : "EnemyShot"), somewhere(0.8f));
    for (int i = 0; i < 5; ++i) Create(TemplateNamed("TNTExplodeParticles"), somewhere(0));
    double result = PicturesASecond();
    StartOver();
    return result;
}
