#include "game/level/LevelFrameMaker.h"

#include <set>

#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "game/GameSettings.h"
#include "game/level/NavmeshSwitcher.h"
#include "game/level/Weather.h"
#include "game/level/WeatherParts.h"
#include "game/services/PoolManager.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/SceneControl.h"

DESCRIBE(LevelFrameData, void, PoolTag, WeatherTypesForActivation, FrameType, PositionOffset,
         PoolObjectSize, FrameIsForFinalLevel)
DESCRIBE(LevelSpecificFrameData, void, LevelNames, LevelFrameData)
DESCRIBE(FrameConfiguration, void, ID, LevelFrameData, LevelSpecificFrameData)
DESCRIBE(LevelFrameMaker, Component, _levelFrameData)

const std::vector<LevelFrameData>& FrameConfiguration::PiecesFor(const std::string& level) const {
    for (const ::LevelSpecificFrameData& own : LevelSpecificFrameData)
        if (std::ranges::find(own.LevelNames, level) != own.LevelNames.end())
            return own.LevelFrameData;
    return LevelFrameData;
}

// Side and ground pieces are laid end to end, so their length must be known.
static bool HasLength(const LevelFrameData& piece) {
    return piece.PoolObjectSize > 0 || piece.FrameType == FrameType::Start ||
           piece.FrameType == FrameType::End;
}

void LevelFrameMaker::CheckContent(ContentReport& report) const {
    std::set<int> known;
    for (const FrameConfiguration& frame : _levelFrameData) {
        report.Check(known.insert(frame.ID).second, Text("two frames have the ID ", frame.ID));
        auto check = [&](const std::vector<LevelFrameData>& pieces) {
            for (const LevelFrameData& piece : pieces)
                report.Check(HasLength(piece),
                             Text(piece.PoolTag, " needs a PoolObjectSize above 0"));
        };
        check(frame.LevelFrameData);
        for (const LevelSpecificFrameData& own : frame.LevelSpecificFrameData)
            check(own.LevelFrameData);
    }
}

void LevelFrameMaker::OnCreate() {
    object->KeepAcrossScenes();
}
void LevelFrameMaker::OnEnable() {
    Scenes::loaded.Add(this, &LevelFrameMaker::OnSceneLoaded);
}
void LevelFrameMaker::OnDisable() {
    Scenes::loaded.Remove(this, &LevelFrameMaker::OnSceneLoaded);
}

const FrameConfiguration* LevelFrameMaker::Find(int id) const {
    auto found = std::ranges::find(_levelFrameData, id, &FrameConfiguration::ID);
    return found == _levelFrameData.end() ? nullptr : &*found;
}

bool LevelFrameMaker::CanExecute() const {
    return Find(GameSettings::FrameConfigurationID) != nullptr;
}

void LevelFrameMaker::OnSceneLoaded(const std::string& scene) {
    StopRoutine(building);
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    if (!CanExecute() || !level || scene == "MenuScene") return;
    _currentSceneName = scene;
    _isFinalLevel = level->IsFinalLevel;
    building = StartRoutine(MakeLevelFrame());
}

static bool IsLevelReady() {
    const LevelToMatrix* grid = LevelToMatrix::Instance.Get();
    const WeatherSystemControl* weather = WeatherSystemControl::Instance.Get();
    return grid && weather && grid->StartPosition && grid->EndPosition &&
           weather->CurrentWeatherSettings;
}

Routine LevelFrameMaker::MakeLevelFrame() {
    co_await Until(IsLevelReady);
    MakeGround();
    MakeStartFrame();
    MakeMidFrame();
    MakeEndFrame();
    WeatherSystemControl& weather = *WeatherSystemControl::Instance;
    if (!CinematicScene::Instance) weather.InitializeWeather(*weather.CurrentWeatherSettings);
    if (auto* switcher = Scenes::FindFirst<NavmeshSwitcher>()) switcher->Init();
}

std::vector<const LevelFrameData*> LevelFrameMaker::FindAll(
    const std::vector<LevelFrameData>& pieces, FrameType kind, WeatherType weather,
    bool isFinalLevel) {
    std::vector<const LevelFrameData*> fitting, best;
    for (const LevelFrameData& piece : pieces) {
        const std::vector<WeatherType>& weathers = piece.WeatherTypesForActivation;
        bool isInWeather =
            weathers.empty() || std::ranges::find(weathers, weather) != weathers.end();
        if (piece.FrameType != kind || !isInWeather) continue;
        if (!HasLength(piece)) {
            LogError("the frame piece ", piece.PoolTag, " has no length");
            continue;
        }
        fitting.push_back(&piece);
        if (piece.FrameIsForFinalLevel == isFinalLevel) best.push_back(&piece);
    }
    return best.empty() ? fitting : best;
}

std::vector<const LevelFrameData*> LevelFrameMaker::GetAllLevelFrameData(FrameType kind) const {
    const FrameConfiguration& frame = *Find(GameSettings::FrameConfigurationID);
    return FindAll(frame.PiecesFor(_currentSceneName), kind,
                   WeatherSystemControl::Instance->CurrentWeatherSettings->WeatherType,
                   _isFinalLevel);
}

const LevelFrameData* LevelFrameMaker::GetLevelFrameData(FrameType kind) const {
    std::vector<const LevelFrameData*> pieces = GetAllLevelFrameData(kind);
    return pieces.empty() ? nullptr : pieces.front();
}

static Vector3 ArenaStart() {
    return LevelToMatrix::Instance->StartPosition->Position();
}
static Vector3 ArenaEnd() {
    return LevelToMatrix::Instance->EndPosition->Position();
}
static int ArenaLength() {
    return RoundToInt(std::abs(ArenaStart().z) + std::abs(ArenaEnd().z));
}

static void Place(const LevelFrameData& piece, Vector3 position, Quaternion rotation = {}) {
    PoolManager* pools = PoolManager::Instance.Get();
    SceneObject* made = pools ? pools->SpawnFromPool(piece.PoolTag, position, rotation) : nullptr;
    if (!made) return LogError("no pool has the frame piece ", piece.PoolTag);
    // The pool doesn't initialize parts that the last level's weather has deactivated.
    for (OnSceneWeatherObject* part : made->GetAllInChildren<OnSceneWeatherObject>(true))
        part->Initialize();
}

void LevelFrameMaker::MakeGround() const {
    const LevelFrameData* piece = GetLevelFrameData(FrameType::Ground);
    if (!piece) return;
    int size = piece->PoolObjectSize;
    int count = (ArenaLength() + size - 1) / size + (_isFinalLevel ? 1 : 0);
    for (int i = 0; i < count; ++i) Place(*piece, {0, -0.01f, ArenaStart().z + float(i * size)});
}

void LevelFrameMaker::MakeStartFrame() const {
    if (const LevelFrameData* piece = GetLevelFrameData(FrameType::Start))
        Place(*piece, {0, 0, ArenaStart().z + piece->PositionOffset});
}

void LevelFrameMaker::MakeEndFrame() const {
    if (const LevelFrameData* piece = GetLevelFrameData(FrameType::End))
        Place(*piece, {0, 0, ArenaEnd().z - piece->PositionOffset});
}

// The longest pieces first, as many as fit. The start and end pieces include the corners.
void LevelFrameMaker::MakeMidFrame() const {
    std::vector<const LevelFrameData*> pieces = GetAllLevelFrameData(FrameType::Mid);
    std::ranges::stable_sort(pieces, std::greater(), &LevelFrameData::PoolObjectSize);
    float z = ArenaStart().z + 1;
    int remaining = ArenaLength() - 2;
    for (const LevelFrameData* piece : pieces)
        for (int size = piece->PoolObjectSize; remaining >= size; remaining -= size) {
            Place(*piece, {ArenaStart().x, 0, z});
            z += float(size);
            Place(*piece, {ArenaEnd().x, 0, z}, Quaternion::Euler(0, 180, 0));
        }
}
