#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"

namespace {
struct Recorder : Component {
    std::string events;  // E, S, X: trigger enter, stay, exit; B, C, D: contact begin, stay, end
    std::function<void(Collider*)> onEnter;

    void Record(char event) {
        if (events.empty() || events.back() != event) events += event;
    }
    void OnTriggerEnter(Collider* other) override {
        Record('E');
        if (onEnter) onEnter(other);
    }
    void OnTriggerStay(Collider*) override { Record('S'); }
    void OnTriggerExit(Collider*) override { Record('X'); }
    void OnContactBegin(const Contact& contact) override {
        Record('B');
        last = contact;
    }
    void OnContactStay(const Contact&) override { Record('C'); }
    void OnContactEnd(const Contact&) override { Record('D'); }
    Contact last;
};

struct Arena {
    Arena() { StartOver(); }
    ~Arena() { StartOver(); }

    template <class ColliderType = SphereCollider>
    Recorder* Put(const char* name, Vector3 place, bool isTrigger, bool hasBody,
                  bool isKinematic = true) {
        SceneObject* object = Scenes::NewObject(name);
        object->SetPosition(place);
        if (hasBody) {
            auto* body = object->Add<Body>();
            body->isKinematic = isKinematic;
            body->usesGravity = false;
        }
        object->Add<ColliderType>()->isTrigger = isTrigger;
        return object->Add<Recorder>();
    }
};
}  // namespace

TEST_CASE_FIXTURE(
    Arena, "Each kind of pair reports trigger events, contacts or nothing, whatever the shapes") {
    struct Side {
        bool isTrigger, hasBody, isKinematic;
    };
    const Side wall{false, false, false}, zone{true, false, false}, hero{false, true, true},
        enemy{true, true, true}, bullet{false, true, false}, heart{true, true, false};
    struct {
        Side a, b;
        const char* events;  // after four seconds at rest, a move away and a move back
    } const pairs[] = {
        {wall, wall, ""},       {wall, zone, ""},         {zone, zone, ""},
        {wall, enemy, "ESXE"},  {zone, enemy, "ESXE"},    {zone, hero, "ESXE"},
        {hero, enemy, "ESXE"},  {enemy, enemy, "ESXE"},   {heart, wall, "ESXE"},
        {heart, heart, "ESXE"}, {bullet, zone, "ESXE"},   {bullet, enemy, "ESXE"},
        {hero, wall, "BCDB"},   {hero, hero, "BCDB"},     {bullet, wall, "BCDB"},
        {bullet, hero, "BCDB"}, {bullet, bullet, "BCDB"},
    };
    using PutFunction = Recorder* (Arena::*)(const char*, Vector3, bool, bool, bool);
    const PutFunction shapes[] = {&Arena::Put<SphereCollider>, &Arena::Put<CapsuleCollider>,
                                  &Arena::Put<BoxCollider>};
    for (auto& pair : pairs)
        for (PutFunction shapeA : shapes)
            for (PutFunction shapeB : shapes) {
                StartOver();
                auto put = [&](PutFunction shape, float x, Side side) {
                    return (this->*shape)("thing", {x, 0, 0}, side.isTrigger, side.hasBody,
                                          side.isKinematic);
                };
                Recorder *a = put(shapeA, 0, pair.a), *b = put(shapeB, 0.5f, pair.b);
                AdvanceFrames(240);
                Vector3 there = a->object->Position();
                a->object->SetPosition({5, 0, 0});
                AdvanceFrame();
                a->object->SetPosition(there);
                AdvanceFrame();
                CHECK(a->events == pair.events);
                CHECK(b->events == pair.events);
            }
}

TEST_CASE_FIXTURE(Arena,
                  "Disabling or destroying a collider raises no exit, but enabling raises enter") {
    Recorder* a = Put("a", {}, true, true);
    Recorder* b = Put("b", {}, true, true);
    AdvanceFrames(2);
    b->object->Get<Collider>()->SetEnabled(false);
    AdvanceFrames(2);
    CHECK(a->events == "ES");
    b->object->Get<Collider>()->SetEnabled(true);
    AdvanceFrames(2);
    CHECK(a->events == "ESES");
    b->object->SetActive(false);
    b->object->SetActive(true);  // within one frame
    AdvanceFrame();
    CHECK(a->events == "ESESE");
    b->object->Destroy();
    AdvanceFrames(3);
    CHECK(a->events == "ESESE");
}

TEST_CASE_FIXTURE(Arena,
                  "A child collider also reports to its parent's body, unless it has its own") {
    Recorder* hero = Put("hero", {}, true, true);
    Recorder* walker = Put("walker", {5, 0, 0}, true, true);
    Recorder* hand = Put("hand", {0, 0, 0}, true, false);
    hand->object->SetParent(walker->object);
    AdvanceFrame();
    CHECK(hand->events == "E");
    CHECK(walker->events == "E");
    walker->events.clear();
    hand->object->Add<Body>()->isKinematic = true;
    hand->object->SetPosition({0, 9, 0});
    AdvanceFrame();
    hand->object->SetPosition({0, 0, 0});
    AdvanceFrame();
    CHECK(hand->events == "EXE");
    CHECK(walker->events == "");
    CHECK(hero->events == "EXE");
}

TEST_CASE_FIXTURE(Arena, "An object that destroys itself at its first touch touches nothing else") {
    Recorder* bullet = Put("bullet", {}, true, true);
    Recorder* shield = Put("shield", {}, true, false);
    Recorder* hero = Put("hero", {}, false, false);
    bullet->onEnter = [&](Collider*) { bullet->object->Destroy(); };
    AdvanceFrame();
    CHECK(shield->events == "E");  // both sides are told of a touch, whatever the first one does
    CHECK(hero->events == "");
    CHECK(Scenes::Find("bullet") == nullptr);
}

TEST_CASE_FIXTURE(Arena, "A piece of wreckage rests on the ground, then sinks slowly through it") {
    Recorder* ground = Put<BoxCollider>("ground", {0, -0.5f, 0}, false, false);
    Recorder* piece = Put<BoxCollider>("piece", {0, 1, 0}, false, true, false);
    Body* body = piece->object->Get<Body>();
    body->usesGravity = true;
    AdvanceFrames(120);
    CHECK(piece->object->Position().y == doctest::Approx(0.5f).epsilon(0.01));
    CHECK(ground->events == "BC");
    piece->object->Get<Collider>()->isTrigger = true;
    body->drag = 35;
    AdvanceFrames(60);
    CHECK(piece->object->Position().y == doctest::Approx(0.3f).epsilon(0.05));
    CHECK(ground->events == "BCES");
}

TEST_CASE_FIXTURE(Arena, "Colliders on layers that ignore each other never touch") {
    Recorder* bullet = Put("bullet", {}, true, true);
    Recorder* hero = Put("hero", {}, false, true);
    bullet->object->layer = hero->object->layer = 11;
    AdvanceFrames(3);
    CHECK(hero->events == "");
}

TEST_CASE_FIXTURE(Arena,
                  "Solid bodies stop even at thin walls when they are fast, and slide along them") {
    Recorder* wall = Put<BoxCollider>("wall", {5, 0, 0}, false, false);
    wall->object->SetLocalScale({0.1f, 4, 20});
    Recorder* ball = Put("ball", {0, 0, 0}, false, true, false);
    Body* body = ball->object->Get<Body>();
    body->velocity = {200, 0, 3};
    AdvanceFrames(30);
    CHECK(ball->events.substr(0, 1) == "B");
    CHECK(ball->last.normal.x == doctest::Approx(-1));
    CHECK(ball->last.velocity.x == doctest::Approx(200));
    CHECK(ball->object->Position().x == doctest::Approx(4.45f).epsilon(0.01));
    CHECK(body->velocity.z == doctest::Approx(3));
    CHECK(std::abs(body->velocity.x) < 1e-3f);
}

TEST_CASE_FIXTURE(Arena, "How a body moves") {
    auto* body = Put("ball", {0, 50, 0}, true, true, false)->object->Get<Body>();
    SUBCASE("drag slows it down exponentially") {
        body->drag = 35;
        for (int i = 0; i < 60; ++i) {
            body->velocity = {10, 0, 0};
            AdvanceFrame();
        }
        CHECK(body->object->Position().x == doctest::Approx(10 * std::exp(-35.0 / 60)));
    }
    SUBCASE("gravity pulls only bodies that use it, and can be changed") {
        body->usesGravity = true;
        Physics::SetGravity({0, -20, 0});
        AdvanceFrames(60);
        CHECK(body->velocity.y == doctest::Approx(-20));
        body->usesGravity = false;
        AdvanceFrame();
        CHECK(body->velocity.y == doctest::Approx(-20));
    }
    SUBCASE("frozen axes don't move, and an invalid velocity is reset") {
        body->freezesPosition = {false, true, false};
        body->velocity = {6, 6, 0};
        AdvanceFrames(10);
        CHECK(Distance(body->object->Position(), {1, 50, 0}) < 1e-4f);
        body->velocity = {NAN, 0, 0};
        AdvanceFrame();
        CHECK(body->velocity == Vector3{});
        CHECK(body->object->Position().IsFinite());
    }
    SUBCASE("forces applied while it is kinematic have no effect later") {
        body->isKinematic = true;
        body->AddImpulse({5, 0, 0});
        body->AddForce({500, 0, 0});
        AdvanceFrame();
        body->isKinematic = false;
        AdvanceFrame();
        CHECK(body->object->Position() == Vector3{0, 50, 0});
    }
    SUBCASE("a new body replaces one that is destroyed in the same frame") {
        SceneObject* object = body->object;
        body->Destroy();
        Body* replacement = object->Add<Body>();
        AdvanceFrames(2);
        CHECK(object->Get<Collider>()->GetBody() == replacement);
    }
    SUBCASE("setting the position keeps the velocity") {
        body->velocity = {6, 0, 0};
        body->object->SetPosition({3, 0, 0});
        AdvanceFrame();
        CHECK(body->object->Position().x == doctest::Approx(3.1f));
    }
}

// Reacts to touches with everything that game code may do inside a hook.
struct Troublemaker : Component {
    static inline uint64_t hash;
    void OnFirstFrame() override { AddToHash(1); }
    void OnTriggerEnter(Collider* other) override { React(other); }
    void OnTriggerStay(Collider*) override { AddToHash(2); }
    void OnTriggerExit(Collider*) override { AddToHash(3); }
    void OnContactBegin(const Contact& contact) override { React(contact.other); }
    void OnContactEnd(const Contact&) override { AddToHash(4); }

    static void AddToHash(uint64_t event) { hash = (hash ^ event) * 1099511628211u; }
    void React(Collider* other) {
        AddToHash(5);
        switch (Chance().Range(0, 12)) {
            case 0:
                object->Destroy();
                break;
            case 1:
                other->object->Destroy();
                break;
            case 2:
                other->object->DestroyNow();
                break;
            case 3:
                other->SetEnabled(false);
                break;
            case 4:
                object->SetActive(false);
                break;
            case 5:
                other->object->SetPosition({Chance().Range(0.0f, 8.0f), 0, 0});
                break;
            case 6:
                other->isTrigger = !other->isTrigger;
                break;
            case 7:
                if (other->object->Root() != object->Root()) other->object->SetParent(object);
                break;
            case 8:
                object->Get<Collider>()->Destroy();
                break;
            case 9:
                PutOne();
                break;
        }
    }
    static void PutOne() {
        SceneObject* object = Scenes::NewObject("thing");
        object->SetPosition({Chance().Range(0.0f, 8.0f), 0, Chance().Range(-6.0f, 6.0f)});
        const char* shapes[] = {"SphereCollider", "CapsuleCollider", "BoxCollider"};
        auto* collider = static_cast<Collider*>(object->Add(shapes[Chance().Range(0, 3)]));
        collider->isTrigger = Chance().Chance(0.5f);
        object->Add<Troublemaker>();
        if (Chance().Chance(0.2f)) return;
        Body* body = object->Add<Body>();
        body->usesGravity = false;
        body->isKinematic = Chance().Chance(0.2f);
        body->velocity = Chance().OnUnitSphere().Flat() * 4;
    }
};

static std::pair<uint64_t, int> RunCrowd() {
    StartOver();
    Troublemaker::hash = 0;
    for (int step = 0; step < 500; ++step) {
        Troublemaker::PutOne();
        AdvanceFrame();
        for (SceneObject* object : Scenes::AllObjects()) {
            Vector3 place = object->Position();
            Troublemaker::AddToHash(std::bit_cast<uint32_t>(place.x));
            Troublemaker::AddToHash(std::bit_cast<uint32_t>(place.z));
        }
    }
    int count = int(Scenes::AllObjects().size());
    StartOver();
    return {Troublemaker::hash, count};
}

TEST_CASE("A crowd that makes every possible change inside its hooks stays deterministic") {
    auto first = RunCrowd();
    CHECK(first.second > 50);
    CHECK(RunCrowd() == first);
}
