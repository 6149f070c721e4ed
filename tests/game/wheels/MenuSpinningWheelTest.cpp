#include "game/wheels/MenuSpinningWheel.h"

#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/platform/AdLimits.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
class MenuWheel : public Menu {
public:
    MenuWheel() { Open(); }

    void Open() {
        wheel = Scenes::FindFirst<MenuSpinningWheel>();
        wheel->SetUpRewardsList();
        AdvanceFrames(20);
    }
    // The sum of everything that a wheel can give.
    static int Belongings() {
        int sum = PlayerData.Coins + PlayerData.Diamonds + PlayerData.ReviveRunes;
        for (auto& stack : PlayerData.Scrolls) sum += stack.Count;
        return sum;
    }
    void WaitForCard() const {
        AdvanceFrames(265);
        REQUIRE(Card()->IsActive());
    }
    void TakeCard() const {
        for (AdvanceFrames(60); Card()->IsActive(); AdvanceFrames(60))
            Tap("RewardScreen/Screen/Close");
    }
    static SceneObject* Card() { return Scenes::Find("RewardScreen")->FindChild("Screen"); }
    int Won() const { return wheel->object->FindChild("Wheel")->Get<LuckyWheel>()->Won()->Ammount; }
    bool IsShown(const char* path) const { return wheel->object->FindChild(path)->IsActive(); }
    std::string Fields() const {
        std::string fields;
        for (WheelField* field : wheel->object->GetAllInChildren<WheelField>())
            fields += field->object->GetInChildren<Label>()->GetText() + " ";
        return fields;
    }

    MenuSpinningWheel* wheel;
};
}  // namespace

TEST_CASE_FIXTURE(MenuWheel, "A spin is paid for once, and gives what the wheel shows once") {
    auto energy = [&] { wheel->SpinTheWheelForEnergy(); };
    auto gems = [&] { wheel->SpinTheWheelForGems(); };
    auto video = [&] { wheel->SpinWheelForAd(); };
    struct {
        std::vector<std::function<void()>> taps;  // in one frame
        int energy, gems;
    } const cases[] = {
        {{energy, energy}, 5, 0}, {{gems, energy}, 0, 30}, {{video, gems, video}, 0, 0}};
    for (auto& c : cases) {
        int energyBefore = PlayerData.Energy, before = Belongings();
        for (auto& tap : c.taps) tap();
        AdvanceFrames(5);
        CHECK(PlayerData.Energy == energyBefore - c.energy);
        CHECK_FALSE(IsShown("Buttons"));
        CHECK_FALSE(IsShown("Close"));
        WaitForCard();
        CHECK(Belongings() == before - c.gems + Won());
        TakeCard();
        CHECK(IsShown("Buttons"));
        CHECK(IsShown("Close"));
    }
    CHECK(MenuSpinningWheelAdLimit.GetRemainingAds() == 1);
}

TEST_CASE_FIXTURE(MenuWheel, "A reward isn't lost if the game is closed while the wheel spins") {
    int before = Belongings();
    wheel->SpinTheWheelForEnergy();
    AdvanceFrames(10);
    Restart();
    REQUIRE(ReachMenu());
    CHECK(Belongings() > before);
}

TEST_CASE_FIXTURE(MenuWheel,
                  "A spin paid for with a video starts as soon as there is a connection") {
    int before = Belongings();
    wheel->SpinWheelForAd();
    InternetConnectionCheck::HasInternet = false;
    AdvanceFrames(60);
    InternetConnectionCheck::HasInternet = true;
    WaitForCard();
    CHECK(Belongings() == before + Won());
}

TEST_CASE_FIXTURE(Menu,
                  "A spin paid for before the wheel has its rewards starts when they arrive") {
    int before = MenuWheel::Belongings();
    Scenes::FindFirst<MenuSpinningWheel>()->SpinTheWhell();
    AdvanceFrames(5);
    CHECK(Popup() == "MenuSpinningWheel");
    CHECK(MenuWheel::Belongings() > before);
}

TEST_CASE_FIXTURE(MenuWheel, "A wheel whose new rewards didn't arrive can't be paid for") {
    backend->answers["GENERATE_SCROLL_AMOUNT"] = {
        .HasErrors = true, .Errors = {}, .ScriptData = {}};
    wheel->SpinTheWheelForEnergy();
    WaitForCard();
    TakeCard();
    int energy = PlayerData.Energy;
    auto tap = [&] { Tap("MenuSpinningWheel/Buttons/Energy"); };
    tap();
    backend->answers.clear();
    tap();  // requests the rewards again
    CHECK(PlayerData.Energy == energy);
    tap();
    CHECK(PlayerData.Energy == energy - 5);
}

TEST_CASE_FIXTURE(MenuWheel,
                  "A connection lost during a spin doesn't keep the next from starting") {
    wheel->SpinTheWheelForEnergy();
    AdvanceFrames(10);
    InternetConnectionCheck::HasInternet = false;
    WaitForCard();
    AdvanceFrames(60);
    InternetConnectionCheck::HasInternet = true;
    TakeCard();
    int energy = PlayerData.Energy;
    Tap("MenuSpinningWheel/Buttons/Energy");
    CHECK(PlayerData.Energy == energy - 5);
}

TEST_CASE_FIXTURE(MenuWheel,
                  "After a refused payment or an aborted video, the wheel can be paid for again") {
    backend->answers["DEBIT_CURRENCY"] = {.HasErrors = true, .Errors = {}, .ScriptData = {}};
    services.device.options.answers = {"CLOSED"};
    for (const char* button : {"Ad", "Energy"}) {
        Tap(Text("MenuSpinningWheel/Buttons/", button).c_str());
        AdvanceFrames(100);
        Open();
        CHECK(IsShown("Buttons"));
        CHECK(IsShown("Close"));
    }
    backend->answers.clear();
    wheel->SpinTheWheelForEnergy();
    AdvanceFrames(5);
    CHECK_FALSE(IsShown("Buttons"));
}

TEST_CASE_FIXTURE(
    MenuWheel, "With no videos left, spins cost gems, and the next wheel's rewards are doubled") {
    std::string fields = Fields();
    CHECK(IsShown("Buttons/Ad"));
    while (MenuSpinningWheelAdLimit.GetRemainingAds() > 0) MenuSpinningWheelAdLimit.AdWatched();
    wheel->GoBack();
    AdvanceFrames(30);
    Open();
    CHECK(Fields() == fields);  // the same wheel is still there
    wheel->SpinTheWheelForEnergy();
    WaitForCard();
    TakeCard();
    CHECK(IsShown("Buttons/Gems"));
    CHECK_FALSE(IsShown("Buttons/Ad"));
    for (const char* amount : {"x200 ", "x600 ", "x20 ", "x4 "})
        CHECK(Fields().find(amount) != std::string::npos);
    CHECK(Sent("GENERATE_SCROLL_AMOUNT").size() == 2);
}

TEST_CASE_FIXTURE(MenuWheel, "The small wheel on the video button keeps spinning after a spin") {
    const auto& blur = *wheel->object->FindChild("Buttons/Ad/Blur")->Get<CanvasGroup>();
    auto turns = [&] {
        for (int frame = 0; frame < 8 * 60 && blur.opacity == 0; ++frame) AdvanceFrame();
        return blur.opacity > 0;
    };
    CHECK(turns());
    AdvanceFrames(120);
    wheel->SpinTheWheelForEnergy();
    WaitForCard();
    TakeCard();
    CHECK(turns());
}

TEST_CASE_FIXTURE(Menu,
                  "The wheel unlocks at the player's first local midnight, and flashes once") {
    SceneObject* button = Scenes::Find("WorldScreen")->FindChild("Right/WheelButton");
    auto isShown = [&](const char* path) { return button->FindChild(path)->IsActive(); };
    auto timeLeft = [&] { return button->FindChild("Cover/Text")->Get<Label>()->GetText(); };
    Tap("WorldScreen/Right/WheelButton");
    CHECK(Popup() == "");
    for (auto [offset, left] : {std::pair(5, "6H 59M"), {-3, "14H 59M"}}) {  // it is noon in UTC
        PlayerData.UtcOffset = offset;
        AdvanceFrames(60);
        CHECK(timeLeft() == left);
    }

    GamesparksData::ServerTime += 15 * Hour;
    AdvanceFrames(60);
    CHECK_FALSE(isShown("Cover"));
    CHECK(isShown("Flash"));
    AdvanceFrames(12 * 60);
    CHECK_FALSE(isShown("Flash"));
    Tap("WorldScreen/Right/WheelButton");
    CHECK(Popup() == "MenuSpinningWheel");

    now += Day;
    Restart();
    REQUIRE(ReachMenu());
    AdvanceFrames(40);
    button = Scenes::Find("WorldScreen")->FindChild("Right/WheelButton");
    CHECK_FALSE(isShown("Cover"));
    CHECK_FALSE(isShown("Flash"));
}
