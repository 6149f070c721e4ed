#include <SDL.h>
#include <doctest/doctest.h>
#include <epoxy/gl.h>

#include <set>

#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/StartOver.h"
#include "engine/canvas/Atlas.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/BuiltMesh.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Figure.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/rendering/RenderSettings.h"
#include "engine/rendering/Renderer.h"
#include "engine/rendering/Shapes.h"
#include "engine/rendering/Theme.h"
#include "engine/rendering/Trail.h"
#include "engine/rendering/Window.h"

namespace {
struct Scenery {
    Scenery() {
        StartOver();
        camera = Scenes::NewObject("camera")->Add<Camera>();
        camera->object->SetPosition({0, 10, -10});
        camera->object->SetRotation(Quaternion::Euler(45, 0, 0));
        camera->background = {0, 0, 0};
    }
    ~Scenery() {
        StartOver();
        Screen::SetPixels({1080, 1920});
    }

    Shapes* Ball(Vector3 place, Color color) {
        auto* shapes = Scenes::NewObject("ball")->Add<Shapes>();
        Shape ball;
        ball.ball = 0.5f;
        ball.glow = 1;
        ball.color = color;
        shapes->shapes = {ball};
        shapes->object->SetPosition(place);
        return shapes;
    }

    Camera* camera;
};

// One for all tests, and never deleted: graphics drivers don't free all of their memory, and the
// leak checks would blame us. The picture is 450 pixels wide, with 225 free on each side.
Window& TestWindow() {
    static auto* window = new Window(false, {900, 800});
    window->Poll();
    return *window;
}

struct Pixels {
    explicit Pixels(Renderer& picture) : bytes(picture.PaintAndRead(90, 160, 1)) {}
    // Returns the brightest channel there as 'r', 'g' or 'b', or '-' if it is dark.
    char At(Vector3 viewport) const {
        size_t x = size_t(viewport.x * 90), y = size_t((1 - viewport.y) * 160);
        const uint8_t* pixel = &bytes[(y * 90 + x) * 3];
        int peak = std::max({pixel[0], pixel[1], pixel[2]});
        return peak < 60 ? '-' : peak == pixel[0] ? 'r' : peak == pixel[1] ? 'g' : 'b';
    }
    std::vector<uint8_t> bytes;
};

SceneObject& NewCanvas() {
    SceneObject* object = Scenes::NewObject("canvas");
    object->Add<Rect>();
    object->Add<Canvas>();
    return *object;
}
Image& RedCircle() {
    auto* image = NewCanvas().Add<Image>();
    image->sprite = "Circle";
    image->color = {1, 0, 0};
    return *image;
}
}  // namespace

TEST_CASE("A camera converts world positions to the screen and back") {
    Scenery scene;
    for (bool isOrthographic : {false, true}) {
        scene.camera->isOrthographic = isOrthographic;
        Vector3 middle = scene.camera->ToViewport({0, 0, 0});
        CHECK(middle.x == doctest::Approx(0.5f));
        CHECK(middle.y == doctest::Approx(0.5f));
        CHECK(scene.camera->ToViewport({1, 0, 0}).x > 0.5f);
        CHECK(scene.camera->ToViewport({0, 0, 1}).y > 0.5f);
        Vector3 there{1.5f, 0, -2};
        Vector3 seen = scene.camera->ToViewport(there);
        CHECK(Distance(scene.camera->FromViewport(seen), there) < 1e-4f);
        CHECK(Distance(scene.camera->OnGround({seen.x, seen.y}), there) < 1e-3f);
    }
}

TEST_CASE("Objects are drawn where the camera sees them, nearer ones in front") {
    Scenery scene;
    TestWindow();
    Renderer renderer;
    Shapes* red = scene.Ball({-1, 0, 0}, {1, 0, 0});
    Shapes* green = scene.Ball({1, 0, 1}, {0, 1, 0});
    Vector3 redPlace = scene.camera->ToViewport({-1, 0, 0});
    Vector3 greenPlace = scene.camera->ToViewport({1, 0, 1});
    Vector3 nothing = scene.camera->ToViewport({-1, 0, 2});
    auto look = [&] {
        Pixels pixels(renderer);
        return std::string{pixels.At(redPlace), pixels.At(greenPlace), pixels.At(nothing)};
    };
    CHECK(look() == "rg-");
    red->material.flash = {0, 0, 1};
    red->material.glow = 1;
    green->material.color.a = 0;
    CHECK(look() == "b--");
    red->material.glow = 0;
    green->material.color.a = 0.5f;  // half transparent over black
    CHECK(look() == "rg-");
    green->material.color.a = 0;
    scene.Ball({-1, 1, -1}, {0, 0, 1});  // between the camera and the red one
    scene.Ball({-1, -1, 1}, {0, 1, 0});  // behind it
    CHECK(look() == "b--");
    red->object->SetActive(false);
    scene.camera->hiddenLayers = {"Default"};
    CHECK(look() == "---");
}

TEST_CASE("Bloom surrounds round shapes, but flat markers don't flood the ground with light") {
    Scenery scene;
    TestWindow();
    Renderer renderer;
    RenderSettings::Current().effects.bloom.isOn = true;
    Shape& shape = scene.Ball({}, {1, 0, 0})->shapes[0];
    Vector3 beside = scene.camera->ToViewport({0, 0, 0.9f});
    CHECK(Pixels(renderer).At(beside) == 'r');
    shape.ball = 0;
    for (float width : {0.2f, 1.0f, 3.0f}) {
        shape.box = {width, 0.01f, 1};
        CHECK(Pixels(renderer).At(beside) == '-');
    }
}

TEST_CASE("Worlds side by side have colours of their own") {
    Scenery scene;
    TestWindow();
    Renderer renderer;
    const char* const themes[] = {"Desert", "Snow", ""};
    for (int i = 0; i < 3; ++i) {
        Shapes* ball = scene.Ball({float(i) - 1, 0, 0}, {});
        ball->shapes[0].color = "Floor";
        ball->material.color = {0.6f, 0.6f, 0.6f};  // otherwise too bright to tell its colour
        SceneObject* world = Scenes::NewObject("world");
        ball->object->SetParent(world);
        if (*themes[i]) world->Add<LocalTheme>()->theme = themes[i];
    }
    Pixels pixels(renderer);
    std::string seen;
    for (float x : {-1.0f, 0.0f, 1.0f}) seen += pixels.At(scene.camera->ToViewport({x, 0, 0}));
    CHECK(seen == "rbg");
}

TEST_CASE("Meshes built by the game are visible only from above") {
    Scenery scene;
    auto* thing = Scenes::NewObject("thing")->Add<BuiltMesh>();
    thing->color = Color{0, 0, 1};
    thing->material.glow = 1;
    const Vector3 up = Vector3::Up();
    thing->mesh = {{{{-1, 0, -1}, up}, {{-1, 0, 1}, up}, {{1, 0, -1}, up}}, {0, 1, 2}};
    TestWindow();
    Renderer renderer;
    Vector3 there = scene.camera->ToViewport({-0.5f, 0, -0.5f});
    CHECK(Pixels(renderer).At(there) == 'b');
    std::swap(thing->mesh.triangles[0], thing->mesh.triangles[1]);
    CHECK(Pixels(renderer).At(there) == '-');
}

TEST_CASE("Clearing a full atlas in the middle of a frame can't be seen") {
    struct Filler : CanvasPart {
        void Paint(Brush&, const CanvasState&, const Rect&) const override {
            if (!std::exchange(isDone, true)) Atlas::Clear();
        }
        mutable bool isDone = false;
    };
    Scenery scene;
    TestWindow();
    Renderer renderer;
    RedCircle();
    NewCanvas().Add<Filler>();
    AdvanceFrame();
    CHECK(Pixels(renderer).At({0.5f, 0.5f, 0}) == 'r');
}

TEST_CASE("An image whose texture no camera draws shows nothing") {
    Scenery scene;
    TestWindow();
    Renderer renderer;
    RedCircle().texture = "Nobody";
    AdvanceFrame();
    auto bytes = Pixels(renderer).bytes;
    CHECK(*std::ranges::max_element(bytes) == 0);
}

TEST_CASE("A figure within the interface is up to date in the first frame that shows it") {
    Scenery scene;
    TestWindow();
    Renderer renderer;
    Shapes* ball = scene.Ball({0, 0, 100}, {1, 0, 0});
    auto* camera = Scenes::NewObject("portrait")->Add<Camera>();
    camera->object->SetPosition({0, 0, 98});
    camera->target = "Portrait";
    SceneObject& canvas = NewCanvas();
    canvas.Add<Image>()->texture = "Portrait";
    AdvanceFrame();
    auto look = [&](bool isShown) {
        canvas.SetActive(isShown);
        return Pixels(renderer).At({0.5f, 0.5f, 0});
    };
    CHECK(look(false) == '-');
    CHECK(look(true) == 'r');
    CHECK(look(false) == '-');
    ball->shapes[0].color = Color{0, 0, 1};
    CHECK(look(true) == 'b');
    camera->isStill = true;
    for (Color color : {Color{1, 0, 0}, Color{0, 1, 0}}) {  // drawn once more, then never again
        ball->shapes[0].color = color;
        CHECK(look(true) == 'r');
    }
}

TEST_CASE("The interface stays sharp when the world is drawn at a low resolution") {
    Scenery scene;
    TestWindow();
    Renderer renderer;
    scene.Ball({0, 0, -2}, {0, 1, 0});
    SceneObject* sign = Scenes::NewObject("sign", &NewCanvas());
    sign->Add<Rect>()->SetSize({240, 240});  // 100 pixels in the middle of 450
    sign->Add<Image>()->color = {1, 0, 0};
    AdvanceFrame();
    RenderSettings::quality = {.resolution = 0.5f, .samples = 1};
    for (int left : {0, 225}) {  // also between two bars
        renderer.PaintWindow(left, 0, 450, 800);
        glBindFramebuffer(GL_READ_FRAMEBUFFER, 0);
        auto countColors = [&](float height) {  // blurred edges add more
            std::vector<uint32_t> row(450);
            glReadPixels(left, int(height * 800), 450, 1, GL_RGBA, GL_UNSIGNED_BYTE, row.data());
            return std::set(row.begin(), row.end()).size();
        };
        CHECK(countColors(0.5f) == 2);
        CHECK(countColors(scene.camera->ToViewport({0, 0, -2}).y) > 2);
    }
}

TEST_CASE("A run ends the same whether it is drawn or not") {
    auto run = [](Renderer* picture) {
        Scenery scene;
        auto* effect = Scenes::NewObject("effect")->Add<ParticleEffect>();
        effect->effect.name = "TNTExplode";
        effect->object->Add<Trail>();
        auto* ball = scene.Ball({}, {1, 1, 1});
        ball->object->Add<Figure>();
        for (int frame = 0; frame < 60; ++frame) {
            effect->object->SetPosition({Chance().Range(-1.0f, 1.0f), 0, float(frame) * 0.1f});
            AdvanceFrame();
            if (picture) picture->PaintAndRead(90, 160, 1);
        }
        return std::tuple(Chance().Range(0.0f, 1.0f), effect->Time(), effect->IsPlaying());
    };
    TestWindow();
    Renderer renderer;
    CHECK(run(&renderer) == run(nullptr));
}

TEST_CASE("An effect plays for its duration or until it is stopped, and its particles live on") {
    Scenery scene;
    auto* blast = Scenes::NewObject("blast")->Add<ParticleEffect>();
    blast->effect.name = "TNTExplode";
    auto* fire = Scenes::NewObject("fire")->Add<ParticleEffect>();
    fire->effect.name = "BlazeDamageEffect";
    AdvanceFrames(30);
    CHECK_FALSE(blast->IsEmitting());
    CHECK(blast->IsPlaying());  // smoke is still there
    AdvanceFrames(90);
    CHECK_FALSE(blast->IsPlaying());
    CHECK(fire->IsEmitting());

    fire->Stop();
    CHECK(fire->IsPlaying());
    fire->speed = 0;  // as the pause menu does
    AdvanceFrames(120);
    CHECK(fire->IsPlaying());
    fire->speed = 1;
    AdvanceFrames(60);
    CHECK_FALSE(fire->IsPlaying());

    fire->SetLooping(false);
    fire->SetDuration(2);
    fire->Play();
    AdvanceFrames(110);
    CHECK(fire->IsEmitting());
    AdvanceFrames(15);
    CHECK_FALSE(fire->IsEmitting());
}

TEST_CASE("Particles disappear in time, even if their effect is destroyed while frozen") {
    Scenery scene;
    TestWindow();
    Renderer renderer;
    auto isDark = [&] {
        auto bytes = Pixels(renderer).bytes;
        return *std::ranges::max_element(bytes) == 0;
    };
    auto* blast = Scenes::NewObject("blast")->Add<ParticleEffect>();
    blast->effect.name = "TNTExplode";
    AdvanceFrames(5);
    CHECK_FALSE(isDark());
    blast->speed = 0;
    AdvanceFrame();
    CHECK_FALSE(isDark());
    blast->object->Destroy();
    AdvanceFrames(180);
    CHECK(isDark());
}

TEST_CASE("The picture leaves no single row or column of the window to itself") {
    Scenery scene;
    Window& window = TestWindow();
    auto pictureIn = [&](int width, int height) {
        SDL_SetWindowSize(SDL_GL_GetCurrentWindow(), width, height);
        window.Poll();
        Vector2 pixels = Screen::Size() * Screen::PixelsPerPoint();
        return std::pair(std::lround(pixels.x), std::lround(pixels.y));
    };
    CHECK(pictureIn(393, 700) == std::pair(393L, 700L));
    CHECK(pictureIn(394, 699) == std::pair(394L, 699L));
    CHECK(pictureIn(900, 800) == std::pair(450L, 800L));
}

TEST_CASE("Mouse and touch positions are relative to the picture, even beside bars") {
    Scenery scene;
    Window& window = TestWindow();
    auto post = [](uint32_t type, auto fill) {
        SDL_Event event{};
        event.type = type;
        fill(event);
        SDL_PushEvent(&event);
    };
    auto place = [&](uint32_t type, int x, int y) {
        post(type, [&](SDL_Event& event) {
            event.button.button = SDL_BUTTON_LEFT;
            event.button.x = x;
            event.button.y = y;
        });
        window.Poll();
        AdvanceFrame();
        return Input::Pointer() ? Input::Pointer()->position : Vector2{-9, -9};
    };
    CHECK(Distance(place(SDL_MOUSEBUTTONDOWN, 225, 799), {0, 0}) < 0.01f);
    place(SDL_MOUSEBUTTONUP, 225, 799);
    CHECK(Distance(place(SDL_MOUSEBUTTONDOWN, 562, 200), {0.75f, 0.75f}) < 0.01f);
    post(SDL_WINDOWEVENT, [](auto& event) { event.window.event = SDL_WINDOWEVENT_FOCUS_LOST; });
    CHECK(place(SDL_MOUSEMOTION, 562, 400).x > 0);
    CHECK(Input::Pointer()->isOver);  // the button may be released in another window
    CHECK(place(SDL_MOUSEMOTION, 562, 400).x < 0);
    for (SDL_FingerID finger : {7, 8})
        post(SDL_FINGERDOWN, [&](SDL_Event& event) {
            event.tfinger.fingerId = finger;
            event.tfinger.x = event.tfinger.y = 0.5f;
        });
    window.Poll();
    AdvanceFrame();
    REQUIRE(Input::Touches().size() == 2);
    CHECK(Input::Touches()[0].finger == 0);
    CHECK(Input::Touches()[1].finger == 1);
    CHECK(Distance(Input::Touches()[1].position, {0.5f, 0.5f}) < 0.01f);

    auto isMinimisedAfter = [&](SDL_WindowEventID what) {
        post(SDL_WINDOWEVENT, [&](SDL_Event& event) { event.window.event = uint8_t(what); });
        window.Poll();
        return window.IsMinimised();
    };
    CHECK_FALSE(isMinimisedAfter(SDL_WINDOWEVENT_FOCUS_LOST));
    CHECK(isMinimisedAfter(SDL_WINDOWEVENT_MINIMIZED));
    CHECK_FALSE(isMinimisedAfter(SDL_WINDOWEVENT_RESTORED));
}
