#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "tests/bench/Bench.h"

static void PutMany(int count, int layer, float radius, bool isMoving) {
    for (int i = 0; i < count; ++i) {
        SceneObject* object = Scenes::NewObject("thing");
        object->SetPosition({Chance().Range(0.0f, 11.0f), 0.5f, Chance().Range(-10.0f, 10.0f)});
        object->layer = layer;
        SphereCollider* collider = object->Add<SphereCollider>();
        collider->SetRadius(radius);
        collider->isTrigger = isMoving;
        if (!isMoving) continue;
        Body* body = object->Add<Body>();
        body->usesGravity = false;
        body->velocity = Chance().OnUnitSphere().Flat() * 0.5f;
    }
}

static void FillRoom() {  // 60 enemies, 400 projectiles, 120 pieces of wall
    StartOver();
    PutMany(60, 10, 0.4f, true);
    PutMany(400, 17, 0.12f, true);
    PutMany(120, 9, 0.5f, false);
    AdvanceFrames(10);
}

BENCH(physics_step_ms, "ms") {
    FillRoom();
    double time = Milliseconds(200, Physics::Step);
    StartOver();
    return time;
}

BENCH(rays_ms, "ms") {  // 1,000 rays across the same room
    FillRoom();
    double time = Milliseconds(50, [] {
        for (int i = 0; i < 1000; ++i) {
            Vector3 from{Chance().Range(0.0f, 11.0f), 0.5f, Chance().Range(-10.0f, 10.0f)};
            Physics::Raycast(from, Chance().OnUnitSphere().Flat());
        }
    });
    StartOver();
    return time;
}
