// Serves the game's data tables, which the client requests at startup.
#include "engine/Crypto.h"
#include "standins/backend/Events.h"
#include "standins/backend/Progress.h"
#include "standins/backend/Rotation.h"

namespace backend {

static void MarkActive(Json& list, const char* flag, size_t active) {
    for (size_t i = 0; i < list.Size(); ++i) list.Items()[i][flag] = i == active;
}

// Picks the rooms for the player's next run. Rooms rotate with every run, last bosses each time the
// player has met one. The cinematic before the last fight belongs to the default boss, and is left
// out once the chapter has been beaten.
static void ChooseLevels(const Call& call, Json& chapter) {
    Json::List& levels = chapter["Levels"].Items();
    int order = chapter["OrderNumber"].Int();
    int runs = PlaysOf(call.profile.PlaythroughData, order);
    int lastFights = PlaysOf(call.memory.LastFights, order);
    for (Json& level : levels) {
        auto turns = call.tables.levels.TakeTurns.find(level["LevelName"].Text());
        if (turns == call.tables.levels.TakeTurns.end()) continue;
        size_t times = size_t(&level == &levels.back() ? lastFights : runs);
        size_t turn = times % (turns->second.size() + 1);
        if (turn == 0) continue;
        const RoomTurn& room = turns->second[turn - 1];
        level["LevelName"] = room.LevelName;
        level["EnemyConfiguration"] = room.EnemyConfiguration;
        level.Remove("CinematicScene");
    }
    const BestLevel* best = FindBestLevel(call.profile, order);
    if (best && best->Level + 1 >= int(levels.size())) levels.back().Remove("CinematicScene");
}

// Anything that varies over time is written into the document, so that its checksum changes.
static Json DocumentOf(const Call& call, const std::string& collection, int dataset) {
    const Json* stored = Tables::Document(collection, dataset);
    if (!stored) throw Refusal("UNKNOWN COLLECTION");
    Json document = *stored;
    if (collection == "GameSettings") {
        Json& settings = document["Settings"];
        settings["PasswordHash"] = call.memory.PasswordHash;
        settings["SaltKey"] = call.memory.SaltKey;
        settings["ViKey"] = call.memory.ViKey;
    } else if (collection == "MapData") {
        for (Json& chapter : document["Chapters"].Items()) ChooseLevels(call, chapter);
    } else if (collection == "DAILYCHALLENGES") {
        for (Json& challenge : document["DailyChallenges"].Items()) {
            Json& sequences = challenge["LevelSequences"];
            MarkActive(sequences, "IsSequenceActive", DailyIndex(call, sequences.Size()));
        }
    } else if (collection == "DAILYEVENTS") {
        for (Json& sequence : document["EventSequences"].Items())
            MarkActive(sequence["Events"], "IsActive", DailyIndex(call, sequence["Events"].Size()));
    } else if (collection == "DAILYSHOP") {
        document["ActiveOffer"] = DailyProduct(call).ProductID;
    }
    return document;
}

static Json Requested(const Call& call, const Fields& data) {
    return DocumentOf(call, data.Text("COLLECTION_NAME"), data.Int("DATASET_ID"));
}

Json LoadCollection(Call& call) {
    return Requested(call, call.attribute.Map("DATA"));
}

Json CheckCollection(Call& call) {
    Fields data = call.attribute.Map("CHECK_DATA");
    Json document = Requested(call, data);
    bool isCurrent = data.Text("CHECKSUM") == ToHex(Md5(document.Write()));
    call.extraReplyData["STATUS"] = isCurrent ? 1 : 0;
    return isCurrent ? Json() : document;
}

}  // namespace backend
