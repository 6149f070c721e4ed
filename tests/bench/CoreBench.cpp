#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "tests/TestFolder.h"
#include "tests/bench/Bench.h"

namespace {
class Stepper : public Component {
public:
    float turned = 0;
    Vector3 offset;

private:
    void OnFrame() override { turned += FrameTime(); }
};

class Waiter : public Component {
public:
    Routine Wait() {
        for (;;) co_await NextFrame();
    }
};
}  // namespace
DESCRIBE(Stepper, Component, turned, offset)

BENCH(hooks_frame_ms, "ms") {  // 5,000 components with OnFrame and 500 waiting routines
    StartOver();
    for (int i = 0; i < 5000; ++i) Scenes::NewObject("stepper")->Add<Stepper>();
    for (int i = 0; i < 500; ++i) {
        auto* waiter = Scenes::NewObject("waiter")->Add<Waiter>();
        waiter->StartRoutine(waiter->Wait());
    }
    AdvanceFrames(10);
    double time = Milliseconds(200, AdvanceFrame);
    StartOver();
    return time;
}

BENCH(create_copies_ms, "ms") {  // 1,000 copies of a template with ten parts, created and destroyed
    StartOver();
    Content::SetFolder(TestFolder() + "/content");
    Json parts = Json::NewMap();
    for (int i = 0; i < 9; ++i)
        parts[Text("Part ", i)] = {
            {"components", {{"Stepper", {{"turned", i}, {"offset", Json::List{1, 2, 3}}}}}}};
    Json figure{{"components", {{"Stepper", {{"turned", 1}}}}}, {"children", parts}};
    WriteFile(Content::Folder() + "/templates/Figure.json", figure.Write());
    Content::Reload();
    Template<> from = TemplateNamed("Figure");
    double time = Milliseconds(21, [&] {
        std::vector<SceneObject*> copies;
        for (int i = 0; i < 1000; ++i) copies.push_back(Create(from, {float(i), 0, 0}));
        for (SceneObject* copy : copies) copy->Destroy();
        AdvanceFrame();
    });
    Content::SetFolder("");
    StartOver();
    return time;
}
