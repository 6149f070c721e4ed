#include "game/wheels/SpinningWheel.h"

#include "engine/animation/Animator.h"
#include "engine/sound/SoundLog.h"
#include "tests/game/menu/Menu.h"

namespace {
class TwoRings : public Menu {
public:
    TwoRings() {
        wheel = Create(TemplateNamed<SpinningWheel>("TwoRingWheel"), Scenes::Find("WorldScreen"));
        AdvanceFrames(3);
    }
    float Angle(const char* ring) const {
        return wheel->object->FindChild(ring)->LocalRotation().EulerAngles().z;
    }
    bool IsUpright() const { return std::abs(DeltaAngle(0, Angle("Tilted/Inner/Wheel"))) < 0.01f; }
    std::string Finished() const {
        std::string finished;
        for (SceneObject* stage : wheel->object->FindChild("Tilted/Outer")->Children())
            if (stage->Get<Animator>()->GetBool("FadeIn")) finished += stage->name.back();
        return finished;
    }
    SpinningWheel* wheel;
};
}  // namespace

TEST_CASE_FIXTURE(TwoRings,
                  "The inner ring stops upright after 3.5 seconds; a second press restarts it") {
    auto hasPrize = [] { return Scenes::FindFirst<DestroyAnimationEvent>() != nullptr; };
    wheel->SpinningWheelButton();
    AdvanceFrames(120);
    float angle = Angle("Tilted/Inner/Wheel");
    wheel->SpinningWheelButton();
    AdvanceFrame();
    CHECK(std::abs(DeltaAngle(angle, Angle("Tilted/Inner/Wheel"))) < 1);
    AdvanceFrames(205);
    CHECK_FALSE(hasPrize());
    AdvanceFrames(10);
    CHECK(IsUpright());
    CHECK(hasPrize());
    CHECK(SoundLog::Count("WheelSpin") > 5);
    AdvanceFrames(130);
    CHECK_FALSE(hasPrize());
    CHECK(wheel->object->FindChild("Tilted")->Get<Animator>()->State() == "Still");
}

TEST_CASE_FIXTURE(TwoRings,
                  "Stages finish one by one against the wheel's direction, then all start over") {
    struct {
        const char* direction;
        std::vector<std::string> finished;
        float angle;
    } const cases[] = {{"CounterClockwise", {"1", "12", "123", "1234", ""}, 90},
                       {"Clockwise", {"1", "14", "134", "1234", ""}, 270}};
    for (auto& c : cases) {
        CAPTURE(c.direction);
        ReadRecord(*wheel, Json{{"_stageWheel",
                                 Json{{"NumOfFields", 4}, {"WheelDirection", c.direction}}}});
        float before = Angle("Tilted/Outer");
        for (auto& finished : c.finished) {
            wheel->FinishStageChecker();
            CHECK(Finished() == finished);
            if (finished.size() != 1) continue;
            AdvanceFrames(100);
            CHECK(DeltaAngle(before + c.angle, Angle("Tilted/Outer")) ==
                  doctest::Approx(0).epsilon(0.01));
        }
        AdvanceFrames(100);
    }
}
