#include <doctest/doctest.h>

#include "engine/canvas/Image.h"
#include "game/menu/ManualScroll.h"
#include "game/menu/NavigationControl.h"
#include "game/menu/ScrollController.h"
#include "game/menu/SnapScroll.h"
#include "game/menu/WorldScreenScrollControl.h"
#include "game/menu/map/ChapterPoint.h"
#include "tests/engine/canvas/TestCanvas.h"

namespace {
// A view of 400 x 600 with ten items, 200 apart, stacked or side by side.
template <class View>
class Row : public TestCanvas {
public:
    explicit Row(Vector2 step) {
        SceneObject* object = Put(canvas, "View", {400, 600})->object;
        object->Add<Image>();
        view = object->Add<View>();
        bool isUpright = step.x == 0;
        Rect* content =
            Put(object, "Content", {400, 2000}, {}, Vector2{0.5f, isUpright ? 1 : 0.5f});
        if (isUpright) content->SetPivot({0.5f, 1});
        for (int i = 0; i < 10; ++i) {
            Vector2 first = isUpright ? Vector2{0, 900} : Vector2{};
            items.push_back(
                Put(content->object, "Part", {180, 180}, first + step * float(i))->object);
        }
        view->content = content;
        middle = Put(canvas, "Middle", {10, 10})->object;
    }
    float PositionOf(int item) const { return canvas->ToLocal(items[size_t(item)]->Position()).y; }
    static void Drag(Vector2 to, int frames) {
        Press({});
        for (int i = 1; i <= frames; ++i) Press(to * (float(i) / float(frames)));
        Lift(to);
    }

    View* view;
    SceneObject* middle;
    std::vector<SceneObject*> items;
};

class Card : public Component, public ISnapScrollCallbacks {
public:
    void OnActivateCallback() override { ++active; }
    void OnDeactivateCallback() override { active = 0; }
    int active = 0;
};
}  // namespace

TEST_CASE("A list can scroll any item to its anchor, but stops at its ends") {
    struct {
        int item;
        float offset, restsAt;
    } const cases[] = {{5, 0, 0}, {5, 70, -70}, {0, 0, 200}, {9, 0, -200}, {8, -100, 0}};
    for (bool isAnimated : {false, true}) {
        for (auto [item, offset, restsAt] : cases) {
            CAPTURE(item);
            Row<ScrollView> list({0, -200});
            auto* scroll = list.view->object->template Add<ManualScroll>();
            scroll->AncorPoint = list.middle;
            AdvanceFrame();
            list.view->SetPosition({0, 0.5f});
            isAnimated ? scroll->ScrollToWithOffset(*list.items[size_t(item)], offset)
                       : scroll->ScrollToInstantWithOffset(*list.items[size_t(item)], offset);
            if (isAnimated) {
                AdvanceFrames(5);
                CHECK(std::abs(list.PositionOf(item) - restsAt) > 1);
                AdvanceFrames(60);
            }
            CHECK(list.PositionOf(item) == doctest::Approx(restsAt).epsilon(0.01));
        }
    }
}

TEST_CASE("The chapter map scrolls back to the chosen chapter on every page change") {
    Row<ScrollView> map({0, -200});
    map.view->object->Add<ManualScroll>()->AncorPoint = map.middle;
    auto* bar = Scenes::NewObject("Bar")->Add<NavigationControl>();
    map.view->object->Add<WorldScreenScrollControl>();
    AdvanceFrame();
    bar->NotifyPageChange(1);  // nothing is chosen yet
    CHECK(map.PositionOf(0) == 200);
    ChapterPoint::CurrentActivePoint = map.items[6]->Add<ChapterPoint>();
    bar->NotifyPageChange(2);
    CHECK(map.PositionOf(6) == doctest::Approx(0));
}

TEST_CASE("A touch takes over a list that is scrolling by itself") {
    Row<ScrollView> list({0, -200});
    auto* scroll = list.view->object->Add<ManualScroll>();
    scroll->AncorPoint = list.middle;
    scroll->ScrollTo(*list.items[9]);
    AdvanceFrames(5);
    list.Press({});
    AdvanceFrames(60);
    CHECK(list.PositionOf(9) < -400);
}

TEST_CASE("A list with a scroll controller moves only for steep swipes") {
    Row<ScrollView> list({0, -200});
    list.view->object->Add<ScrollController>();
    AdvanceFrame();
    float before = list.PositionOf(0);
    list.Drag({200, 150}, 10);
    AdvanceFrames(30);
    CHECK(list.PositionOf(0) == doctest::Approx(before));
    list.Drag({150, 200}, 10);
    CHECK(list.PositionOf(0) > before + 100);
}

TEST_CASE("A row of cards always comes to rest with one card in the middle") {
    Row<SnapScroll> row({200, 0});
    row.view->snapCenter = row.middle;
    std::vector<Card*> cards;
    for (SceneObject* item : row.items) cards.push_back(item->Add<Card>());
    struct {
        Vector2 drag;
        int frames, restsAt;
    } const drags[] = {{{0, 0}, 0, 0},  {{-390, 0}, 5, 1}, {{-450, 0}, 20, 3}, {{-60, 0}, 20, 3},
                       {{60, 0}, 5, 2}, {{380, 0}, 20, 0}, {{90, 0}, 5, 0}};
    for (auto [drag, frames, restsAt] : drags) {
        CAPTURE(drag.x);
        if (frames > 0) row.Drag(drag, frames);
        AdvanceFrames(60);
        CHECK(row.view->currentObjectIndex == restsAt);
        CHECK(std::abs(row.items[size_t(restsAt)]->Position().x) < 0.001f);
        for (int i = 0; i < 10; ++i) CHECK(cards[size_t(i)]->active == (i == restsAt));
    }
}
