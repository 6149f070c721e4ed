#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/canvas/Atlas.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/DropDown.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Joystick.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Recognizers.h"
#include "engine/canvas/ScrollView.h"
#include "engine/canvas/Slider.h"
#include "engine/canvas/TextField.h"
#include "engine/canvas/Toggle.h"
#include "tests/engine/canvas/TestCanvas.h"

static void Move(Vector2 from, Vector2 to, int frames) {
    TestCanvas::Press(from);
    for (int i = 1; i <= frames; ++i)
        TestCanvas::Press(from + (to - from) * (float(i) / float(frames)));
}

TEST_CASE("A list follows the finger, glides on, and springs back from its end") {
    TestCanvas test;
    SceneObject* view = test.Put(test.canvas, "View", {400, 600})->object;
    view->Add<Image>();
    auto* scroll = view->Add<ScrollView>();
    Rect* content = test.Put(view, "Content", {400, 1600}, {}, Vector2{0.5f, 1});
    content->SetPivot({0.5f, 1});
    scroll->content = content;
    AdvanceFrame();
    CHECK(scroll->Position().y == doctest::Approx(1));

    Move({0, -200}, {0, 100}, 10);
    CHECK(content->Offset().y == doctest::Approx(270));  // the first 30 of 300 started the drag
    test.Lift({0, 100});
    AdvanceFrames(5);
    float gliding = content->Offset().y;
    CHECK(gliding > 300);
    AdvanceFrames(300);
    CHECK(content->Offset().y > gliding + 50);
    CHECK(content->Offset().y < 1000.1f);
    CHECK(scroll->velocity == Vector2{});

    scroll->SetPosition({0, 1});
    Move({0, 0}, {0, -250}, 10);  // it resists being pulled past the top
    CHECK(content->Offset().y < -50);
    CHECK(content->Offset().y > -200);
    CHECK(scroll->Position().y > 1);
    test.Lift({0, -250});
    AdvanceFrames(120);
    CHECK(std::abs(content->Offset().y) < 0.01f);

    content->SetHeight(200);  // shorter than the view: it stays at the top
    AdvanceFrames(60);
    CHECK(scroll->Position().y == 1);
    content->SetOffset({0, 50});
    CHECK(scroll->Position().y < 0);
}

TEST_CASE("A list that is dragged with two fingers doesn't jump between them") {
    TestCanvas test;
    SceneObject* view = test.Put(test.canvas, "View", {400, 600})->object;
    view->Add<Image>();
    Rect* content = test.Put(view, "Content", {400, 1600});
    view->Add<ScrollView>()->content = content;
    for (float moved = 0; moved < 200; moved += 20) {
        for (int finger : {0, 1}) {
            float before = content->Offset().y;
            test.Press({0, moved - (finger == 0 ? 250.0f : 0.0f)}, finger);
            CHECK(std::abs(content->Offset().y - before) < 50);
        }
    }
    CHECK(content->Offset().y > 100);

    test.Lift({0, -70}, 0);  // the other one goes on
    AdvanceFrames(300);
    float before = content->Offset().y;
    for (float moved = 180; moved <= 280; moved += 20) test.Press({0, moved}, 1);
    CHECK(content->Offset().y > before + 70);
}

TEST_CASE("The joystick outputs what its thumb shows, and can be released") {
    TestCanvas test;
    SceneObject* area = test.Put(test.canvas, "Joystick", {1080, 1000}, {0, -400})->object;
    area->SetActive(false);
    Rect* base = test.Put(area, "Base", {260, 260}, {0, -200});
    base->object->SetLocalScale({2, 2, 1});
    Rect* thumb = test.Put(base->object, "Thumb", {100, 100});
    auto* stick = area->Add<Joystick>();
    stick->base = base;
    stick->thumb = thumb;
    area->SetActive(true);
    AdvanceFrame();

    test.Press({200, -300});
    CHECK(stick->Horizontal() == 0);  // the base has moved to the finger
    test.Press({200 + 50, -300});     // half the thumb's range, at twice the scale
    CHECK(stick->Horizontal() == doctest::Approx(0.5f));
    CHECK(thumb->Offset().Length() == doctest::Approx(25));
    test.Press({200 + 900, -300 + 900});
    CHECK(thumb->Offset().Length() == doctest::Approx(50));
    CHECK(Input::IsScreenTouched());
    stick->Center();
    AdvanceFrame();
    CHECK(stick->Horizontal() == 0);  // although the finger is still down
    test.Lift({0, 0});
    AdvanceFrame();
    CHECK_FALSE(Input::IsScreenTouched());
    CHECK(base->Offset() == Vector2{0, -200});

    test.Press({200, -300});
    test.Press({200 + 50, -300});
    stick->SetEnabled(false);  // as the game does between two rooms
    CHECK(stick->Horizontal() == 0);
    AdvanceFrame();
    stick->SetEnabled(true);
    AdvanceFrame();
    CHECK(stick->Horizontal() == doctest::Approx(0.5f));
    stick->SetEnabled(false);
    test.Lift({250, -300});
    stick->SetEnabled(true);
    AdvanceFrame();
    CHECK(stick->Horizontal() == 0);

    Input::PostKey(Key::W, true);
    Input::PostKey(Key::Left, true);
    AdvanceFrame();
    CHECK(stick->Vertical() == doctest::Approx(0.7071f));
    CHECK(stick->Horizontal() == doctest::Approx(-0.7071f));
    CHECK(Input::IsScreenTouched());
    CHECK(Input::Touches().empty());
    stick->SetEnabled(false);
    CHECK(stick->Vertical() == 0);
}

class Counter : public Component {
public:
    void CountDrag(const DragGesture& gesture) {
        phases += std::to_string(int(gesture.phase));
        totalMove += gesture.move;
    }
    void CountTap(Vector2) { ++taps; }
    std::string phases;
    Vector2 totalMove;
    int taps = 0;
};

TEST_CASE("Recognisers tell drags from taps, and can be disabled") {
    TestCanvas test;
    auto* drag = test.canvas->Add<DragRecognizer>();
    auto* tap = test.canvas->Add<TapRecognizer>();
    auto* counter = test.canvas->Add<Counter>();
    drag->dragged.Add(counter, &Counter::CountDrag);
    tap->tapped.Add(counter, &Counter::CountTap);
    AdvanceFrame();

    test.Tap({});
    CHECK(counter->phases.empty());
    CHECK(counter->taps == 1);
    Move({0, 0}, {90, 0}, 3);
    AdvanceFrame();  // the finger rests
    test.Lift({90, 0});
    CHECK(counter->phases == "12223");
    CHECK(counter->totalMove.x == doctest::Approx(90));
    CHECK(counter->taps == 1);
    drag->SetEnabled(false);
    Move({0, 0}, {90, 0}, 3);
    drag->SetEnabled(true);  // a drag that began before does not count
    Move({90, 0}, {0, 0}, 3);
    CHECK(counter->phases == "12223");
}

TEST_CASE("A text field accepts every language, and keeps its key presses from the game") {
    TestCanvas test;
    SceneObject* object = test.Put(test.canvas, "Field", {400, 80})->object;
    object->Add<Image>();
    auto* field = object->Add<TextField>();
    field->label = test.Put(object, "Text", {400, 80})->object->Add<Label>();
    field->limit = 4;
    AdvanceFrame();
    test.Tap({});
    CHECK(field->IsFocused());
    Input::PostText("Жы");
    Input::PostKey(Key::W, true);
    AdvanceFrame();
    CHECK_FALSE(Input::IsScreenTouched());  // W is a letter now
    Input::PostText("한글\t!");
    AdvanceFrame();
    CHECK(field->GetText() == "Жы한글");
    for (const char* shorter : {"Жы한", "Жы"}) {  // the key is held
        Input::PostKey(Key::Backspace, true);
        AdvanceFrame();
        CHECK(field->label->GetText() == shorter);
    }
    test.Tap({0, 500});
    CHECK_FALSE(field->IsFocused());
    CHECK(Input::IsScreenTouched());
}

TEST_CASE("Text in every alphabet can be capitalised") {
    CHECK(ToUpper("x20 größer čšžđ œuvre Привет, ёж ısı 金") ==
          "X20 GRÖẞER ČŠŽĐ ŒUVRE ПРИВЕТ, ЁЖ ISI 金");
}

TEST_CASE("A number counts up or down within its text, until another text replaces it") {
    TestCanvas test;
    Label* label = test.Put(test.canvas, "Amount", {200, 100})->object->Add<Label>();
    label->SetText("x240 coins");
    AdvanceFrame();
    label->CountTo(40);
    AdvanceFrames(30);
    CHECK(label->GetText() == "x130 coins");
    AdvanceFrames(40);
    CHECK(label->GetText() == "x40 coins");
    label->CountTo(1000);
    AdvanceFrames(5);
    label->SetText("Free");
    AdvanceFrames(70);
    CHECK(label->GetText() == "Free");
    label->SetText("x5");
    label->CountTo(70);
    AdvanceFrames(30);
    label->object->SetActive(false);  // while its page is hidden, it can't count on
    CHECK(label->GetText() == "x70");
}

TEST_CASE("Growing, shaking and rising are only visual, and end exactly at the resting position") {
    TestCanvas test;
    SceneObject* sign = test.Put(test.canvas, "Sign", {100, 100})->object;
    sign->Add<Image>();
    auto shown = [&] {  // from the left to the right edge
        Brush brush = test.canvas->Get<Canvas>()->Paint(1, {1080, 1920});
        auto x = [](const CanvasVertex& corner) { return corner.place.x; };
        auto [left, right] = std::ranges::minmax(brush.vertices, {}, x);
        return std::pair(left.place.x, right.place.x);
    };
    CanvasMotion::Grow(*sign);
    AdvanceFrames(2);
    CHECK(shown().second < 30);
    AdvanceFrames(10);
    CHECK(shown().second > 51);
    CanvasMotion::Shake(*sign);
    CanvasMotion::Rise(*sign, 0.1f);
    CHECK(sign->LocalPosition() == Vector3{});
    CHECK(Rect::Of(*sign)->Size() == Vector2{100, 100});
    AdvanceFrames(30);
    CHECK(shown() == std::pair(-50.0f, 50.0f));
}

TEST_CASE("A card that turns over changes its face while it is edge-on") {
    TestCanvas test;
    SceneObject* card = test.Put(test.canvas, "Card", {200, 100})->object;
    card->Add<Image>();
    auto width = [&] {
        Brush brush = test.canvas->Get<Canvas>()->Paint(1, {1080, 1920});
        auto x = [](const CanvasVertex& corner) { return corner.place.x; };
        auto [left, right] = std::ranges::minmax(brush.vertices, {}, x);
        return right.place.x - left.place.x;
    };
    float widthThen = -1;
    CanvasMotion::TurnOver(*card, [&] { widthThen = width(); });
    AdvanceFrames(6);
    CHECK(width() < 170);
    CHECK(widthThen == -1);
    AdvanceFrames(8);
    CHECK(widthThen >= 0);
    CHECK(widthThen < 30);
    AdvanceFrames(14);
    CHECK(width() == 200);
}

TEST_CASE("The parts of an opening page appear one after another") {
    TestCanvas test;
    SceneObject* page = test.Put(test.canvas, "Page", {1000, 1000})->object;
    for (int i = 0; i < 3; ++i) test.Put(page, "Card", {100, 100})->object->Add<Image>();
    page->Children()[1]->SetActive(false);
    CanvasMotion::RiseInTurn(*page);
    auto opacities = [&] {  // of the first and the last
        Brush brush = test.canvas->Get<Canvas>()->Paint(1, {1080, 1920});
        return std::pair(int(brush.vertices.front().color[3]), int(brush.vertices.back().color[3]));
    };
    AdvanceFrames(6);
    auto [first, last] = opacities();
    CHECK(first > last);
    CHECK(last > 0);
    AdvanceFrames(30);
    CHECK(opacities() == std::pair(255, 255));
}

TEST_CASE("Large soft sprites stay small in the atlas, whatever the density of the screen") {
    auto width = [](const char* name, float density) { return Atlas::Sprite(name, density).width; };
    CHECK(width("Rays", 3) < 400);
    CHECK(width("Coin", 3) > 2 * width("Coin", 1));
}

TEST_CASE("Letter outlines are drawn below all letters, and fade with them") {
    TestCanvas test;
    Label* label = test.Put(test.canvas, "Name", {400, 100})->object->Add<Label>();
    label->SetText("Ha");
    label->outline = 6;
    label->outlineColor = Color::FromHex(0x000000);
    Brush brush = test.canvas->Get<Canvas>()->Paint(1, {1080, 1920});
    auto isEdge = [](const CanvasVertex& corner) { return corner.outline[3] > 0; };
    CHECK(std::ranges::is_partitioned(brush.vertices, isEdge));
    CHECK(std::ranges::count_if(brush.vertices, isEdge) * 2 == int(brush.vertices.size()));
    label->color.a = 0;  // faded out
    brush = test.canvas->Get<Canvas>()->Paint(1, {1080, 1920});
    CHECK(std::ranges::none_of(brush.vertices, isEdge));
}
