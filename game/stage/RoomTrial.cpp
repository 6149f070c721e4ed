#include "game/stage/RoomTrial.h"

#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/TemplateCopier.h"
#include "engine/Text.h"
#include "game/GameSettings.h"
#include "game/combat/HealthUI.h"
#include "game/multiplayer/PartnerSearch.h"
#include "game/stage/Chapters.h"
#include "game/stage/CinematicCameraControl.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/GameControl.h"
#include "game/stage/SceneControl.h"
#include "game/stage/waves/EnemyInstantiation.h"
#include "game/stage/waves/WaveControl.h"

DESCRIBE(RoomTrial, Component)
STARTS_OVER(RoomTrial, weather)

template <class T>
static bool SceneHas(const std::string& scene) {
    const SceneObject* original = OriginalOf(FindScene(scene));
    return original && original->GetInChildren<T>(true);
}

bool RoomTrial::IsRoom(const std::string& scene) {
    return SceneHas<GameControl>(scene) || SceneHas<CinematicScene>(scene);
}

RoomTrial* RoomTrial::New(std::vector<std::string> rooms,
                          std::optional<std::vector<Template<>>> enemies) {
    for (const char* services : {"KeptServices", "TemplateRegistry"})
        Create(TemplateNamed(services));
    SceneObject* object = Scenes::NewObject("RoomTrial");
    object->KeepAcrossScenes();
    auto* trial = object->Add<RoomTrial>();
    trial->rooms = std::move(rooms);
    trial->enemies = std::move(enemies);
    return trial;
}

void RoomTrial::Start(const std::string& room, std::optional<std::vector<Template<>>> enemies,
                      int enemySet) {
    New({room}, std::move(enemies))->enemySet = enemySet;
}

void RoomTrial::StartTogether(std::vector<std::string> rooms,
                              std::optional<std::vector<Template<>>> enemies) {
    New(std::move(rooms), std::move(enemies))->isShared = true;
}

void RoomTrial::StartWithBot(std::vector<std::string> rooms,
                             std::optional<std::vector<Template<>>> enemies) {
    New(std::move(rooms), std::move(enemies));
    GameSettings::SomePlayerAlreadyEnterRoom = false;
    SceneControl::Instance->InstantiateCoopFake = true;
    HealthUI::SetBotUsername();
}

static const Json* FindLevel(const Json& records, const char* field, const std::string& scene) {
    if (records[field].Text() == scene) return &records;
    for (const auto& [name, member] : records.Members())
        if (const Json* found = FindLevel(member, field, scene)) return found;
    for (const Json& record : records.Items())
        if (const Json* found = FindLevel(record, field, scene)) return found;
    return nullptr;
}

// The weather in the run that has the room, or else the one in the room's name: "Snow_Ridges".
static std::string DefaultWeather(const std::string& room) {
    for (const char* runs : {"MapData", "DAILYCHALLENGES", "EventParameters"})
        if (const Json* level = FindLevel(*Content::Read("backend", runs), "LevelName", room))
            return (*level)["WeatherID"].Text();
    std::string name = room;
    std::ranges::transform(name, name.begin(), [](char c) { return char(std::toupper(c)); });
    return Worlds[WorldIndex(name)];
}

// Adds the fight that follows the story.
void RoomTrial::AddStoryFight() {
    const Json& runs = *Content::Read("backend", "MapData");
    if (const Json* level = FindLevel(runs, "CinematicScene", rooms.front())) {
        rooms.push_back((*level)["LevelName"].Text());
        enemySet = (*level)["EnemyConfiguration"].Int();
        if (weather.empty()) weather = (*level)["WeatherID"].Text();
    }
}

// The run begins only here, once the template registry has had its first frame.
void RoomTrial::OnFirstFrame() {
    Scenes::loaded.Add(this, &RoomTrial::Prepare);
    if (SceneHas<CinematicScene>(rooms.front())) AddStoryFight();
    if (weather.empty()) weather = DefaultWeather(rooms.front());
    std::vector<GamesparksData::LevelData> levels;
    for (const std::string& room : rooms) {
        GamesparksData::LevelData& level = levels.emplace_back();
        level.LevelName = room;
        level.EnemyConfiguration = enemySet;
        level.WeatherID = weather;
    }
    levels.back().IsFinalLevel = true;
    int chapter = FirstPlayableChapter + WorldIndex(weather);
    SceneControl::Instance->PrepareRun({.levels = levels,
                                        .frame = chapter,
                                        .poolTag = Text("W", chapter, "_"),
                                        .enemyDamage = 60});
    isShared ? FindPartner() : SceneControl::Instance->LoadScene();
}

void RoomTrial::FindPartner() {
    std::string wantedRun;
    for (const std::string& room : rooms) wantedRun += room + " ";
    for (const Template<>& enemy : enemies.value_or(std::vector<Template<>>()))
        wantedRun += NameOf(enemy.entry) + " ";
    Create(TemplateNamed("AwaitedPartner"));
    Scenes::NewObject("PartnerSearch")->Add<PartnerSearch>()->Begin(wantedRun);
}

void RoomTrial::Prepare(const std::string& scene) {
    if (std::find(rooms.begin(), rooms.end(), scene) == rooms.end()) return object->Destroy();
    if (GameControl::Instance) GameControl::Instance->BeginsWithSkill = false;
    for (auto* flight : Scenes::FindAll<CinematicCameraControl>()) flight->Destroy();
    if (WaveControl::Instance && enemies && !enemies->empty())
        WaveControl::Instance->ReplaceEnemies(*enemies);
    for (auto* spawner : Scenes::FindAll<EnemyInstantiation>()) {
        if (enemies) spawner->ReplaceEnemies(*enemies);
        constexpr int none = -1;
        if (!spawner->GetEnemyConfiguration().empty()) continue;
        for (GamesparksData::LevelData& level : SceneControl::LevelsToLoad)
            if (level.LevelName == scene) level.EnemyConfiguration = none;
    }
}
