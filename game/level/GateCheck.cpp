// Checks the content for rooms without an exit: the gate is part of the frame's end piece, and the
// frame is only built if the room knows the level's weather.
#include "engine/Content.h"
#include "engine/TemplateCopier.h"
#include "engine/Text.h"
#include "game/level/LevelFrameMaker.h"
#include "game/level/Weather.h"
#include "game/services/PoolManager.h"
#include "game/stage/LevelToMatrix.h"

static void CheckLevel(const Json& level, const std::vector<LevelFrameData>& pieces,
                       const std::string& poolTag, const PoolManager& pools,
                       ContentReport& report) {
    const std::string& name = level["LevelName"].Text();
    const std::string& weatherID = level["WeatherID"].Text();
    const SceneObject* room =
        Content::FindFile("scenes", name) ? OriginalOf(FindScene(name)) : nullptr;
    if (!room || !room->GetInChildren<LevelToMatrix>()) return;
    const auto* control = room->GetInChildren<WeatherSystemControl>();
    const WeatherSettings* weather = control ? control->Find(weatherID) : nullptr;
    if (!weather)
        return report.Fail(Text(level.FileAndLine(), ": ", name, " has no weather settings ",
                                weatherID, ", so it would have no gate"));
    bool isFinal = level["IsFinalLevel"].Bool();
    auto ends = LevelFrameMaker::FindAll(pieces, FrameType::End, weather->WeatherType, isFinal);
    bool hasGate = !ends.empty() && std::ranges::any_of(pools._pools, [&](const Pool& pool) {
        return pool.Tag == ends.front()->PoolTag && pool.Tag.find(poolTag) != pool.Tag.npos;
    });
    if (!hasGate)
        report.Fail(
            Text(level.FileAndLine(), ": ", name, " has no gate for the weather ", weatherID));
}

static void CheckGates(ContentReport& report) {
    struct Table {
        const char *file, *runs, *frame, *pool;
    };
    static constexpr Table tables[] = {
        {"MapData", "Chapters", "LevelFrameConfig", "PoolTag"},
        {"EventParameters", "Events", "LevelFrameConfig", "Pool"},
        {"DAILYCHALLENGES", "DailyChallenges", "FrameConfigurationID", "PoolTag"}};
    for (const char* needed : {"LevelFrameMaker", "PoolManager"})
        if (!Content::FindFile("templates", needed)) return;
    const auto* frames = Original(TemplateNamed<LevelFrameMaker>("LevelFrameMaker"));
    const auto* pools = Original(TemplateNamed<PoolManager>("PoolManager"));
    if (!frames || !pools) return;
    for (const Table& table : tables) {
        const Json* file = Content::FindFile("backend", table.file)
                               ? Content::Read("backend", table.file)
                               : nullptr;
        if (!file) continue;
        for (const Json& run : (*file)[table.runs].Items()) {
            const FrameConfiguration* frame = frames->Find(run[table.frame].Int());
            if (!frame) {
                report.Fail(Text(run.FileAndLine(), ": its level frame does not exist"));
                continue;
            }
            auto check = [&](const Json& levels) {
                for (const Json& level : levels.Items())
                    CheckLevel(level, frame->PiecesFor(level["LevelName"].Text()),
                               run[table.pool].Text(), *pools, report);
            };
            check(run["Levels"]);
            for (const Json& sequence : run["LevelSequences"].Items()) check(sequence["Levels"]);
        }
    }
}

static const bool isAdded = Content::AddCheck(CheckGates);
