#include "game/modes/plane/Background.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/modes/plane/GameControlQuarnWing.h"
#include "game/skills/ExperienceLevelController.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/StagePause.h"

DESCRIBE(BackgroundMoverWing, Component, _moveSpeed)
DESCRIBE(BackgroundGeneratorWing, Component, _startGate, _endGate, _paletsToSpawn,
         _paletsBossToSpawn, _paletForLevelUp, _paletsSpawnPosition, _parentForPalets, _testing,
         _paletForTesting)

// ---- Movement ----

void BackgroundMoverWing::OnCreate() {
    PrevMoveSpeed = _moveSpeed;
}

void BackgroundMoverWing::OnLateFrame() {
    bool isCounting =
        FightCountdownScreen::Instance && FightCountdownScreen::Instance->IsCountdownInProgress;
    if (IsStagePaused() && !isCounting && !ExperienceLevelController::IsLevelUpPending()) return;
    object->SetPosition(object->Position() - object->Forward() * (_moveSpeed * FrameTime()));
}

void BackgroundMoverWing::StartSlowChangeSpeed(float increaseTo, float increaseFactor,
                                               bool permanent) {
    StopRoutine(_slowChangeSpeed);
    if (increaseTo <= 0)
        _moveSpeed = 0;
    else if (increaseTo != _moveSpeed)
        _slowChangeSpeed = StartRoutine(ChangeSpeed(increaseTo, increaseFactor, permanent));
}

Routine BackgroundMoverWing::ChangeSpeed(float goal, float step, bool isPermanent) {
    while (_moveSpeed != goal) {
        _moveSpeed = MoveTowards(_moveSpeed, goal, step * FrameTime());
        co_await NextFrame();
    }
    if (isPermanent) PrevMoveSpeed = goal;
}

// ---- Terrain pieces ----

static constexpr float Horizon = 5;  // the next piece is laid when its position gets this near

void BackgroundGeneratorWing::CheckContent(ContentReport& report) const {
    report.Check(!_paletsToSpawn.empty() && !_paletsBossToSpawn.empty() && _paletForLevelUp,
                 "needs _paletsToSpawn, _paletsBossToSpawn and a _paletForLevelUp");
}

// There are no enemies where the flight starts.
void BackgroundGeneratorWing::OnFirstFrame() {
    Lay(_testing ? _paletForTesting : _paletForLevelUp);
    ++GameControlQuarnWing::MyInstance->CurrentPaletNumber;
    for (int i = 0; i < 2; ++i) SpawnPalet();
}

float BackgroundGeneratorWing::DistanceToNextPalet() const {
    return _paletsSpawnPosition->Position().z - Horizon;
}

void BackgroundGeneratorWing::OnFrame() {
    if (DistanceToNextPalet() > 0) return;
    if (GameControlQuarnWing::MyInstance->FinishFlight) {
        _endGate->SetPosition(_paletsSpawnPosition->Position());
        _endGate->SetActive(true);
        return;
    }
    SpawnPalet();
    if (_paletsAlreadySpawn.front()) _paletsAlreadySpawn.front()->Destroy();
    _paletsAlreadySpawn.pop_front();
    _startGate->SetActive(false);
}

void BackgroundGeneratorWing::Lay(const Template<>& palet) {
    Vector3 position = _paletsSpawnPosition->Position();
    _paletsAlreadySpawn.push_back(Create(palet, position, {}, _parentForPalets.Get()));
    _paletsSpawnPosition->SetPosition(position + Vector3{0, 0, PaletLength});
}

void BackgroundGeneratorWing::SpawnPalet() {
    GameControlQuarnWing& stage = *GameControlQuarnWing::MyInstance;
    if (_testing) return Lay(_paletForTesting);
    if (ExperienceLevelController::IsLevelUpPending()) {
        _prevRandomIndex = -1;
        return Lay(_paletForLevelUp);
    }
    BackgroundMoverWing& land = *stage.BackgroundMovingWing;
    land.StartSlowChangeSpeed(land.PrevMoveSpeed, 5, false);
    if (!stage.BossReady) ++stage.CurrentPaletNumber;
    Lay(Choose(stage.BossReady ? _paletsBossToSpawn : _paletsToSpawn));
}

// Doesn't choose the same piece twice in a row, unless it is the only one.
const Template<>& BackgroundGeneratorWing::Choose(const std::vector<Template<>>& palets) {
    std::vector<int> others;
    for (int i = 0; i < int(palets.size()); ++i)
        if (i != _prevRandomIndex) others.push_back(i);
    _prevRandomIndex = others.empty() ? 0 : Chance().Pick(others);
    return palets[size_t(_prevRandomIndex)];
}
