#include <doctest/doctest.h>

#include "engine/Files.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Mask.h"
#include "engine/rendering/Camera.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"
#include "tests/engine/canvas/TestCanvas.h"

class Tapped : public Component {
public:
    void Take(int amount) { total += amount; }
    void Vanish() { object->Destroy(); }
    int total = 0;
};
DESCRIBE(Tapped, Component, Take, Vanish)

static Button* PutButton(TestCanvas& test, SceneObject* parent, Vector2 offset, int amount) {
    SceneObject* object = test.Put(parent, "Button", {200, 100}, offset)->object;
    object->Add<Image>();
    auto* button = object->Add<Button>();
    button->reactions = {{parent, "Take", amount}};
    return button;
}

TEST_CASE("A tap reaches the topmost part that accepts touches") {
    TestCanvas test;
    SceneObject* page = test.Put(test.canvas, "Page", {1080, 1920})->object;
    auto* tapped = page->Add<Tapped>();
    PutButton(test, page, {}, 1);
    SceneObject* cover = test.Put(page, "Cover", {1080, 1920})->object;
    auto* group = cover->Add<CanvasGroup>();
    Button* upper = PutButton(test, page, {0, 60}, 10);
    upper->object->SetParent(cover);
    AdvanceFrame();

    test.Tap({0, 30});  // both buttons are there
    CHECK(tapped->total == 10);
    test.Tap({0, 0});
    CHECK(tapped->total == 11);
    group->isInteractable = false;  // does nothing now, but still covers the lower button
    test.Tap({0, 30});
    CHECK(tapped->total == 11);
    group->blocksTouches = false;
    test.Tap({0, 30});
    CHECK(tapped->total == 12);

    group->Show();
    cover->Add<Mask>();
    Rect::Of(*cover)->SetSize({1080, 60});  // cuts off the upper button's top
    test.Tap({0, 80});
    CHECK(tapped->total == 12);
    test.Tap({0, 25});
    CHECK(tapped->total == 22);
}

TEST_CASE("Only a press and a release on the same button count as a click") {
    TestCanvas test;
    SceneObject* page = test.Put(test.canvas, "Page", {1080, 1920})->object;
    auto* tapped = page->Add<Tapped>();
    PutButton(test, page, {0, 200}, 1);
    PutButton(test, page, {0, -200}, 10);
    AdvanceFrame();

    test.Press({0, 200});
    test.Lift({0, -200});
    CHECK(tapped->total == 0);
    test.Press({0, 200}, 0);  // two fingers on two buttons
    test.Press({0, -200}, 1);
    test.Lift({0, 200}, 0);
    CHECK(tapped->total == 1);
    test.Lift({0, -200}, 1);
    CHECK(tapped->total == 11);
    // A press and a release between two frames are a tap too.
    Input::PostTouch(0, {0.5f, 0.6f}, true);
    Input::PostTouch(0, {0.5f, 0.6f}, false);
    AdvanceFrame();
    CHECK(tapped->total == 12);
    // Doing so twice makes two taps.
    for (bool isDown : {true, false, true, false}) Input::PostTouch(0, {0.5f, 0.6f}, isDown);
    AdvanceFrame();
    AdvanceFrame();
    CHECK(tapped->total == 14);
}

TEST_CASE("Quick taps that closed something don't press a price beneath it") {
    TestCanvas test;
    SceneObject* page = test.Put(test.canvas, "Page", {1080, 1920})->object;
    auto* tapped = page->Add<Tapped>();
    Button* price = PutButton(test, page, {}, 100);
    price->ignoresHastyTaps = true;
    PutButton(test, page, {0, 200}, 10);
    SceneObject* cover = test.Put(page, "Cover", {200, 100})->object;
    cover->Add<Tapped>();
    PutButton(test, cover, {}, 0)->reactions = {{cover, "Vanish", {}}, {page, "Take", 1}};
    AdvanceFrame();

    for (int tap = 0; tap < 10; ++tap) {
        test.Tap({float(tap % 3) * 10, 0});
        AdvanceFrames(tap);
    }
    CHECK(tapped->total == 1);
    SUBCASE("whoever taps on for a second means the price") {
        test.Tap({});
        CHECK(tapped->total == 101);
    }
    SUBCASE("elsewhere, taps count at once, and so do repeated ones") {
        test.Tap({0, 200});
        test.Tap({});
        CHECK(tapped->total == 111);
        test.Tap({});
        CHECK(tapped->total == 211);
    }
}

TEST_CASE("A button may destroy its page") {
    TestCanvas test;
    SceneObject* page = test.Put(test.canvas, "Page", {1080, 1920})->object;
    page->Add<Tapped>();
    Button* button = PutButton(test, page, {}, 1);
    button->reactions = {{page, "Vanish", {}}, {page, "Take", 1}};
    AdvanceFrame();
    test.Tap({});
    CHECK(Scenes::Find("Page") == nullptr);
}

TEST_CASE("A button without a target calls the nearest candidate above it, or the only one") {
    TestCanvas test;
    SceneObject* popup = test.Put(test.canvas, "Popup", {800, 800})->object;
    Button* button = PutButton(test, popup, {}, 1);
    button->reactions[0].target = {};
    auto* near = popup->Add<Tapped>();
    auto* far = test.Put(test.canvas, "Far", {100, 100})->object->Add<Tapped>();
    button->Click();
    near->Destroy();
    button->Click();
    CHECK(near->total == 1);
    CHECK(far->total == 1);
    auto* other = test.Put(test.canvas, "Other", {100, 100})->object->Add<Tapped>();
    TestLog log;
    button->Click();  // two candidates: neither is called
    CHECK(far->total == 1);
    CHECK(log.lines.size() == 1);
    button->reactions[0].target = far->object;
    far->object->Destroy();
    button->Click();  // a target that was named and is gone isn't replaced
    CHECK(other->total == 0);
}

TEST_CASE("A key presses its button, unless something covers it") {
    TestCanvas test;
    auto* counter = test.canvas->Add<Tapped>();
    PutButton(test, test.canvas, {}, 1)->key = Key::Escape;
    auto press = [] {
        for (bool isDown : {true, false}) {
            Input::PostKey(Key::Escape, isDown);
            AdvanceFrame();
        }
    };
    press();
    CHECK(counter->total == 1);
    test.Put(test.canvas, "Popup", {800, 800})->object->Add<Image>();
    press();
    CHECK(counter->total == 1);
}

TEST_CASE("A nested canvas is sorted by its own order, and fades with its parents") {
    TestCanvas test;
    SceneObject* page = test.Put(test.canvas, "Page", {1080, 1920})->object;
    auto* tapped = page->Add<Tapped>();
    auto* group = page->Add<CanvasGroup>();
    SceneObject* inner = test.Put(page, "Inner", {10, 10}, {300, 0})->object;
    inner->Add<Canvas>()->sortingOrder = 1;
    PutButton(test, inner, {}, 1)->reactions[0].target = page;
    PutButton(test, page, {}, 10);
    AdvanceFrame();
    CHECK(Rect::Of(*inner)->Size() == Vector2{1080, 1920});

    test.Tap({});
    CHECK(tapped->total == 1);
    group->Hide();
    test.Tap({});
    CHECK(tapped->total == 1);
}

TEST_CASE("An input script can tap with two fingers") {
    TestCanvas test;
    SceneObject* page = test.Put(test.canvas, "Page", {1080, 1920})->object;
    auto* tapped = page->Add<Tapped>();
    PutButton(test, page, {0, 480}, 1);
    PutButton(test, page, {0, -480}, 10);
    REQUIRE(WriteFile(TestFolder() + "/fingers.txt",
                      "2 touch 0.5 0.75 down\n3 touch 0.5 0.25 down 1\n"
                      "4 touch 0.5 0.75 up\n5 touch 0.5 0.25 up 1\n"));
    Input::PlayScript(TestFolder() + "/fingers.txt");
    AdvanceFrames(4);
    CHECK(tapped->total == 1);
    AdvanceFrames(2);
    CHECK(tapped->total == 11);
}

TEST_CASE("A canvas in the world can be tapped, and screen positions match world positions") {
    TestCanvas test;
    auto* camera = Scenes::NewObject("Camera")->Add<Camera>();
    camera->object->SetPosition({0, 10, -10});
    camera->object->SetRotation(Quaternion::Euler(45, 0, 0));
    SceneObject* sign = Scenes::NewObject("Sign");
    sign->Add<Rect>();
    sign->Add<Canvas>()->isInWorld = true;
    sign->SetPosition({1, 0, 2});
    sign->SetRotation(Quaternion::Euler(60, 20, 0));
    sign->SetLocalScale({0.01f, 0.01f, 0.01f});
    auto* tapped = sign->Add<Tapped>();
    Button* button = PutButton(test, sign, {80, 0}, 1);
    Rect* corner = test.Put(test.canvas, "Corner", {}, {-100, -200}, Vector2{1, 1});
    AdvanceFrame();

    auto tapAt = [&](Vector3 place) {
        Vector3 projected = camera->ToViewport(place);
        test.Tap({(projected.x - 0.5f) * 1080, (projected.y - 0.5f) * 1920});
    };
    tapAt(button->object->Position() + sign->Right() * 0.9f);
    CHECK(tapped->total == 1);
    tapAt(button->object->Position() + sign->Right() * 1.1f);
    CHECK(tapped->total == 1);

    // A world object at the position of a UI element appears at that element on the screen.
    Vector3 projected = camera->ToScreen(corner->object->Position());
    CHECK(Distance(Vector2{projected.x, projected.y}, Vector2{980, 1720}) < 0.5f);
}
