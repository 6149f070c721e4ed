#include <doctest/doctest.h>

#include <set>

#include "engine/Content.h"
#include "engine/TemplateCopier.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "game/bosses/core/DeathPortal.h"
#include "game/bosses/core/DestroyedBosses.h"
#include "game/enemies/core/Remains.h"
#include "game/stage/BossHealthBar.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/waves/BossSelector.h"
#include "tests/game/bosses/BossFight.h"

TEST_CASE("The health bar shows the total of all bosses, and disappears with the last one") {
    BossFight fight("Pepper");
    EnemyBehavior* second = fight.Put("Pepper", {3, 0, 4}, false);
    second->object->layer = Parameters::BossLayer;
    EnemyParameters &one = *fight.enemy->Stats(), &two = *second->Stats();
    fight.enemy->BehaviourTree->SetEnabled(false);
    one.MaxHealth = 1000, two.MaxHealth = 500;
    one.CurrentHP = 400, two.CurrentHP = 500;
    one.EnemyName = "Captain Pepper";
    fight.Stage().InitializeLevelParameters();
    AdvanceFrame();
    SceneObject& bar = *BossHealthBar::Instance->object;
    const Image& fill = *bar.FindChild("Bar/Fill")->Get<Image>();
    const Opacity& experience = bar.Parent()->FindChild("Progress")->Get<CanvasGroup>()->opacity;
    CHECK(bar.FindChild("Name")->Get<Label>()->GetText() == "Captain Pepper");
    CHECK(fill.fill == doctest::Approx(0.6f));
    CHECK(bar.Get<CanvasGroup>()->opacity == 1);
    CHECK(experience == 0);
    second->object->Destroy();
    AdvanceFrame();
    CHECK(fill.fill == doctest::Approx(400 / 1500.0f));
    one.CurrentHP = 0;
    AdvanceFrames(2);
    CHECK(bar.Get<CanvasGroup>()->opacity == 0);
    CHECK(experience == 1);
    AdvanceFrames(5);
    const SceneObject& skulls = *bar.Parent()->FindChild("Bosses");
    CHECK(skulls.FindChild("One/Beaten")->IsActiveSelf());
    CHECK_FALSE(skulls.FindChild("Two/Beaten")->IsActiveSelf());  // one skull per stage
}

TEST_CASE("A boss selector never picks the same boss twice in a row, unless asked to repeat it") {
    Room room;
    BossSelector& selector = *Scenes::NewObject("Place")->Add<BossSelector>();
    auto pickBoss = [&](bool isRepeat) {
        SceneObject* boss = selector.InstantiateBoss({5, 0, 4}, {}, nullptr, isRepeat);
        std::string name = boss->name;
        boss->DestroyNow();
        return name;
    };
    selector.AllBosses = {"Pepper", "Beety", "Hunter"};
    std::string last;
    std::set<std::string> seen;
    for (int i = 0; i < 30; ++i) {
        std::string picked = pickBoss(false);
        CHECK(picked != last);
        CHECK(pickBoss(true) == picked);
        seen.insert(last = picked);
    }
    CHECK(seen.size() == 3);
    selector.SetPrevIndex(7);  // another selector had more bosses
    CHECK(seen.contains(pickBoss(true)));
}

TEST_CASE("A boss selector reports bosses that don't exist") {
    Room room;
    BossSelector& selector = *Scenes::NewObject("Place")->Add<BossSelector>();
    auto mistakes = [&](std::vector<std::string> bosses) {
        selector.AllBosses = std::move(bosses);
        ContentReport report;
        TemplateCopier::Check(selector, report);
        return report.errors;
    };
    CHECK(mistakes({"MajorHopper", "TwoPlanes"}).empty());
    CHECK(mistakes({"MajorHopper", "MajorHoper"}) ==
          std::vector<std::string>{"there is no character called MajorHoper"});
    CHECK(mistakes({}).size() == 1);
}

TEST_CASE("The health bar appears when it looks for a boss and finds one") {
    BossFight fight("Pepper");
    BossHealthBar& bar = *BossHealthBar::Instance;
    bar.ResetValues();
    CHECK(bar.CheckForBoss());
    CHECK(bar.BossStage);
    AdvanceFrame();
    CHECK(bar.object->FindChild("Bar/Fill")->Get<Image>()->fill == 0);  // health not known yet
    fight.enemy->object->layer = 0;
    CHECK_FALSE(bar.CheckForBoss());
}

TEST_CASE("Every wreck breaks apart, ends its stage, sinks and leaves nothing behind") {
    for (const std::string& name : Content::Names("templates")) {
        Template<DestroyedBosses> wreck = TemplateNamed<DestroyedBosses>(name);
        if (!Original(wreck)) continue;
        CAPTURE(name);
        Room room;
        size_t bodies = Scenes::FindAll<Body>().size();
        room.Stage().BossAlive = true;
        Physics::SetGravity({0, -3, 0});  // as left by a boss that dies in mid-jump
        Ref<DestroyedBosses> remains = Create(wreck, {3, 0, 4}, {});
        room.Pause(true);
        room.Run(3);
        CHECK(Physics::Gravity() == Physics::DefaultGravity);
        CHECK(room.Stage().BossAlive);  // the wreck has been paused as well
        room.Pause(false);
        float breakTime = room.RunUntil([&] { return !room.Stage().BossAlive; });
        CHECK(breakTime > 0.5f);
        CHECK(breakTime < 3);
        CHECK(Scenes::FindAll<Body>().size() > bodies);
        room.RunUntil([&] { return remains->object->Position().y < -0.1f; }, 12);
        float height = remains->object->Position().y;
        room.Pause(true);
        room.Run(0.5f);
        CHECK(remains->object->Position().y == height);
        room.Pause(false);
        CHECK(room.RunUntil([&] { return !remains; }) < 12);
        CHECK(room.RunUntil([&] { return Scenes::FindAll<Body>().size() <= bodies; }) < 9);
    }
}

TEST_CASE("The guns of a wreck burst, and their pieces fall to the ground before it sinks") {
    for (std::string name : {"CaptainRockyWreck", "PrivateChoppyWreck"}) {
        CAPTURE(name);
        Room room;
        for (float z : {-4.0f, 0.0f, 4.0f}) Create(TemplateNamed(name), {5.5f, 0, z});
        room.Run(3.8f);
        int muzzles = 0;
        for (const Body* body : Scenes::FindAll<Body>()) {
            if (body->object->name != "Muzzle") continue;
            ++muzzles;
            CHECK(body->object->Position().y < 0.5f);
        }
        CHECK(muzzles == 6);
    }
}

TEST_CASE("A stage ends, and is celebrated, soon after the boss's wreck has broken apart") {
    BossFight fight("LieutenantZudir");
    fight.enemy->Stats()->CurrentHP = 0;
    AdvanceFrames(2);
    CHECK_FALSE(fight.enemy);
    fight.RunUntil([&] { return !fight.Stage().BossAlive; });
    auto isCelebrated = [] {
        const SceneObject& words = *FlashTextControl::Instance->object;
        return words.FindChild("Surface/Words")->Get<Label>()->GetText() == "AWESOME";
    };
    CHECK_FALSE((fight.Stage().EndStageFlag || isCelebrated()));
    CHECK(fight.RunUntil([&] { return fight.Stage().EndStageFlag; }) < 1);
    CHECK(fight.RunUntil(isCelebrated) < 0.3f);
}

TEST_CASE("A boss without a wreck ends the stage when it is gone, even if its death is cut short") {
    for (bool isCutShort : {false, true}) {
        CAPTURE(isCutShort);
        BossFight fight("Sandy");
        fight.enemy->Stats()->CurrentHP = 0;
        AdvanceFrames(2);
        CHECK(fight.Stage().BossAlive);
        if (isCutShort) fight.enemy->object->Destroy();  // as when a shared run breaks up
        float length = fight.RunUntil([&] { return fight.Stage().EndStageFlag; });
        CHECK(length < (isCutShort ? 0.1f : 3.0f));
    }
}

TEST_CASE("Only a boss that was killed leaves a wreck") {
    Room room;
    EnemyBehavior* boss = room.Put("Pepper", {5, 2, 4}, false);
    CHECK_FALSE(LeaveWreck(*boss, TemplateNamed("Shot")));
    boss->Stats()->CurrentHP = 0;
    CHECK(LeaveWreck(*boss, TemplateNamed("Shot"))->Position().y == 2);
    CHECK(LeaveWreck(*boss, TemplateNamed("Shot"), true)->Position().y == 0);
}

TEST_CASE("A death portal removes the dead boss and ends the stage, if that still exists") {
    Room room;
    room.Stage().BossAlive = true;
    Ref<SceneObject> boss = Scenes::NewObject("Boss");
    boss->SetPosition({3, 1, 4});
    OpenDeathPortal(TemplateNamed("VizuPortal"), *boss, boss->Position());
    auto* portal = Scenes::FindFirst<VizuPortal>();
    CHECK(Distance(portal->object->Position(), {3, 0, 4}) < 0.01f);
    CHECK(room.RunUntil([&] { return !room.Stage().BossAlive; }) < 1.5f);
    CHECK_FALSE(boss);
    room.Stage().object->Destroy();
    AdvanceFrame();
    portal->DestroyVizu();
}
