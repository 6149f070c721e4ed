#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"
#include "engine/sound/SoundLog.h"
#include "game/menu/MenuSceneCameraControl.h"
#include "game/menu/NavigationControl.h"
#include "game/menu/ScreenLockInfoBox.h"
#include "game/menu/ScreenLockTip.h"
#include "game/menu/ScreenScroll.h"
#include "game/services/InGameEvents.h"
#include "game/services/MenuFade.h"
#include "game/services/PopupManager.h"
#include "tests/game/backend/TestSession.h"

namespace {
const char* const Tabs[] = {"Shop", "Equipment", "World", "Talents", "Events"};

// The menu with the given pages unlocked.
class Pages : public TestSession {
public:
    explicit Pages(std::set<int> open = {0, 1, 2, 3, 4}) {
        Preferences::SetInt("AnimPlayed", 1);  // so that no page unlocks later
        REQUIRE(ReachMenu());
        AdvanceFrames(40);
        Open(open);
        InGameEvents::OnCurrentlyActiveScreenChanged.Add(this, &Pages::Note);
        NavigationControl::Instance->OnSpecificActiveScreenChange.Add(this, &Pages::NoteChange);
    }
    ~Pages() { InGameEvents::OnCurrentlyActiveScreenChanged.Remove(this, &Pages::Note); }

    static void Open(std::set<int> open) {
        for (int i = 0; i < 5; ++i) ScreenScroll::Instance->Screen(i)->SetActive(open.contains(i));
        ScreenScroll::Instance->SetupScreens();
        AdvanceFrames(20);
    }
    static void Tap(int page) {
        Input::PostTap(std::string("Navigation/Row/") + Tabs[page]);
        AdvanceFrames(2);
    }
    static int Current() {
        for (int i = 0; i < 5; ++i)
            if (ScreenScroll::Instance->Screen(i) ==
                ScreenScroll::Instance->GetCurrentlyActiveScreen())
                return i;
        return -1;
    }
    // Pages that are on the screen and not fully transparent.
    static std::vector<int> Seen() {
        std::vector<int> seen;
        float width = Rect::Of(*Scenes::Find("Canvas"))->Width();
        for (int i = 0; i < 5; ++i) {
            SceneObject* page = ScreenScroll::Instance->Screen(i);
            float offset = page->LocalPosition().x + page->Parent()->LocalPosition().x;
            if (page->IsActive() && page->Get<CanvasGroup>()->opacity > 0 &&
                std::abs(offset) < width)
                seen.push_back(i);
        }
        return seen;
    }
    static std::vector<int> TabWidths() {
        std::vector<int> widths;
        for (SceneObject* tab : Scenes::Find("Navigation")->FindChild("Row")->Children())
            widths.push_back(RoundToInt(Rect::Of(*tab)->Width()));
        return widths;
    }
    static float PagesOffset() { return Scenes::Find("Pages")->LocalPosition().x; }

    std::vector<std::string> announced;
    std::vector<int> changes;
    float announcedAt = 0;  // position of the strip of pages at that moment

private:
    void Note(SceneObject* page) {
        announced.push_back(page->name);
        announcedAt = PagesOffset();
    }
    void NoteChange(int page) { changes.push_back(page); }
};

std::string Bubble() {
    SceneObject* bubble = ScreenLockInfoBox::Instance->object;
    return bubble->LocalScale().x > 0 ? bubble->GetInChildren<Label>()->GetText() : "";
}
}  // namespace

TEST_CASE("Tapping a tab slides to its page, which is announced during the slide") {
    Pages menu;
    struct {
        int page;
        float announcedAfter;  // fraction of the slide
    } const slides[] = {{0, 0.7f}, {4, 0.3f}, {2, 0.3f}, {3, 0.7f}, {1, 0.3f}};
    for (auto [page, fraction] : slides) {
        CAPTURE(page);
        menu.announced.clear(), menu.changes.clear();
        float from = menu.PagesOffset();
        menu.Tap(page);
        CHECK(menu.Current() == page);
        AdvanceFrames(60);
        CHECK(menu.announced == std::vector{ScreenScroll::Instance->Screen(page)->name});
        CHECK(menu.changes == std::vector{page});
        float passed = (menu.announcedAt - from) / (menu.PagesOffset() - from);
        CHECK(passed >= fraction);
        CHECK(passed < fraction + 0.2f);
        CHECK(menu.Seen() == std::vector{page});
        menu.Tap(page);  // already there
        AdvanceFrames(30);
        CHECK(menu.announced.size() == 1);
    }
}

TEST_CASE("Tapping the gems opens the page that sells them") {
    Pages menu;
    Input::PostTap("TopBar/Row/Gems");
    AdvanceFrames(30);
    CHECK(menu.Current() == 0);
}

TEST_CASE("However quickly tabs are tapped, the last one's page is shown in the end") {
    Pages menu;
    SUBCASE("again and again") {
        for (int i = 0; i < 12; ++i) menu.Tap(3);
    }
    SUBCASE("one after the other") {
        for (int page : {0, 4, 1, 0, 3}) menu.Tap(page);
    }
    SUBCASE("with two fingers") {
        for (bool isDown : {true, false}) {
            Input::PostTouch(0, {0.1f, 0.03f}, isDown);
            Input::PostTouch(1, {0.78f, 0.03f}, isDown);
            AdvanceFrame();
        }
    }
    AdvanceFrames(60);
    CHECK(menu.Current() == 3);
    CHECK(menu.Seen() == std::vector{3});
    CHECK(menu.TabWidths() == std::vector{173, 173, 173, 389, 173});
    CHECK(menu.announced.back() == "TalentsScreen");
    CHECK(menu.changes.back() == 3);
}

TEST_CASE("A page that slides out ignores taps, and the one that slides in takes them") {
    Pages menu;
    auto tapPlate = [] {
        Input::PostTap("WorldScreen/Chapter");
        AdvanceFrames(3);
        return PopupManager::Instance->CurrentlyActivePopup() != nullptr;
    };
    menu.Tap(1);
    CHECK_FALSE(tapPlate());
    menu.Tap(2);
    CHECK(tapPlate());
}

TEST_CASE("The map is visible behind the home page only") {
    Pages menu;
    auto* cameras = MenuSceneCameraControl::Instance.Get();
    Camera* map = cameras->GetCamera(MenuCameraType::MAP);
    Camera* ground = cameras->GetCamera(MenuCameraType::BACKGROUND);
    Camera* interface = cameras->GetCamera(MenuCameraType::UI);
    using Cameras = std::vector<Camera*>;
    CHECK(Camera::OnScreen() == Cameras{map, interface});
    menu.Tap(1);
    AdvanceFrames(10);
    CHECK(Camera::OnScreen() == Cameras{map, ground, interface});  // the background fades in
    AdvanceFrames(50);
    CHECK(Camera::OnScreen() == Cameras{ground, interface});
    for (int page : {2, 1, 2}) {
        menu.Tap(page);
        AdvanceFrames(10);
    }
    AdvanceFrames(50);
    CHECK(Camera::OnScreen() == Cameras{map, interface});
}

TEST_CASE("The page can't change while a run starts, a popup is open or the bar is disabled") {
    Pages menu;
    SUBCASE("a run starts") {
        MenuFade::Instance->StartFadeIn();
    }
    SUBCASE("a popup is open") {
        PopupManager::Instance->ShowPopup("SettingsScreen");
    }
    SUBCASE("the bar is disabled") {
        NavigationControl::Instance->IsEnabled = false;
    }
    menu.Tap(0);
    AdvanceFrames(30);
    CHECK(menu.Current() == 2);
    CHECK(menu.Seen() == std::vector{2});
}

TEST_CASE("Locked pages take up no space, and open ones move together") {
    Pages menu({2, 4});
    auto distance = [] {
        return ScreenScroll::Instance->Screen(4)->LocalPosition().x -
               ScreenScroll::Instance->Screen(2)->LocalPosition().x;
    };
    float pitch = distance();
    CHECK(pitch == Rect::Of(*Scenes::Find("Canvas"))->Width() + 200);
    menu.Tap(4);
    AdvanceFrames(60);
    menu.Open({0, 2, 3, 4});  // as tutorials do, whatever page is shown
    CHECK(distance() == 2 * pitch);
    CHECK(menu.Seen() == std::vector{4});
    menu.Tap(1);
    AdvanceFrames(60);
    CHECK(menu.Seen() == std::vector{4});
}

TEST_CASE("Analytics report the pages that a new player opens, but not locked ones") {
    struct RecordingAnalytics : LocalAnalytics {
        void Send(const std::string& event, const Json& parameters) override {
            if (event == "onboarding_screen_select")
                pages.push_back(parameters["onboarding_game_screen"].Text());
        }
        std::vector<std::string> pages;
    };
    Pages menu({1, 2});
    RecordingAnalytics analytics;
    AnalyticsService::Instance = &analytics;
    menu.Tap(1);
    menu.Tap(0);  // locked
    CHECK(Preferences::GetInt("EventMenuTutorial", -1) == -1);
    menu.Tap(4);
    CHECK(Preferences::GetInt("EventMenuTutorial", -1) == 1);
    Preferences::SetInt("Finished_onboarding_menu", 1);
    menu.Tap(2);
    CHECK(analytics.pages == std::vector<std::string>{"EquipmentScreen"});
    AnalyticsService::Instance = nullptr;
}

TEST_CASE("A bubble above a locked tab says what unlocks it, until the next touch") {
    Pages menu({2});
    const std::map<int, std::string> reasons{{0, "Runs to play before this opens: 2"},
                                             {4, "Reach level 4 to unlock"}};
    for (auto& [tab, reason] : reasons) {
        menu.Tap(tab);
        AdvanceFrames(20);
        CHECK(Bubble() == reason);
        const Rect& bubble = *Rect::Of(*ScreenLockInfoBox::Instance->object);
        CHECK(bubble.ToScreen(bubble.Min()).x >= 0);
        CHECK(bubble.ToScreen(bubble.Max()).x <= 1080);
        SceneObject* arrow = ScreenLockInfoBox::Instance->object->FindChild("Arrow");
        SceneObject* icon = Scenes::Find("Navigation")->FindChild(Text("Row/", Tabs[tab], "/Icon"));
        CHECK(arrow->Position().x == doctest::Approx(icon->Position().x));
        CHECK_FALSE(icon->Parent()->FindChild("News")->IsActive());
    }
    CHECK(SoundLog::Count("Navigation_Text_Buble") == 2);
    Input::PostTouch(0, {0.5f, 0.9f}, true);
    AdvanceFrames(20);
    CHECK(Bubble().empty());
    CHECK(menu.Current() == 2);
}

TEST_CASE("A lock tip with a header opens in a popup") {
    Pages menu;
    auto* tip = Scenes::Find("QuestsLocked")->Get<ScreenLockTip>();
    ContentReader reader;
    Json fields{{"_headerText", "Home_Quests"},
                {"_TipText", "Unlock_At_Level"},
                {"_levelToUnlock", "6"},
                {"_spriteIcon", "Quest"}};
    REQUIRE(ReadDescribed(tip, fields, reader, "ScreenLockTip"));
    Input::PostTap("WorldScreen/Left/QuestsLocked");
    AdvanceFrames(30);
    CHECK(Bubble().empty());
    SceneObject* popup = PopupManager::Instance->CurrentlyActivePopup()->object;
    CHECK(popup->name == "LockInfoPopup");
    CHECK(popup->FindChild("Header/Text")->Get<Label>()->GetText() == "Quests");
    CHECK(popup->FindChild("Words")->Get<Label>()->GetText() == "Reach level 6 to unlock");
    Input::PostTap("LockInfoPopup/Ok");
    AdvanceFrames(30);
    CHECK_FALSE(PopupManager::Instance->CurrentlyActivePopup());
}
