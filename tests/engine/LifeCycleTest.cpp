#include <doctest/doctest.h>

#include "engine/Frame.h"
#include "engine/Mailbox.h"
#include "engine/StartOver.h"
#include "engine/Steps.h"
#include "tests/TestLog.h"

namespace {
// Records which of its hooks run, in order.
struct Witness : Component {
    static inline std::vector<std::string> seen;
    std::function<void(Witness&, const std::string&)> during;

    void Note(const std::string& hook) {
        seen.push_back(object->name + "." + hook);
        if (during) during(*this, hook);
    }
    void OnCreate() override { Note("create"); }
    void OnEnable() override { Note("enable"); }
    void OnFirstFrame() override { Note("first"); }
    void OnFrame() override { Note("frame"); }
    void OnLateFrame() override { Note("late"); }
    void OnDisable() override { Note("disable"); }
    void OnDestroy() override { Note("destroy"); }
    void OnApplicationPause(bool) override { Note("pause"); }
};
struct EarlyWitness : Witness {
    int Order() const override { return -1; }
};

struct Stage {
    Stage() { StartOver(), Witness::seen.clear(); }
    ~Stage() { StartOver(); }
    std::vector<std::string> Take() { return std::exchange(Witness::seen, {}); }
};
using Lines = std::vector<std::string>;
}  // namespace

TEST_CASE_FIXTURE(Stage, "A component's hooks run in order, and OnFirstFrame only once") {
    Scenes::NewObject("a")->Add<Witness>();
    CHECK(Take() == Lines{"a.create", "a.enable"});
    AdvanceFrame();
    CHECK(Take() == Lines{"a.first", "a.frame", "a.late"});

    Scenes::Find("a")->SetActive(false);
    AdvanceFrame();
    CHECK(Take() == Lines{"a.disable"});
    Scenes::FindAll<Witness>(true)[0]->object->SetActive(true);
    AdvanceFrame();
    CHECK(Take() == Lines{"a.enable", "a.frame", "a.late"});

    Scenes::Find("a")->Destroy();
    CHECK(Take().empty());
    AdvanceFrame();
    CHECK(Take() == Lines{"a.disable", "a.destroy"});
}

TEST_CASE_FIXTURE(Stage,
                  "Components created in a frame start in the next one, lowest order first") {
    auto* a = Scenes::NewObject("a")->Add<Witness>();
    a->during = [](Witness& self, const std::string& hook) {
        if (hook != "frame") return;
        self.during = nullptr;
        Scenes::NewObject("b")->Add<Witness>();
        Scenes::NewObject("early")->Add<EarlyWitness>();
    };
    AdvanceFrame();
    Take();
    AdvanceFrame();
    CHECK(Take() == Lines{"early.first", "b.first", "early.frame", "a.frame", "b.frame",
                          "early.late", "a.late", "b.late"});
}

TEST_CASE_FIXTURE(Stage, "An object that is created inactive runs no hooks until it is activated") {
    SceneObject* parent = Scenes::NewObject("parent");
    parent->SetActive(false);
    SceneObject* child = Scenes::NewObject("child", parent);
    child->Add<Witness>();
    AdvanceFrame();
    CHECK(Take().empty());
    CHECK(Scenes::Find("child") == nullptr);
    parent->SetActive(true);
    CHECK(Take() == Lines{"child.create", "child.enable"});
    CHECK(Scenes::Find("child") == child);
}

TEST_CASE_FIXTURE(Stage, "A component that hides its object while being created leaves it hidden") {
    SceneObject* object = Scenes::NewObject("a");
    object->SetActive(false);
    object->Add<Witness>()->during = [](Witness& self, const std::string&) {
        self.object->SetActive(false);
    };
    object->SetActive(true);
    AdvanceFrame();
    CHECK(Take() == Lines{"a.create"});
}

TEST_CASE_FIXTURE(Stage, "A destroyed object is null at once, but readable until the frame ends") {
    SceneObject* parent = Scenes::NewObject("parent");
    Ref<Witness> child = Scenes::NewObject("child", parent)->Add<Witness>();
    Ref<SceneObject> other = Scenes::NewObject("other");
    std::unordered_map<Ref<SceneObject>, int, std::hash<Ref<SceneObject>>, SameObject> ages{
        {parent, 1}, {other, 2}};
    parent->Destroy();
    parent->Destroy();
    other->Destroy();
    CHECK_FALSE(child);
    CHECK(child == nullptr);
    CHECK(child->object->name == "child");
    CHECK(ages.size() == 2);
    CHECK(ages[other] == 2);
    AdvanceFrame();
    CHECK_THROWS(child->object->name.clear());
    CHECK(Scenes::AllObjects().empty());
}

TEST_CASE_FIXTURE(Stage, "A component added to a destroyed object is destroyed with it") {
    SceneObject* object = Scenes::NewObject("a");
    object->Destroy();
    object->Add<Witness>();
    AdvanceFrame();
    CHECK(Take() == Lines{"a.create", "a.enable", "a.disable", "a.destroy"});
}

TEST_CASE_FIXTURE(Stage, "The last hooks of all children run, even if one adds and reorders some") {
    SceneObject* parent = Scenes::NewObject("parent");
    for (const char* name : {"a", "b"}) Scenes::NewObject(name, parent)->Add<Witness>();
    Take();
    parent->GetInChildren<Witness>()->during = [](Witness& self, const std::string& hook) {
        if (hook != "destroy") return;
        self.object->SetChildIndex(1);
        Scenes::NewObject("new", self.object->Parent());
    };
    parent->Destroy();
    AdvanceFrame();
    CHECK(Take() == Lines{"a.disable", "a.destroy", "b.disable", "b.destroy"});
}

TEST_CASE_FIXTURE(
    Stage, "An exception ends only the hook or listener that threw it, and the log names it") {
    TestLog log;
    auto* bad = Scenes::NewObject("bad")->Add<Witness>();
    bad->during = [](Witness&, const std::string& hook) {
        if (hook == "frame") throw std::runtime_error("no ammunition");
    };
    auto* good = Scenes::NewObject("good")->Add<Witness>();
    AdvanceFrame();
    CHECK(Take().back() == "good.late");
    CHECK(log.Has("\"bad\", OnFrame: no ammunition"));

    Event<> event;
    event.Add(bad, &Witness::OnFrame);
    event.Add(good, &Witness::OnFrame);
    event.Raise();
    CHECK(Take().back() == "good.frame");
    CHECK(log.Has("\"bad\", an event listener: no ammunition"));
}

TEST_CASE("A listener that deletes itself and then fails is only a line in the log") {
    struct Guest : Object {
        void Leave() {
            delete this;
            throw std::runtime_error("no way back");
        }
    };
    TestLog log;
    Event<> event;
    event.Add(new Guest, &Guest::Leave);
    event.Raise();
    CHECK(log.Has("an event listener: no way back"));
}

TEST_CASE_FIXTURE(Stage,
                  "A pause reaches every object, even if the first one creates many others") {
    Scenes::NewObject("a")->Add<Witness>()->during = [](Witness&, const std::string& hook) {
        for (int i = 0; hook == "pause" && i < 1000; ++i) Scenes::NewObject("new");
    };
    Scenes::NewObject("b")->Add<Witness>();
    AdvanceFrame();
    Take();
    Steps::NotifyPause(true);
    CHECK(Take() == Lines{"a.pause", "b.pause"});
}

TEST_CASE_FIXTURE(Stage, "Poses follow the parent, and a change of parent keeps the world pose") {
    SceneObject* parent = Scenes::NewObject("parent");
    SceneObject* child = Scenes::NewObject("child", parent);
    child->SetLocalPosition({0, 0, 2});
    parent->SetPosition({1, 0, 0});
    parent->SetRotation(Quaternion::Euler(0, 90, 0));  // forward now points right
    CHECK(Distance(child->Position(), {3, 0, 0}) < 1e-5f);
    CHECK(Distance(child->Forward(), {1, 0, 0}) < 1e-5f);
    SceneObject* other = Scenes::NewObject("other");
    other->SetPosition({5, 5, 5});
    other->SetLocalScale({2, 2, 2});
    child->SetParent(other);
    CHECK(Distance(child->Position(), {3, 0, 0}) < 1e-5f);
    CHECK(Distance(child->LocalPosition(), {-1, -2.5f, -2.5f}) < 1e-5f);
    other->SetPosition({6, 5, 5});
    CHECK(Distance(child->Position(), {4, 0, 0}) < 1e-5f);
}

TEST_CASE_FIXTURE(Stage, "Posted messages arrive in the next frame, in order") {
    std::string got;
    Mailbox::Post([&] { got += "a", Mailbox::Post([&] { got += "c"; }); });
    Mailbox::Post([&] { got += "b"; });
    CHECK(got.empty());
    AdvanceFrame();
    CHECK(got == "ab");
    AdvanceFrame();
    CHECK(got == "abc");
}

TEST_CASE_FIXTURE(
    Stage,
    "An event calls all listeners it had when raised, duplicates twice, destroyed ones never") {
    struct Listener : Component {
        Event<int>* event = nullptr;
        int heard = 0;
        void Hear(int number) { heard += number; }
        void HearOnce(int) {
            ++heard, event->Remove(this, &Listener::HearOnce), event->Remove(this, &Listener::Hear);
        }
    };
    Event<int> event;
    event.Raise(1);
    auto* listener = Scenes::NewObject("a")->Add<Listener>();
    listener->event = &event;
    event.Add(listener, &Listener::HearOnce);
    event.Add(listener, &Listener::Hear);
    event.Add(listener, &Listener::Hear);
    event.Raise(10);
    CHECK(listener->heard == 21);
    event.Raise(10);
    CHECK(listener->heard == 31);
    listener->object->Destroy();
    event.Raise(10);
    CHECK(listener->heard == 31);
    AdvanceFrame();
    event.Add(Scenes::NewObject("b")->Add<Listener>(), &Listener::Hear);
    CHECK(event.Count() == 1);
}
