#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"

namespace {
struct Ear : Component {
    std::string heard;  // E enter, S stay, X exit; B, C, D for solid ones
    std::function<void(Collider*)> onEnter;

    void Note(char what) {
        if (heard.empty() || heard.back() != what) heard += what;
    }
    void OnTriggerEnter(Collider* other) override {
        Note('E');
        if (onEnter) onEnter(other);
    }
    void OnTriggerStay(Collider*) override { Note('S'); }
    void OnTriggerExit(Collider*) override { Note('X'); }
    void OnContactBegin(const Contact& contact) override {
        Note('B');
        last = contact;
    }
    void OnContactStay(const Contact&) override { Note('C'); }
    void OnContactEnd(const Contact&) override { Note('D'); }
    Contact last;
};

struct Arena {
    Arena() { StartOver(); }
    ~Arena() { StartOver(); }

    template <class Solid = SphereCollider>
    Ear* Put(const char* name, Vector3 place, bool isTrigger, bool hasBody,
             bool isKinematic = true) {
        SceneObject* object = Scenes::NewObject(name);
        object->SetPosition(place);
        if (hasBody) {
            auto* body = object->Add<Body>();
            body->isKinematic = isKinematic;
            body->usesGravity = false;
        }
        object->Add<Solid>()->isTrigger = isTrigger;
        return object->Add<Ear>();
    }
};
}  // namespace

TEST_CASE_FIXTURE(Arena, "Who hears of a touch, for every kind of pair") {
    struct {
        bool triggerA, bodyA, kinematicA, triggerB, bodyB;
        const char* heard;
    } const cases[] = {
        {true, true, true, false, false, "ESXE"},  {true, false, true, false, true, "ESXE"},
        {true, true, true, true, true, "ESXE"},    {true, true, false, true, false, "ESXE"},
        {true, false, true, false, false, ""},     {true, false, true, true, false, ""},
        {false, true, true, false, false, "BCDB"}, {false, true, true, false, true, "BCDB"},
        {false, false, true, false, false, ""},
    };
    for (auto& pair : cases) {
        StartOver();
        Ear* a = Put<BoxCollider>("a", {0, 0, 0}, pair.triggerA, pair.bodyA, pair.kinematicA);
        Ear* b = Put<CapsuleCollider>("b", {0.5f, 0, 0}, pair.triggerB, pair.bodyB);
        AdvanceFrames(240);  // four seconds at rest
        a->object->SetPosition({5, 0, 0});
        AdvanceFrame();
        a->object->SetPosition({0, 0, 0});
        AdvanceFrame();
        CHECK(a->heard == pair.heard);
        CHECK(b->heard == pair.heard);
    }
}

TEST_CASE_FIXTURE(Arena, "Switching off and destroying are silent, coming back is heard") {
    Ear* a = Put("a", {}, true, true);
    Ear* b = Put("b", {}, true, true);
    AdvanceFrames(2);
    b->object->Get<Collider>()->SetEnabled(false);
    AdvanceFrames(2);
    CHECK(a->heard == "ES");
    b->object->Get<Collider>()->SetEnabled(true);
    AdvanceFrames(2);
    CHECK(a->heard == "ESES");
    b->object->SetActive(false);
    b->object->SetActive(true);  // within one frame
    AdvanceFrame();
    CHECK(a->heard == "ESESE");
    b->object->Destroy();
    AdvanceFrames(3);
    CHECK(a->heard == "ESESE");
}

TEST_CASE_FIXTURE(Arena, "A volume below a body speaks for it, unless it has a body of its own") {
    Ear* hero = Put("hero", {}, true, true);
    Ear* walker = Put("walker", {5, 0, 0}, true, true);
    Ear* hand = Put("hand", {0, 0, 0}, true, false);
    hand->object->SetParent(walker->object);
    AdvanceFrame();
    CHECK(hand->heard == "E");
    CHECK(walker->heard == "E");
    walker->heard.clear();
    hand->object->Add<Body>()->isKinematic = true;
    hand->object->SetPosition({0, 9, 0});
    AdvanceFrame();
    hand->object->SetPosition({0, 0, 0});
    AdvanceFrame();
    CHECK(hand->heard == "EXE");
    CHECK(walker->heard == "");
    CHECK(hero->heard == "EXE");
}

TEST_CASE_FIXTURE(Arena, "Who destroys itself at the first touch touches nobody else") {
    Ear* bullet = Put("bullet", {}, true, true);
    Ear* first = Put("first", {}, true, true);
    Ear* second = Put("second", {}, true, true);
    bullet->onEnter = [&](Collider*) { bullet->object->Destroy(); };
    AdvanceFrame();
    CHECK(first->heard == "E");
    CHECK(second->heard == "E");  // it met the first one, which still stands there
    CHECK(Scenes::Find("bullet") == nullptr);
}

TEST_CASE_FIXTURE(Arena, "Layers that are apart never touch, whatever stands there") {
    Ear* bullet = Put("bullet", {}, true, true);
    Ear* hero = Put("hero", {}, false, true);
    bullet->object->layer = hero->object->layer = 11;
    AdvanceFrames(3);
    CHECK(hero->heard == "");
}

TEST_CASE_FIXTURE(
    Arena, "Solid bodies stop at walls, however thin and fast, and keep their way along them") {
    Ear* wall = Put<BoxCollider>("wall", {5, 0, 0}, false, false);
    wall->object->SetLocalScale({0.1f, 4, 20});
    Ear* ball = Put("ball", {0, 0, 0}, false, true, false);
    Body* body = ball->object->Get<Body>();
    body->velocity = {200, 0, 3};
    AdvanceFrames(30);
    CHECK(ball->heard.substr(0, 1) == "B");
    CHECK(ball->last.normal.x == doctest::Approx(-1));
    CHECK(ball->last.velocity.x == doctest::Approx(200));
    CHECK(ball->object->Position().x == doctest::Approx(4.45f).epsilon(0.01));
    CHECK(body->velocity.z == doctest::Approx(3));
    CHECK(std::abs(body->velocity.x) < 1e-3f);
}

TEST_CASE_FIXTURE(Arena, "What drives a body") {
    auto* body = Put("ball", {0, 50, 0}, true, true, false)->object->Get<Body>();
    SUBCASE("drag takes its part of the speed each second") {
        body->drag = 35;
        body->velocity = {10, 0, 0};
        AdvanceFrame();
        CHECK(body->velocity.x == doctest::Approx(10 * std::exp(-35.0 / 60)));
    }
    SUBCASE("gravity pulls whom it may, and the world's can change") {
        body->usesGravity = true;
        Physics::SetGravity({0, -20, 0});
        AdvanceFrames(60);
        CHECK(body->velocity.y == doctest::Approx(-20));
        body->usesGravity = false;
        AdvanceFrame();
        CHECK(body->velocity.y == doctest::Approx(-20));
    }
    SUBCASE("frozen axes stay, and nonsense stops it") {
        body->freezesPosition = {false, true, false};
        body->velocity = {6, 6, 0};
        AdvanceFrames(10);
        CHECK(Distance(body->object->Position(), {1, 50, 0}) < 1e-4f);
        body->velocity = {NAN, 0, 0};
        AdvanceFrame();
        CHECK(body->velocity == Vector3{});
        CHECK(body->object->Position().IsFinite());
    }
    SUBCASE("a written position leaves the velocity alone") {
        body->velocity = {6, 0, 0};
        body->object->SetPosition({3, 0, 0});
        AdvanceFrame();
        CHECK(body->object->Position().x == doctest::Approx(3.1f));
    }
}

// The same numbers and creations end in the same places.
static double RunCrowd() {
    StartOver();
    std::vector<Ref<SceneObject>> crowd;
    for (int step = 0; step < 500; ++step) {
        SceneObject* object = Scenes::NewObject("ball");
        object->SetPosition({Chance().Range(0.0f, 8.0f), 0, Chance().Range(-6.0f, 6.0f)});
        object->Add<SphereCollider>();
        Body* body = object->Add<Body>();
        body->usesGravity = false;
        body->velocity = Chance().OnUnitSphere().Flat() * 4;
        crowd.push_back(object);
        if (step % 3 == 0) Chance().Pick(crowd)->Destroy();
        std::erase_if(crowd, [](auto& ball) { return !ball; });
        AdvanceFrame();
    }
    double sum = 0;
    for (auto& ball : crowd)
        sum = sum * 1.0001 + ball->Position().x + 3 * double(ball->Position().z);
    StartOver();
    return sum;
}

TEST_CASE("A crowd of bodies runs the same way twice") {
    CHECK(RunCrowd() == RunCrowd());
}
