#include "engine/Input.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "game/progression/board/TalentGroup.h"
#include "game/progression/board/TalentScreenControl.h"
#include "game/progression/board/TalentUI.h"
#include "game/progression/board/TalentUINew.h"
#include "game/services/PageTrial.h"
#include "tests/game/backend/TestSession.h"

using GamesparksData::PlayerData;

namespace {
struct Page : TestSession {
    void Open(const char* page) {
        PageTrial::Start(page);
        for (int i = 0; i < 300 && !Scenes::Find(page); ++i) AdvanceFrame();
        AdvanceFrames(3);
    }
};

struct TalentBoard : Page {
    TalentBoard() { Open("TalentBoard"); }
    static TalentScreenControl& Board() { return *TalentScreenControl::Instance; }
    // Recreates the board as for a returning player. `prepare` runs before its first frame.
    static void Reopen(const std::function<void()>& prepare = [] {}) {
        SceneObject* parent = Board().object->Parent();
        Board().object->DestroyNow();
        Create(TemplateNamed("TalentBoard"), parent);
        prepare();
        AdvanceFrames(3);
    }
    static std::vector<TalentUINew*> Tiles() {
        return Board().object->GetAllInChildren<TalentUINew>();
    }
    static std::vector<Talents> Shown() {
        std::vector<Talents> shown;
        for (TalentUINew* tile : Tiles()) shown.push_back(tile->GetTalentEnum());
        return shown;
    }
    static std::vector<int> Acquired() {
        std::vector<int> acquired;
        for (TalentUINew* tile : Tiles())
            if (tile->IsTalentAcquired) acquired.push_back(tile->ID);
        return acquired;
    }
    static int OpenRows() {
        return int(std::ranges::count_if(
            Board().object->GetAllInChildren<TalentGroup>(),
            [](TalentGroup* row) { return row->object->Get<CanvasGroup>()->isInteractable; }));
    }
    int Sent(const char* event) const {
        return int(
            std::ranges::count(backend->exchanges, event, &RecordingBackend::Exchange::event));
    }
};
}  // namespace

TEST_CASE_FIXTURE(TalentBoard,
                  "The board is laid out once per player, without duplicates in a section") {
    using enum Talents;
    std::vector<Talents> first = Shown();
    CHECK(std::vector(first.begin(), first.begin() + 8) ==
          std::vector{Attack, MaxHP, LevelUpHeal, AttackSpeed, Recover, EnhanceEquipment,
                      CollisionResistance, MovementSpeed});
    REQUIRE(first.size() == 24);
    for (auto section = first.begin(); section != first.end(); section += 8)
        CHECK(std::set(section, section + 8).size() == 8);
    CHECK(Sent("DT_SAVE_TALENT_LAYOUT") == 1);
    Restart();
    Chance().Next();
    Open("TalentBoard");
    CHECK(Shown() == first);
    CHECK(Sent("DT_SAVE_TALENT_LAYOUT") == 0);
}

TEST_CASE_FIXTURE(TalentBoard,
                  "Talents excluded from the first group swap places with later ones") {
    using enum Talents;
    PlayerData.TalentLayout.clear();
    Reopen([] { Board().ExcludedTalentsFromFirstGroup = {MaxHP, AttackSpeed}; });
    std::vector<Talents> shown = Shown();
    CHECK(std::vector(shown.begin(), shown.begin() + 5) ==
          std::vector{Attack, Recover, LevelUpHeal, AttackSpeed, MaxHP});
}

TEST_CASE_FIXTURE(TalentBoard, "Rows open one after the other, and nothing is bought") {
    std::vector<int> order;
    for (int claim = 0; claim < 25; ++claim) {  // one more than there are
        std::vector<int> before = Acquired();
        Board().AcquireTalent();
        std::ranges::set_difference(Acquired(), before, std::back_inserter(order));
        if (claim == 1) CHECK(OpenRows() == 1);
        if (claim == 2) CHECK(OpenRows() == 2);
        if (claim != 7) continue;
        AdvanceFrames(150);  // the list scrolls along
        float tileY = Tiles()[8]->object->Position().y;
        CHECK(tileY ==
              doctest::Approx(Board().object->FindChild("Body/List/Anchor")->Position().y));
    }
    CHECK(order == std::vector{2,  1,  3,  5,  4,  7,  6,  8,  10, 9,  11, 13,
                               12, 15, 14, 16, 18, 17, 19, 21, 20, 23, 22, 24});
    CHECK(Sent("DT_ADD_TALENT") == 0);
}

TEST_CASE_FIXTURE(TalentBoard,
                  "A returning player's talents are marked, and unknown entries are ignored") {
    PlayerData.AcquiredTalents = {{{1, 3, 99}, 3, Talents::MaxHP, 2},
                                  {{5, 2}, 2, Talents::Attack, 1}};
    PlayerData.TalentLayout.push_back({77, 4});
    PlayerData.TalentLayout.push_back({1, 99});
    Reopen();
    CHECK(Acquired() == std::vector{1, 2, 3, 5});
    CHECK(OpenRows() == 2);
    Board().AcquireTalent();
    CHECK(Acquired() == std::vector{1, 2, 3, 4, 5});
    CHECK(OpenRows() == 3);
}

TEST_CASE_FIXTURE(TalentBoard,
                  "A lesson over the board lets taps through, and a tap shows the description") {
    auto isDescribed = [](int id) {
        return Tiles()[size_t(id - 1)]->object->FindChild("Cover")->Get<CanvasGroup>()->opacity > 0;
    };
    Input::PostTap("Row 1/Lesson");
    AdvanceFrames(3);
    CHECK(isDescribed(2));
    CHECK(Board()
              .object->GetInChildren<TalentGroupTutorialClick>()
              ->object->Get<CanvasGroup>()
              ->opacity == 0);
    Input::PostTap("Row 1/3");
    AdvanceFrames(3);
    CHECK_FALSE(isDescribed(2));
    CHECK(isDescribed(3));
    Board().AcquireTalent();
    CHECK(Acquired() == std::vector{3});
    CHECK_FALSE(isDescribed(3));
}

TEST_CASE_FIXTURE(Page, "A linked talent unlocks its neighbours") {
    Open("LinkedTalents");
    AdvanceFrames(60);
    SceneObject* board = Scenes::Find("LinkedTalents")->FindChild("Body");
    auto opacityOf = [&](const char* group) {
        return board->FindChild(group)->Get<CanvasGroup>()->opacity;
    };
    auto iconOpacity = [&](const char* talent) {
        return board->FindChild(talent)->FindChild("Icon")->Get<Image>()->color.a;
    };
    Input::PostTap("LinkedTalents/Body/Attack");
    AdvanceFrames(60);
    CHECK(opacityOf("Attack/Selected") == 1);
    CHECK(opacityOf("Attack/Acquired") == 1);
    CHECK(opacityOf("Line 1/Light") == 1);
    CHECK(opacityOf("Line 4/Light") == 0);
    CHECK(iconOpacity("MaxHP") == 1);
    CHECK(iconOpacity("Recover") == 0.2f);

    board->FindChild("Attack")->Get<TalentUI>()->ResetTalent();
    CHECK(opacityOf("Attack/Selected") == 0);
    CHECK(opacityOf("Attack/Acquired") == 0);
    CHECK(iconOpacity("Attack") == 1);
    AdvanceFrames(60);
    CHECK(iconOpacity("Attack") == 0.2f);
    CHECK(opacityOf("Line 1/Light") == 0);
}
