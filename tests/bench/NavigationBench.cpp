#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Collider.h"
#include "tests/bench/Bench.h"

static Vector3 Anywhere() {
    return {Chance().Range(0.0f, 11.0f), 0, Chance().Range(-10.0f, 10.0f)};
}

BENCH(agents_frame_ms, "ms") {  // 60 agents among 50 rocks, each with a new goal every half second
    StartOver();
    SceneObject* ground = Scenes::NewObject("ground");
    ground->SetPosition({5.5f, 0, 0});
    ground->Add<NavSurface>()->size = {11, 20};
    for (int i = 0; i < 50; ++i) {
        SceneObject* rock = Scenes::NewObject("rock");
        rock->SetPosition(Anywhere());
        rock->Add<BoxCollider>()->SetSize({0.6f, 0.6f, 0.6f});
    }
    std::vector<Agent*> agents;
    for (int i = 0; i < 60; ++i) {
        SceneObject* object = Scenes::NewObject("agent");
        object->SetPosition(Anywhere());
        agents.push_back(object->Add<Agent>());
    }
    AdvanceFrames(2);
    int frame = 0;
    double time = Milliseconds(300, [&] {
        for (size_t i = 0; i < agents.size(); ++i)
            if ((int(i) + frame) % 30 == 0) agents[i]->SetDestination(Anywhere());
        ++frame;
        AdvanceFrame();
    });
    StartOver();
    return time;
}
