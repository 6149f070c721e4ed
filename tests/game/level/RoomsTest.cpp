// The rules that a room's layout and enemies must follow to make a good fight.
#include <doctest/doctest.h>

#include <cmath>
#include <set>

#include "engine/Content.h"
#include "engine/Screen.h"
#include "engine/TemplateCopier.h"
#include "engine/navigation/Navigation.h"
#include "engine/rendering/Camera.h"
#include "game/combat/EnemyParameters.h"
#include "game/stage/RoomPlan.h"
#include "game/stage/waves/EnemyInstantiation.h"
#include "game/stage/waves/EnemyNames.h"
#include "tests/ParallelRunner.h"
#include "tests/game/Chapters.h"
#include "tests/game/Room.h"
#include "tests/game/ScriptedPlayer.h"

namespace {
using Tile = std::pair<int, int>;  // row and column

const std::string solid = "#%~tafb", high = "#taf", hurting = "^mnc";
const std::vector<std::string> traps{"^", ":", "m", "n", "c", "-|", "=", "t", "a", "fo"};

bool Has(const std::string& symbols, char symbol) {
    return symbols.find(symbol) != symbols.npos;
}
Vector3 Middle(Tile tile) {
    return {float(tile.second) + 0.5f, 0, 9.5f - float(tile.first)};
}

class Plan {
public:
    explicit Plan(const Json& json) {
        for (const Json& row : json.Items()) rows.push_back(row.Text());
    }
    char At(Tile tile) const {
        bool isInside = tile.first >= 0 && tile.first < RoomPlan::Height && tile.second >= 0 &&
                        tile.second < RoomPlan::Width;
        return isInside ? rows[size_t(tile.first)][size_t(tile.second)] : '#';
    }
    template <class Condition>
    std::vector<Tile> Where(Condition condition) const {
        std::vector<Tile> tiles;
        for (int row = 0; row < RoomPlan::Height; ++row)
            for (int column = 0; column < RoomPlan::Width; ++column)
                if (condition(At({row, column}))) tiles.emplace_back(row, column);
        return tiles;
    }
    // Tiles that something `width` tiles wide can reach from the start.
    std::set<Tile> ReachableTiles(const std::string& closed, int width = 1) const {
        auto isFree = [&](Tile tile) {
            for (int i = 0; i < width * width; ++i)
                if (Has(closed, At({tile.first + i / width, tile.second + i % width})))
                    return false;
            return true;
        };
        std::vector<Tile> todo{{14, 5}};
        std::set<Tile> seen(todo.begin(), todo.end());
        while (!todo.empty()) {
            auto [row, column] = todo.back();
            todo.pop_back();
            for (Tile next :
                 {Tile{row + 1, column}, {row - 1, column}, {row, column + 1}, {row, column - 1}})
                if (isFree(next) && seen.insert(next).second) todo.push_back(next);
        }
        return seen;
    }
    // Whether a shot from the start reaches the tile.
    bool IsInLineOfFire(Tile tile) const {
        Vector3 start = Middle({14, 5}) + Vector3{0, 0, -0.5f}, offset = Middle(tile) - start;
        Vector3 side = Vector3{offset.z, 0, -offset.x}.Normalized() * 0.18f;
        for (float part = 0; part < 1; part += 0.005f) {
            for (float edge : {-1.0f, 1.0f}) {
                Vector3 position = start + offset * part + side * edge;
                if (Has(high, At({int(std::floor(10 - position.z)), int(position.x)})))
                    return false;
            }
        }
        return true;
    }

private:
    std::vector<std::string> rows;
};

void CheckLayout(const Plan& plan) {
    for (int column : {4, 5, 6}) CHECK(plan.At({0, column}) == 'g');
    CHECK(plan.At({15, 5}) == 's');
    for (int row : {0, 1, 2, 3, 13, 14, 15, 16, 17})  // kept free for the gate, pickups and heroes
        for (int column = 4; column < 8; ++column)
            CHECK_FALSE(Has("#%~taf", plan.At({row, column})));
    std::set<Tile> reachable = plan.ReachableTiles(solid);
    for (Tile tile : plan.Where([](char symbol) { return !Has(solid, symbol); }))
        CHECK_MESSAGE(reachable.contains(tile), "no way to row ", tile.first, ", column ",
                      tile.second);
    CHECK(plan.ReachableTiles(solid + hurting).contains({0, 5}));
    std::set<Tile> wide = plan.ReachableTiles("#%~taf", 2);
    CHECK((wide.contains({0, 4}) || wide.contains({0, 5})));
    int kinds = 0;
    for (const std::string& trap : traps)
        kinds += !plan.Where([&](char symbol) { return Has(trap, symbol); }).empty();
    CHECK(kinds <= 1);
}

void CheckPositions(const Plan& plan) {
    std::vector<Tile> positions =
        plan.Where([](char symbol) { return std::isupper(symbol) || std::isdigit(symbol); });
    // Crates keep the gate shut, so the hero must be able to shoot them from the start and from
    // both sides. A stone in front of a mine would hide it.
    for (Tile crate : plan.Where([](char symbol) { return symbol == 'b'; })) {
        CHECK(plan.IsInLineOfFire(crate));
        for (int row : {crate.first - 1, crate.first + 1})
            CHECK_FALSE(Has(high, plan.At({row, crate.second})));
    }
    for (Tile mine : plan.Where([](char symbol) { return Has("mnc", symbol); }))
        CHECK_FALSE(Has(high, plan.At({mine.first + 1, mine.second})));
    bool isAnyEnemyInLineOfFire = positions.empty();
    for (Tile position : positions) {
        CAPTURE(position.first);
        CAPTURE(position.second);
        Vector3 middle = Middle(position);
        CHECK(Distance(middle, {5.5f, 0, -5}) >= 4);
        CHECK(middle.z >= -2);
        CHECK_FALSE(
            Has(high, plan.At({position.first + 1, position.second})));  // would hide the enemy
        for (Tile other : positions)
            if (other != position) CHECK(Distance(middle, Middle(other)) >= 2);
        isAnyEnemyInLineOfFire = isAnyEnemyInLineOfFire || plan.IsInLineOfFire(position);
    }
    CHECK(isAnyEnemyInLineOfFire);
}

// Takes a template's name, even if there is no such template yet.
int HealthOf(const std::string& name) {
    if (name == "BigBat") return 1260 + 2 * 700;  // including those it splits into
    if (name == "DoubleDozer") return 3 * 840;
    for (const Json& enemy : (*Content::Read("backend", "EnemyParameters"))["Parameters"].Items()) {
        std::string known = enemy["Name"].Text();
        std::erase_if(known, [](char c) { return !std::isalnum(c); });
        if (known == name) return enemy["HP"].Int();
    }
    const EnemyParameters* own = Original(TemplateNamed<EnemyParameters>(name));
    CHECK_MESSAGE(own, "there is no character called ", name);
    return own ? own->MaxHealth : 0;
}

// Misspelt enemies, and enemies without a position on the plan, would never appear. Checks the sets
// of enemies at any depth of the scene.
void CheckNames(const Plan& plan, const Json& part) {
    for (const JsonMember& member : part["enemies"].Members()) {
        size_t positions = plan.Where([&](char symbol) { return symbol == member.key[0]; }).size();
        std::vector<std::string> names = ParseEnemyNames(member.value.Text(), positions);
        CHECK_MESSAGE(names.size() <= positions, member.value.Text());
        for (const std::string& name : names)
            CHECK_MESSAGE(Content::FindFile("templates", name), name);
    }
    for (const JsonMember& member : part.Members()) CheckNames(plan, member.value);
    for (const Json& item : part.Items()) CheckNames(plan, item);
}

void CheckSet(const Plan& plan, const Json& enemies, float strength) {
    CAPTURE(enemies.Write());
    int health = 0, count = 0;
    for (const JsonMember& member : enemies.Members()) {
        size_t positions = plan.Where([&](char symbol) { return symbol == member.key[0]; }).size();
        std::vector<std::string> names = ParseEnemyNames(member.value.Text(), positions);
        CHECK(names.size() > 0);
        for (const std::string& name : names) health += HealthOf(name);
        if (member.key != "b") count += int(names.size());
    }
    float secondsToBeatThem = float(health) / 170 / strength;  // for a hero ready for the chapter
    CHECK(secondsToBeatThem > 20);
    CHECK(secondsToBeatThem < 30);
    CHECK(count >= 6);
    CHECK(count <= 9);
}

template <class Part>
const Part* PartOfScene(const std::string& name) {
    const SceneObject* original = OriginalOf(FindScene(name));
    return original ? original->GetInChildren<Part>(true) : nullptr;
}
// Game modes have their own stage controllers and different requirements. In cinematic scenes
// nobody walks.
bool IsChapterRoom(const std::string& scene) {
    const GameControl* stage = PartOfScene<GameControl>(scene);
    return stage && IsExactly<GameControl>(*stage) && !PartOfScene<CinematicScene>(scene);
}
}  // namespace

TEST_CASE("Every room's layout and enemies make for a good fight") {
    int rooms = 0;
    ContentReport report;
    for (const std::string& name : Content::Names("scenes")) {
        Json scene = Content::ReadWithBases("scenes", name, report).value_or(Json());
        const Json& rows = scene["children"]["Plan"]["components"]["RoomPlan"]["rows"];
        if (rows.Size() == 0) continue;
        CAPTURE(name);
        Plan plan(rows);
        CheckNames(plan, scene);
        if (!IsChapterRoom(name)) continue;
        ++rooms;
        CheckLayout(plan);
        CheckPositions(plan);
        const Chapter* chapter = ChapterOfRoom(name);
        bool hasBoss = !plan.Where([](char symbol) { return symbol == 'Q'; }).empty();
        if (hasBoss || !chapter) continue;
        const Json& parts = scene["children"]["Enemies"]["components"];
        const auto& sets = parts["EnemyInstantiation"]["_enemyConfigurations"].Items();
        for (const Json& set : sets) {
            bool isVeryFirst = name == "Jungle_Clearing" && &set == &sets.back();  // an easier one
            if (!isVeryFirst) CheckSet(plan, set["enemies"], chapter->strength);
        }
    }
    CHECK(rooms >= 42);
}

TEST_CASE("The hero can walk from the start of every room to its gate") {
    for (const std::string& name : Content::Names("scenes")) {
        if (!IsChapterRoom(name)) continue;
        CAPTURE(name);
        Room room({}, name.c_str());
        NavPath path = Navigation::Find(room.Hero().object->Position(), {5.5f, 0, 9});
        CHECK(path.kind == NavPath::Kind::Complete);
        CHECK(path.Length() < 25);
    }
}

TEST_CASE("No enemy hurts the hero during the first second of a fight") {
    for (const std::string& name : Content::Names("scenes")) {
        if (!ChapterOfRoom(name)) continue;
        size_t sets = PartOfScene<EnemyInstantiation>(name)->GetEnemyConfiguration().size();
        for (size_t set = 0; set < sets; ++set) {
            CAPTURE(name);
            CAPTURE(set);
            Room room(name.c_str(), int(set));
            auto isFighting = [&] {
                return !room.Stage().EnemyDictionary.IsEmpty() && !room.Stage().IsPaused();
            };
            REQUIRE(room.RunUntil(isFighting) < 3);
            int health = room.HeroHealth();
            room.Run(1);
            CHECK(room.HeroHealth() == health);
        }
    }
}

TEST_CASE("Every screen format shows the full width of the room at the hero's position") {
    for (Vector2 screen : {Vector2{1080, 1920}, {1080, 2400}, {1200, 1600}}) {
        Screen::SetPixels(screen);
        Room room;
        room.Run(0.5f);
        for (float x : {0.0f, 11.0f}) {
            float seen = Camera::Main()->ToViewport({x, 0, -5}).x;
            CHECK(seen > 0);
            CHECK(seen < 1);
        }
    }
    Screen::SetPixels({1080, 1920});
}

// Plays the fight slowly and without dying. Returns an error if it isn't won within three minutes.
static std::string CheckRoomCanBeWon(const std::string& name, int set) {
    Room room(name.c_str(), set);
    ScaleHeroForChapter(std::end(Chapters)[-1]);
    ScriptedPlayer player;
    player.reaction = 30;
    for (int frame = 0; frame < 3 * 60 * 60; ++frame) {
        if (room.Stage().EndStageFlag) return "";
        room.Hero().Stats()->CurrentHP = room.Hero().Stats()->MaxHealth;
        player.AdvanceFrame();
    }
    std::string left = Text("set ", set, " of ", name, " has no end:");
    for (auto& [object, enemy] : room.Stage().EnemyDictionary)
        if (object) left += Text(" ", object->name);
    return left + "\n";
}

TEST_CASE("Every set of enemies in every room can be beaten" * doctest::test_suite("long")) {
    ParallelRunner fights;
    ContentReport report;
    for (const std::string& name : Content::Names("scenes")) {
        if (!IsChapterRoom(name) || name == "Arena_Training") continue;  // its dummies get up again
        Json scene = Content::ReadWithBases("scenes", name, report).value_or(Json());
        const Json& parts = scene["children"]["Enemies"]["components"];
        size_t sets = parts["EnemyInstantiation"]["_enemyConfigurations"].Size() +
                      parts["WaveControl"]["_waveConfigurations"].Size();
        for (size_t set = 0; set < sets; ++set)
            fights.Add([=] { return CheckRoomCanBeWon(name, int(set)); });
    }
    CHECK(fights.Run() == "");
}
