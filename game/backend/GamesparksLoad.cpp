#include "game/backend/GamesparksLoad.h"

#include "engine/Crypto.h"
#include "engine/Describe.h"
#include "engine/Mailbox.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/backend/Collections.h"
#include "game/backend/DataLoader.h"
#include "game/backend/FileEncryptor.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/platform/RemoteConfigData.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/InTutorial.h"

using Codes = GamesparksShortCodes;

static constexpr size_t TestVariants = 0;        // index of the list of table variants
static std::map<size_t, std::string> heldTexts;  // tables received, but not yet stored and parsed
static size_t loadingIndex = 0;                  // the collection being loaded
static std::map<size_t, int64_t> loadedDays;     // the day on which each collection was loaded
static const bool loadStartsOver = AtStartOver([] {
    heldTexts.clear();
    loadingIndex = 0;
    loadedDays.clear();
});
static int chain = 0;  // counts load chains; requests left from an ended session are ignored

static void LoadCollection(size_t index, bool isRetry = false);

void GamesparksLoad::Request(const std::string& scriptShortCode,
                             const std::string& eventAttributeKey, Json data,
                             GamesparksManager::ResponseHandler responseHandler) {
    if (GamesparksManager::CanSend())
        return GamesparksManager::Instance.LogEventRequest(
            scriptShortCode, eventAttributeKey, std::move(data), std::move(responseHandler));
    Mailbox::Post([=, started = chain] {  // retries in the next frame
        if (started == chain && DataLoader::_dataLoadingAlreadyStartd)
            Request(scriptShortCode, eventAttributeKey, data, responseHandler);
    });
}

static void RequestSettings() {
    Json data{{Codes::P_COLLECTION_NAME, "GameSettings"}, {Codes::P_DATASET_ID, 1}};
    GamesparksLoad::Request(Codes::S_LOAD_ONE_DATASET, Codes::E_DATA, std::move(data),
                            GamesparksData::GameSettingsData::LoadGameSettingsResponse);
}

float GamesparksLoad::LoadingProgress() {
    return float(loadingIndex) / float(Collections.size());
}

void GamesparksLoad::LoadGameSettings() {
    ++chain;
    loadingIndex = 0;
    RequestSettings();
}

void GamesparksData::GameSettingsData::LoadGameSettingsResponse(const BackendReply& reply) {
    if (reply.HasErrors) {
        RequestSettings();
        return LogError("<color=red> Game Settings Data Error : ", reply.Errors.Write(),
                        "</color>");
    }
    const Json& settings = GetRequired(GetRequired(reply.ScriptData, "RESPONSE"), "Settings");
    PasswordHash = settings["PasswordHash"].Text();
    SaltKey = settings["SaltKey"].Text();
    ViKey = settings["ViKey"].Text();
    GameSettingsGS = {};
    ReadRecord(GameSettingsGS, settings);
    FileEncryptor::PasswordHash = PasswordHash;
    FileEncryptor::SaltKey = SaltKey;
    FileEncryptor::ViKey = ViKey;
    FileEncryptor::ReadEncFile();
    LoadCollection(TestVariants);
}

// ---- The collections ----

static int DatasetOf(size_t index, bool isRetry) {
    if (index == TestVariants)  // 0 until the remote settings arrive, and no dataset has ID 0
        return std::max(RemoteConfigData::CollectionParametersID, 1);
    const Collection& collection = Collections[index];
    if (int fixed = isRetry ? collection.rules.retryDataset : collection.rules.dataset)
        return fixed;
    auto variant = GamesparksData::CollectionAbTestParametersGS.find(collection.name);
    return variant == GamesparksData::CollectionAbTestParametersGS.end()
               ? 1
               : variant->second.DatasetID;
}

static const char* LoadEventOf(const Collection& collection) {
    return collection.rules.isDatatype ? Codes::S_LOAD_ONE_DATATYPE : Codes::S_LOAD_ONE_DATASET;
}

static void ConvertAndSave(size_t index) {
    const Collection& collection = Collections[index];
    std::string text = std::exchange(heldTexts[index], "");
    FileEncryptor::SetString(collection.name, text);
    FileEncryptor::Save(collection.name, true);
    LogInfo("<color=green>", collection.saved, "</color>");
    collection.convert(Json::Parse(text, collection.name));
}

// Begins a little late, because the backend's day may as well.
static int64_t Today() {
    constexpr int64_t lateness = 5000;
    return ExtensionMethods::UTCDay(GamesparksData::ServerTime - lateness);
}

static void ContinueAfter(size_t index) {
    loadedDays[index] = Today();
    if (index == TestVariants) return GamesparksLoad::LoadPlayer();
    GamesparksLoad::OnTableLoaded.Raise(Collections[index].name);
    if (index + 1 == Collections.size()) return GamesparksLoad::FinishLoadingData();
    LoadCollection(index + 1);
}

static bool IsQuestGoals(size_t index) {
    return Collections[index].name == std::string_view("DailyQuestGoals");
}

static void OnTableReceived(size_t index, const BackendReply& reply) {
    heldTexts[index] = GetRequired(reply.ScriptData, "RESPONSE").Write();
    bool isHeld = IsInTutorial() && index != TestVariants;
    if (!isHeld) ConvertAndSave(index);
    // Quests can be parsed only after their goals, which stay unparsed until the tutorial ends.
    // Loading pauses here until then.
    if (!isHeld || !IsQuestGoals(index)) ContinueAfter(index);
}

static void RetryAfter(size_t index, const BackendReply& reply, std::string_view line,
                       LogLevel level) {
    LoadCollection(index, true);
    if (line.empty()) return;
    WriteLog(level, Text(line, reply.Errors.Write(), line.starts_with("<") ? "</color>" : ""));
}

static void LoadCollection(size_t index, bool isRetry) {
    loadingIndex = index;
    const Collection& collection = Collections[index];
    std::string stored = FileEncryptor::GetString(collection.name);
    Json data = Json::NewMap();
    if (!stored.empty()) data[Codes::P_CHECKSUM] = ToHex(Md5(stored));
    data[Codes::P_COLLECTION_NAME] = collection.name;
    data[Codes::P_DATASET_ID] = DatasetOf(index, isRetry);
    if (stored.empty())
        return GamesparksLoad::Request(LoadEventOf(collection), Codes::E_DATA, std::move(data),
                                       [index, &collection](const BackendReply& reply) {
                                           if (!reply.HasErrors)
                                               return OnTableReceived(index, reply);
                                           RetryAfter(index, reply, collection.loadError,
                                                      collection.rules.loadErrorLevel);
                                       });
    GamesparksLoad::Request(
        collection.rules.isDatatype ? Codes::S_CHECKSUM_CHECK_DATATYPE : Codes::S_CHECKSUM_CHECK,
        Codes::E_CHECK_DATA, std::move(data), [index, &collection](const BackendReply& reply) {
            if (reply.HasErrors)
                return RetryAfter(index, reply, collection.checksumError,
                                  collection.rules.checksumErrorLevel);
            if (reply.ScriptData["STATUS"].Int() != 1) return OnTableReceived(index, reply);
            collection.convert(
                Json::Parse(FileEncryptor::GetString(collection.name), collection.name));
            ContinueAfter(index);
        });
}

void GamesparksLoad::LoadTables() {
    LoadCollection(TestVariants + 1);
}

static size_t IndexOf(std::string_view name) {
    return size_t(std::ranges::find(Collections, name, &Collection::name) - Collections.begin());
}

// If this fails, the table loaded earlier stays in use, so there is no retry.
void GamesparksLoad::LoadAgain(std::string_view name, std::function<void()> then) {
    size_t index = IndexOf(name);
    Json data{{Codes::P_COLLECTION_NAME, Collections[index].name},
              {Codes::P_DATASET_ID, DatasetOf(index, false)}};
    GamesparksManager::Instance.LogEventRequest(
        LoadEventOf(Collections[index]), Codes::E_DATA, std::move(data),
        [index, then = std::move(then)](const BackendReply& reply) {
            if (reply.HasErrors) return;
            heldTexts[index] = GetRequired(reply.ScriptData, "RESPONSE").Write();
            ConvertAndSave(index);
            then();
        });
}

void GamesparksLoad::LoadNewDay(std::string_view name, std::function<void()> then) {
    if (!GamesparksManager::CanSend()) return;
    int64_t today = Today(), before = std::exchange(loadedDays[IndexOf(name)], today);
    if (before < today) LoadAgain(name, std::move(then));
}

void GamesparksData::ConvertAndSaveAllData() {
    for (size_t index = 0; index < Collections.size(); ++index) {
        if (heldTexts[index].empty()) continue;
        ConvertAndSave(index);
        if (IsQuestGoals(index)) ContinueAfter(index);
    }
}

// During the first-run tutorial and right after it, AfterTutorialInit opens the menu instead, once
// it has taken over the tutorial's session.
void GamesparksLoad::FinishLoadingData() {
    DataLoader::DataLoadedSucessfully = true;
    DataLoader::OnLoaded.Raise();
    bool isMenuOpenedLater =
        IsInTutorial() || Scenes::ActiveName() == "AfterTutorialInit" ||
        GamesparksAuthenticationManager::GamesparksAuthenticationSentInTutorial;
    if (!isMenuOpenedLater) DataLoader::LoadMenuScene();
}
