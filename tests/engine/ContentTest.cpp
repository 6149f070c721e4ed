#include <doctest/doctest.h>

#include <filesystem>

#include "engine/Content.h"
#include "engine/Files.h"
#include "engine/Frame.h"
#include "engine/StartOver.h"
#include "engine/animation/Curve.h"
#include "engine/physics/Physics.h"
#include "tests/TestFolder.h"
#include "tests/TestLog.h"

// Sample classes of every kind that the game uses.
enum class Mood { Calm = 0, Angry = 5 };
struct Drop {
    std::string item;
    int amount = 1;
};
struct Loot {
    Mood mood = Mood::Calm;
    std::vector<Drop> drops;
    std::map<std::string, float> chances;
    virtual ~Loot() = default;
};
struct ChestLoot : Loot {
    bool isLocked = false;
};
struct Chest {
    std::vector<std::shared_ptr<Loot>> loots;
    int64_t openedAt = -1;
};
class Leg : public Component {
public:
    float length = 1;
    Curve bend;
};
class Walker : public Component {
public:
    void SetTarget(Ref<SceneObject> newTarget, float speedFactor, bool isLoud) {
        target = newTarget;
        speed *= speedFactor;
        loud = isLoud;
    }
    float Speed() const { return speed; }
    std::vector<Ref<Leg>> legs;
    Ref<SceneObject> head;
    Ref<SceneObject> target;
    Template<Walker> child, SpareWalkerPrefab;
    Loot loot;
    Mood mood = Mood::Calm;
    bool loud = false;

private:
    float speed = 2;
};
class Runner : public Walker {
public:
    Values last;
    void Take(const Values& values) { last = values; }
    void CheckContent(ContentReport& report) const override {
        report.Check(!legs.empty(), "needs legs");
    }
};

DESCRIBE_ENUM(Mood, Calm, Angry)
DESCRIBE(Drop, void, item, amount)
DESCRIBE(Loot, void, mood, drops, chances)
DESCRIBE(ChestLoot, Loot, isLocked)
DESCRIBE(Chest, void, loots, openedAt)
DESCRIBE(Leg, Component, length, bend)
DESCRIBE(Walker, Component, legs, head, target, child, SpareWalkerPrefab, loot, mood, speed,
         SetTarget)
DESCRIBE(Runner, Walker, Take)

TEST_CASE("Records keep their values and the class of each element when written and read") {
    Json json = Json::Parse(
        R"({"LOOTS": [{"mood": 5, "$type": "Some.Place+ChestLoot, Lib", "isLocked": true,
        "drops": [{"item": "sword"}]}, {"chances": {"gem": 0.25}}], "unknown": 1, "openedAt": 1766436810000})");
    Chest chest;
    CHECK(ReadRecord(chest, json));
    REQUIRE(chest.loots.size() == 2);
    CHECK(IsExactly<ChestLoot>(*chest.loots[0]));
    CHECK(ClassOf(*chest.loots[0])->Base()->name == "Loot");
    CHECK(chest.loots[0]->mood == Mood::Angry);
    CHECK(chest.loots[1]->chances["gem"] == 0.25f);
    Chest again;
    CHECK(ReadRecord(again, WriteRecord(chest)));
    CHECK(WriteRecord(again).Write() == WriteRecord(chest).Write());
    CHECK(WriteRecord(again)["openedAt"].Int64() == 1766436810000);
}

namespace {
std::string AllErrors() {
    std::string all;
    for (const std::string& error : Content::CheckAll().errors) all += error + "\n";
    return all;
}

struct ContentStage {
    ContentStage() {
        StartOver();
        Content::SetFolder(TestFolder() + "/content");
        Write("layers", R"({"names": {"Water": 4}})");
        Write("templates/Walker", R"({"tag": "Enemy", "layer": "Water", "components": {"Walker": {
            "legs": ["Body/Left", "Body/Right"], "head": "Head", "child": "Runner", "speed": 3}},
            "children": {"Body": {"position": [0, 1, 0], "children": {
                "Left": {"components": {"Leg": {"length": 2}}}, "Right": {"components": {"Leg": {}}}}},
                "Head": {}}})");
        Write("templates/Runner", R"({"base": "Walker", "scale": 1.5, "components": {"Walker": null,
            "Runner": {"legs": ["Body/Left"], "mood": "Angry"}}, "children": {"Head": null}})");
        Write("templates/SpareWalker", R"({"base": "Walker"})");
        Write("scenes/Field", R"({"children": {"A": {"base": "Walker", "position": [5, 0, 0],
            "components": {"Walker": {"target": "B"}}}, "B": {"active": false}}})");
    }
    ~ContentStage() {
        StartOver();
        std::filesystem::remove_all(Content::Folder());
        Content::SetFolder("");
    }
    void Write(const std::string& name, const std::string& text) {
        REQUIRE(WriteFile(Content::Folder() + "/" + name + ".json", text));
        Content::Reload();
    }
};
}  // namespace

TEST_CASE_FIXTURE(ContentStage,
                  "Copies have the values of their template, and refer to their own parts") {
    CHECK(AllErrors() == "");
    auto* first = Create(TemplateNamed<Walker>("Walker"), {1, 2, 3});
    auto* second = Create(TemplateNamed<Walker>("Walker"));
    CHECK(first->object->name == "Walker(Clone)");
    CHECK(first->object->layer == 4);
    CHECK(first->Speed() == 3);
    CHECK(first->legs[0]->length == 2);
    CHECK(first->legs[0]->object->Position() == Vector3{1, 3, 3});
    CHECK(first->legs[0] != second->legs[0]);
    CHECK(Create(first->SpareWalkerPrefab)->object->name == "SpareWalker(Clone)");  // by its name
    auto* runner = Create(first->child);
    CHECK(IsExactly<Runner>(*runner));
    CHECK(runner->mood == Mood::Angry);
    CHECK(runner->object->LocalScale() == Vector3::One() * 1.5f);
    CHECK(runner->object->FindChild("Head") == nullptr);
}

TEST_CASE_FIXTURE(ContentStage,
                  "Later bases override earlier ones, and the file itself overrides them all") {
    Write("templates/Tall",
          R"({"tag": "Tall", "layer": 3, "scale": 2, "components": {"Leg": {"length": 7}}})");
    Write("templates/Bent", R"({"layer": 4, "scale": 3,
        "components": {"Leg": {"bend": [[0, 1], [2, 5, "linear"], [4, 0]]}}})");
    Write("templates/Both", R"({"base": ["Tall", "Bent"], "scale": 5})");
    auto* leg = Create(TemplateNamed<Leg>("Both"));
    CHECK(leg->object->tag == "Tall");
    CHECK(leg->object->layer == 4);
    CHECK(leg->object->LocalScale().x == 5);
    CHECK(leg->length == 7);
    Write("templates/Both", R"({"base": "Walker", "children": {"Hat": {"before": "Body"}}})");
    SceneObject* walker = Create(TemplateNamed("Both"));
    CHECK(walker->Children()[0]->name == "Hat");
    CHECK(walker->Children().size() == 3);
    for (auto [time, value] : {std::pair{-1.0f, 1.0f}, {1, 3}, {2, 5}, {3, 2.5f}, {9, 0}})
        CHECK(leg->bend.At(time) == doctest::Approx(value));
}

TEST_CASE_FIXTURE(ContentStage, "A clip can remove what the base of its base has") {
    Write("clips/Walk", R"({"length": 1, "events": [[0.5, "Step"]]})");
    Write("clips/Sneak", R"({"base": "Walk", "length": 2})");
    Write("clips/Float", R"({"base": "Sneak", "events": null})");
    ContentReport report;
    Json clip = *Content::ReadWithBases("clips", "Float", report);
    CHECK(clip["length"].Int() == 2);
    CHECK(clip["events"].IsNull());
    CHECK(report.errors.empty());
}

TEST_CASE_FIXTURE(ContentStage, "Extras add files of their own and extend older ones") {
    Write("tables/Prices", R"({"rows": [{"of": "Hat"}], "coins": {"Hat": 3}})");
    Write("extras/Cat/tables/Prices", R"({"rows": [{"of": "Cat"}], "coins": {"Cat": 9}})");
    Write("extras/Cat/templates/animals/Cat", R"({"base": "Walker", "layer": 2})");
    CHECK(AllErrors() == "");
    CHECK(Create(TemplateNamed("Cat"))->layer == 2);
    CHECK(Content::Names("templates/animals") == std::vector<std::string>{"Cat"});
    CHECK(Content::Read("tables", "Prices")->Write() ==
          R"({"rows":[{"of":"Hat"},{"of":"Cat"}],"coins":{"Hat":3,"Cat":9}})");
    TestLog log;
    Write("extras/Dog/tables/Prices", R"({"coins": {"Cat": 1}})");
    Content::Read("tables", "Prices");
    CHECK(
        log.Has("extras/Dog/tables/Prices.json:1 sets a value that extras/Cat/tables/Prices.json:1 "
                "already sets"));
}

TEST_CASE_FIXTURE(ContentStage, "Loading a scene replaces everything that isn't kept") {
    SceneObject* kept = Scenes::NewObject("kept");
    kept->KeepAcrossScenes();
    Ref<SceneObject> old = Scenes::NewObject("old");
    Physics::SetGravity({0, -20, 0});  // left by something that jumped and never landed
    Scenes::Load("Nowhere");
    Scenes::Load("Field");
    CHECK(old);
    AdvanceFrame();
    CHECK_FALSE(old);
    CHECK((Physics::Gravity() == Physics::DefaultGravity));
    CHECK(Scenes::ActiveName() == "Field");
    CHECK(Scenes::Find("kept") == kept);
    auto* walker = Scenes::Find("A")->Get<Walker>();
    CHECK(walker->target->name == "B");
    CHECK_FALSE(walker->target->IsActive());
    TestLog log;
    Scenes::Load("Nowhere");
    AdvanceFrame();
    CHECK(log.lines.size() == 1);
    CHECK(Scenes::ActiveName() == "Field");
}

TEST_CASE_FIXTURE(ContentStage,
                  "Functions can be called by name, and their arguments are checked") {
    auto* runner = Create(TemplateNamed<Runner>("Runner"));
    SceneObject* target = Scenes::NewObject("target");
    CHECK(Call(*runner, "SetTarget", {target, 2, true}));
    CHECK(runner->target == target);
    CHECK(runner->Speed() == 4);
    CHECK(Send(*runner->object, "Take", {1, "two", Vector3{1, 2, 3}}) == 1);
    CHECK(runner->last.size() == 3);
    TestLog log;
    CHECK_FALSE(Call(*runner, "SetTarget", {Vector3{}, 3, true}));
    CHECK(log.Has(
        "Runner.SetTarget: takes (Ref<SceneObject>, float, bool), was given (vector, int, bool)"));
    CHECK_FALSE(Call(*runner, "Fly", {}));
}

TEST_CASE_FIXTURE(ContentStage, "Every mistake in content is reported with its file and key") {
    struct {
        const char *text, *error;
    } const cases[] = {
        {R"({"components": {"Walker": {"mood": "Quick"}}})",
         R"(Wrong.json:1: Walker.mood expects one of Calm, Angry, got "Quick")"},
        {R"({"components": {"Walker": {"sped": 1}}})",
         "Wrong.json:1: Walker has no field sped; it has legs, head, target, child, "
         "SpareWalkerPrefab, loot, mood, speed"},
        {R"({"components": {"Wolker": {}}})",
         "Wrong.json:1: Wrong has a component of the unknown class Wolker"},
        {R"({"components": {"Walker": {"legs": ["Tail"]}}})",
         R"(Wrong.json:1: Walker.legs names "Tail", which does not exist)"},
        {R"({"components": {"Walker": {"legs": ["T"]}}, "children": {"T": {}}})",
         R"(Wrong.json:1: Walker.legs names "T", which has no Leg)"},
        {R"({"components": {"Walker": {"child": "Cat"}}})",
         R"(Wrong.json:1: Walker.child expects the name of a template, got "Cat")"},
        {R"({"components": {"Runner": {}}})", "Wrong.json: Runner of Wrong: needs legs"},
        {R"({"sise": 3})", "Wrong.json:1: Wrong.sise is not a valid key of an object"},
        {R"({"children": {"T": {"before": "Cat"}}})",
         R"(Wrong.json:1: T has to come before "Cat", which is not one of its siblings)"},
        {R"({"base": "Cat"})", R"(Wrong.json:1: there is no base "Cat")"},
        {"{", "Wrong.json cannot be read"},
    };
    for (auto& [text, error] : cases) {
        TestLog log;
        Write("templates/Wrong", text);
        CHECK(AllErrors() == std::string(error) + "\n");
    }
}
