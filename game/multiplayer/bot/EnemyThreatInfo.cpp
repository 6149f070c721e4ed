#include "game/multiplayer/bot/EnemyThreatInfo.h"

#include <set>
#include <unordered_map>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Text.h"

namespace {
struct ThreatKind : ThreatInfo {  // many attacks are dodged in the same way
    std::string Kind;
    std::vector<std::string> Keys;
    std::vector<std::string> AimedKeys;  // of attacks that name their target
};
}  // namespace

DESCRIBE(ThreatInfo, void, DistanceDetectValue, MoveDistanceValue, TypeOfThreat, Removable,
         RadiusDetectValue, ForwardRayDistance, NumberOfForwardRays)
DESCRIBE(ThreatKind, ThreatInfo, Kind, Keys, AimedKeys)

using Records = std::unordered_map<std::string, ThreatInfo>;

static void Add(const ThreatKind& kind, bool isAimed, Records& records, ContentReport& report) {
    for (const std::string& key : isAimed ? kind.AimedKeys : kind.Keys) {
        auto [record, isNew] = records.emplace(key, kind);
        if (!isNew) report.Fail(Text("the threat ", key, " is listed twice"));
        record->second.OnlyTargetDetect = isAimed;
    }
}

static void Check(const ThreatKind& kind, ContentReport& report) {
    auto check = [&](bool isFine, const char* rule) {
        if (!isFine) report.Fail(Text("threats of the kind ", kind.Kind, ": ", rule));
    };
    check(kind.DistanceDetectValue > 0 && kind.MoveDistanceValue > 0,
          "DistanceDetectValue and MoveDistanceValue must be above 0");
    if (kind.TypeOfThreat == TypeOfThreat::StrateBulletThreat)
        check(kind.NumberOfForwardRays > 0,
              "a StrateBulletThreat needs NumberOfForwardRays above 0");
    if (kind.TypeOfThreat == TypeOfThreat::OnPointDamageThreat)
        check(kind.RadiusDetectValue > 0, "an OnPointDamageThreat needs RadiusDetectValue above 0");
}

static Records ReadRecords(ContentReport& report) {
    Records records;
    const Json* file =
        Content::FindFile("bot", "EnemyThreats") ? Content::Read("bot", "EnemyThreats") : nullptr;
    if (!file) return records;
    for (const Json& entry : (*file)["EnemyThreats"].Items()) {
        ContentReader reader;
        ThreatKind kind;
        ReadDescribed(&kind, entry, reader, TypeName<ThreatKind>());
        for (const std::string& error : reader.errors) report.Fail(error);
        Check(kind, report);
        Add(kind, false, records, report);
        Add(kind, true, records, report);
    }
    return records;
}

// Every key under which a template announces its attacks must have a record.
static void CheckKeys(const Json& node, const Records& records, ContentReport& report) {
    static const std::set<std::string> fields{"ThreatKey", "PieceThreat", "BulletThreat",
                                              "ShotKey"};
    for (auto& [name, value] : node.Members()) {
        const std::string& key = value.Text();
        if (fields.contains(name) && !key.empty() && !records.contains(key))
            report.Fail(Text(value.FileAndLine(), ": bot/EnemyThreats.json has no threat ", key));
        CheckKeys(value, records, report);
    }
}

static const bool isChecked = Content::AddCheck([](ContentReport& report) {
    Records records = ReadRecords(report);
    if (records.empty()) return;
    for (const std::string& name : Content::Names("templates"))
        if (const Json* file = Content::Read("templates", name)) CheckKeys(*file, records, report);
});

const ThreatInfo* ThreatInfo::Find(const std::string& key) {
    static Records records;
    static int version = 0;
    if (std::exchange(version, Content::Version()) != Content::Version()) {
        ContentReport report;
        records = ReadRecords(report);
        report.LogErrors();
    }
    auto found = records.find(key);
    return found != records.end() ? &found->second : nullptr;
}
