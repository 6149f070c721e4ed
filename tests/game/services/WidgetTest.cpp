#include <doctest/doctest.h>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/settings/SettingsTab.h"
#include "tests/TestFolder.h"

namespace {
struct Tab : ToggleButton {
    void OnActivate() override { isOpen = true; }
    void OnDeactivate() override { isOpen = false; }
    bool isOpen = false;
};

Tab* NewTab(const char* group, bool isFirst = false) {
    Tab* tab = Scenes::NewObject("tab")->Add<Tab>();
    tab->ID = group;
    tab->activeOnStart = isFirst;
    return tab;
}
}  // namespace

TEST_CASE("Exactly one tab of each group is open") {
    StartOver();
    Tab* hats = NewTab("wardrobe", true);
    Tab* boots = NewTab("wardrobe");
    Tab* sound = NewTab("settings", true);
    AdvanceFrame();
    for (int taps = 0; taps < 2; ++taps) {  // the second time, it is already open
        boots->OnPointerClick({});
        CHECK_FALSE(hats->isOpen);
        CHECK(boots->isOpen);
    }
    boots->object->Destroy();
    hats->OnPointerClick({});
    CHECK(hats->isOpen);
    CHECK(sound->isOpen);
    StartOver();
}

TEST_CASE("The glimmer restarts when its screen is shown again") {
    StartOver();
    Content::SetFolder(TestFolder() + "/widgets");
    WriteFile(Content::Folder() + "/templates/Shine.json", R"({
        "children": {"Light": {"components": {"Rect": {}}}},
        "components": {"Canvas": {}, "GlimmerUIMove": {
            "GlimmerEffect": "Light", "MoveSpeed": 60, "DelayMoveTime": 1, "RepeatMoveTime": 3 }}})");
    SceneObject* button = Create(TemplateNamed("Shine"));
    SceneObject* light = button->FindChild("Light");
    float start = light->LocalPosition().x;
    auto farthest = [&](int frames) {
        float reach = 0;
        for (; frames > 0; --frames) {
            AdvanceFrame();
            reach = std::max(reach, light->LocalPosition().x - start);
        }
        return reach;
    };
    CHECK(farthest(50) == 0);
    CHECK(farthest(100) == doctest::Approx(60).epsilon(0.05));
    button->SetActive(false);
    AdvanceFrames(300);
    button->SetActive(true);
    AdvanceFrame();
    CHECK(light->LocalPosition().x - start < 2);  // from the beginning
    CHECK(farthest(100) == doctest::Approx(60).epsilon(0.05));
    StartOver();
    Content::SetFolder("");
}
