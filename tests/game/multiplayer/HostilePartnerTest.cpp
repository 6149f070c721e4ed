#include <doctest/doctest.h>

#include <map>

#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/services/RealtimeService.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/RemoteCalls.h"
#include "tests/game/multiplayer/CoopRuns.h"

static Value RandomValue(size_t type) {
    Random& chance = Chance();
    switch (type) {
        case 0:
            return chance.Pick(std::vector{-1, 0, 1, 7, 100001, 200001, INT_MAX, INT_MIN});
        case 1:
            return chance.Pick(std::vector{-1.0f, 0.0f, 0.5f, 30.0f, 1e30f});
        case 2:
            return chance.Range(0, 2) == 0;
        case 3:
            return std::string(chance.Pick(std::vector{"", "Beety", "<color=red>"}));
        default:
            return Vector3{chance.Pick(std::vector{0.0f, 5.0f, -1e30f}), 0, 5};
    }
}

// Returns random values of the given types; the types are the digits of `types` to the base of 5.
static Values RandomValues(size_t count, size_t types) {
    Values values;
    for (size_t i = 0; i < count; ++i, types /= 5) values.push_back(RandomValue(types % 5));
    return values;
}

// Returns random values that the operation accepts, or nothing if it takes a list or more than
// eight. Finds out once which types they have, by trying all combinations.
static std::optional<Values> RandomAcceptedValues(const Member& operation) {
    static std::map<const Member*, std::pair<size_t, size_t>> known;  // count and types
    constexpr size_t most = 8, none = most + 1;
    if (!known.contains(&operation)) {
        auto& [count, types] = known[&operation];
        for (size_t combinations = 1; count <= most; ++count, combinations *= 5) {
            for (types = 0; types < combinations; ++types)
                if (operation.fits(RandomValues(count, types))) break;
            if (types < combinations) break;
        }
    }
    auto [count, types] = known[&operation];
    if (count == none) return {};
    return RandomValues(count, types);
}

static void SendRandomCall() {
    std::vector<NetworkView*> views;
    for (auto& view : NetworkView::All())
        if (view) views.push_back(view.Get());
    if (views.empty()) return;
    NetworkView* view = Chance().Pick(views);
    std::vector<const Member*> operations;
    for (Component* component : view->object->Components())
        for (const ClassInfo* info = ClassOf(*component); info; info = info->Base())
            for (const Member& member : info->members)
                if (member.call && RemoteCalls::Find(*view, member.name).receiver)
                    operations.push_back(&member);
    if (operations.empty()) return;
    const Member& operation = *Chance().Pick(operations);
    if (auto values = RandomAcceptedValues(operation))
        RealtimeService::Instance->RaiseEvent(
            200, Values{view->ViewID, std::string(operation.name), *values});
}

TEST_CASE("No remote call from a partner can break the game") {
    CoopRuns runs;
    for (int caller : {0, 1}) {
        for (int start : {240, 600}) {
            auto turn = [=](Together::Turn& now) {
                for (int i = 0; i < 10 && now.player == caller && now.frame > start; ++i)
                    SendRandomCall();
            };
            runs.AddFullRun(Text("against ", 1 - caller, " from ", start), WithSkills(turn),
                            "Jungle_Clearing ", "Jungle_Clearing ");
        }
    }
}
