#include "game/platform/AdLimits.h"

#include "engine/canvas/Label.h"
#include "tests/game/menu/Menu.h"

namespace {
class Ads : public TestSession {
public:
    Ads() { REQUIRE(ReachMenu()); }
    void RestartAfter(double hours) {
        now += int64_t(hours * Hour);
        Restart();
        CHECK(EnergyAdLimit.GetRemainingAds() == -1);  // unknown before the sign-in
        REQUIRE(ReachMenu());
    }
};
}  // namespace

TEST_CASE_FIXTURE(Ads, "Videos are counted across restarts, and reset a day after the first one") {
    for (int left : {5, 4, 3}) {
        CHECK(EnergyAdLimit.GetRemainingAds() == left);
        EnergyAdLimit.AdWatched();
    }
    CHECK(CoinShopAdLimit.GetRemainingAds() == 2);  // each kind is counted separately
    RestartAfter(10);
    CHECK(EnergyAdLimit.GetRemainingAds() == 2);
    EnergyAdLimit.AdWatched();  // doesn't extend the day
    RestartAfter(14.4);
    CHECK(EnergyAdLimit.GetRemainingAds() == 1);
    GamesparksData::ServerTime += Day;  // a day passes without a restart
    CHECK(EnergyAdLimit.GetRemainingAds() == 1);
    RestartAfter(0.2);
    CHECK(EnergyAdLimit.GetRemainingAds() == 5);
    RestartAfter(100);
    CHECK(EnergyAdLimit.GetRemainingAds() == 5);
}

TEST_CASE_FIXTURE(Menu, "The energy popup tells how many videos are left today") {
    SceneObject* label = Scenes::Find("EnergyPopup")->FindChild("Buttons/Video/Left");
    AdvanceFrames(2);
    CHECK(label->Get<Label>()->GetText() == "Ads left today: 5");
    EnergyAdLimit.AdWatched();
    Tap("TopBar/Row/Energy");
    CHECK(label->Get<Label>()->GetText() == "Ads left today: 4");
}
