#include <doctest/doctest.h>

#include "engine/Screen.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "tests/engine/canvas/TestCanvas.h"

static bool IsAt(const Rect* rect, Vector2 position) {
    Vector3 at = rect->object->LocalPosition();
    return Distance(Vector2{at.x, at.y}, position) < 0.01f;
}

TEST_CASE("Rects follow every change of their parent at once") {
    TestCanvas test;
    Rect* panel = test.Put(test.canvas, "Panel", {400, 200});
    struct {
        Anchors anchors;
        Vector2 pivot, offset;
        Vector2 position, positionLater;  // in a panel of 400 x 200, then of 600 x 100
        Vector2 wholeSize, wholeSizeLater;
    } cases[] = {
        {{{0, 1}}, {0, 1}, {10, -10}, {-190, 90}, {-290, 40}, {50, 40}, {50, 40}},
        {{{1, 0}}, {0.5f, 0.5f}, {-25, 20}, {175, -80}, {275, -30}, {50, 40}, {50, 40}},
        {{{0, 0}, {1, 1}}, {0.5f, 0.5f}, {}, {}, {}, {380, 180}, {580, 80}},
        {{{0, 1}, {1, 1}}, {0.5f, 1}, {0, 5}, {0, 105}, {0, 55}, {400, 30}, {600, 30}},
    };
    for (const auto& one : cases) {
        panel->SetSize({400, 200});
        Rect* part = test.Put(panel->object, "Part", {}, one.offset, one.anchors);
        part->SetPivot(one.pivot);
        part->SetSize(one.wholeSize);
        CHECK(IsAt(part, one.position));
        CHECK(part->Size() == one.wholeSize);
        Rect* within = test.Put(part->object, "Within", {}, {}, Vector2{1, 1});
        panel->SetSize({600, 100});
        CHECK(IsAt(part, one.positionLater));
        CHECK(part->Size() == one.wholeSizeLater);
        CHECK(IsAt(within, part->Max()));

        // Moving the object, as game code does, is the same as moving the rectangle.
        part->object->SetPosition(part->object->Position() + Vector3{7, 0, 0});
        CHECK(Distance(part->Offset(), one.offset + Vector2{7, 0}) < 0.01f);
    }
}

TEST_CASE("Lists and grids update within the call that changes them") {
    TestCanvas test;
    Rect* page = test.Put(test.canvas, "Page", {500, 100});
    auto* list = page->object->Add<ListLayout>();
    list->spacing = 10;
    list->margins = 20;
    list->fits = list->fillsAcross = true;
    Rect* title = test.Put(page->object, "Title", {100, 50});
    Rect* box = test.Put(page->object, "Grid", {100, 1});
    auto* grid = box->object->Add<GridLayout>();
    grid->cellSize = {100, 60};
    grid->spacing = {20, 20};
    grid->alignment = Alignment::TopLeft;
    grid->fits = true;
    std::vector<Rect*> cells;
    for (int i = 0; i < 5; ++i) cells.push_back(test.Put(box->object, "Cell", {}));

    // 460 wide: four cells in the first row, one in the second.
    CHECK(box->Size() == Vector2{460, 140});
    CHECK(page->Height() == 20 + 50 + 10 + 140 + 20);
    CHECK(IsAt(title, {0, 120 - 20 - 25}));
    CHECK(IsAt(cells[4], {-180, -40}));

    cells[0]->object->SetActive(false);
    CHECK(page->Height() == 160);
    CHECK(IsAt(cells[4], {180, 0}));
    cells[4]->object->SetChildIndex(0);
    CHECK(IsAt(cells[4], {-180, 0}));
    title->object->Destroy();
    CHECK(page->Height() == 100);
    CHECK(IsAt(box, {}));
}

TEST_CASE("A label's rect grows with its lines, and text that shrinks to fit stays inside") {
    TestCanvas test;
    auto* label = test.Put(test.canvas, "Text", {300, 10})->object->Add<Label>();
    label->fits = true;
    label->SetText("one two three four five six");
    float height = label->TextSize().y;
    CHECK(Rect::Of(*label->object)->Height() == doctest::Approx(height));
    CHECK(height > 2 * 40);
    label->SetText("one two three four");
    float width = label->TextSize().x;
    height = label->TextSize().y;
    label->isBalanced = true;  // no single word on the last line, but no extra line either
    CHECK(label->TextSize().x < width - 10);
    CHECK(label->TextSize().y == height);
    label->SetText("中文没有空格也会换行中文没有空格");  // may break between any two characters
    CHECK(label->TextSize().x <= 300);
    CHECK(label->TextSize().y > 2 * 40);
    label->SetText("ジェムをゲット");
    width = label->TextSize().x;
    label->SetText("動画を見てジェムをゲット");  // prefers uneven lines to a split word
    CHECK(label->TextSize().x == width);
    label->isBalanced = false;
    label->SetText("une deux trois");
    width = label->TextSize().x;
    Rect::Of(*label->object)->SetSize({width + 1, 10});
    label->SetText("une deux trois !");  // the exclamation mark takes its word along
    CHECK(label->TextSize().x < width - 10);
    label->SetText("<color=red>one</color>");
    width = label->TextSize().x;
    label->SetText("one");
    CHECK(label->TextSize().x == width);

    label->fits = false;
    Rect::Of(*label->object)->SetSize({200, 50});
    label->SetText("Incomprehensibilities");
    label->SetFontSize(40, 10);
    CHECK(label->FontSize() < 30);
    CHECK(label->TextSize().x <= 200.5f);
    label->SetText("Hi");
    CHECK(label->FontSize() == 40);
}

TEST_CASE("The canvas takes the aspect ratio of the screen") {
    TestCanvas test;
    Rect* rect = Rect::Of(*test.canvas);
    auto* canvas = test.canvas->Get<Canvas>();
    struct {
        Vector2 pixels;
        float match;
        Vector2 size;
    } cases[] = {{{540, 960}, -1, {1080, 1920}},
                 {{540, 1080}, -1, {1080, 2160}},
                 {{900, 1200}, -1, {1440, 1920}},
                 {{900, 1200}, 0, {1080, 1440}},
                 {{540, 1080}, 1, {960, 1920}}};
    for (const auto& one : cases) {
        Screen::SetPixels(one.pixels);
        canvas->SetMatch(one.match);
        AdvanceFrame();
        CHECK(Distance(rect->Size(), one.size) < 0.1f);
    }
    Screen::SetPixels({1080, 1920});
}

TEST_CASE("A fade ends at exactly 0 and exactly 1") {
    Opacity opacity = 0.95f;
    CHECK((opacity += 0.1f) == 1);
    CHECK((opacity -= 1.2f) == 0);
    CHECK((opacity = NAN) == 0);
}
