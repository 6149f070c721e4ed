#include "game/stage/Fireworks.h"

#include "engine/Random.h"
#include "engine/rendering/ParticleEffect.h"
#include "engine/sound/Sound.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"
#include "game/stage/GameControl.h"
#include "game/stage/LevelToMatrix.h"
#include "game/stage/SceneControl.h"

DESCRIBE(FireworksController, Component, _ActivateSpeed, _Fireworks)
DESCRIBE(FireworksEffectController, Component, _objectToTurnOnRegularBoss,
         _objectsToTurnOnFinalBoss)

void FireworksController::Initialize() {
    if (!object->IsActive()) return;
    StopRoutine(watch);
    watch = StartRoutine(WatchStage());
}

// Without enemies to beat, there is nothing to celebrate.
Routine FireworksController::WatchStage() {
    if (!GameControl::Instance || GameControl::Instance->IsStageFinished()) co_return;
    do co_await Seconds(0.2f);
    while (GameControl::Instance && !GameControl::Instance->IsStageFinished());
    co_await Fire();
}

Routine FireworksController::Fire() {
    std::vector<Ref<ParticleEffect>> waiting = _Fireworks;
    while (!waiting.empty()) {
        Ref<ParticleEffect>& next = Chance().Pick(waiting);
        if (next) next->Play();
        std::swap(next, waiting.back());
        waiting.pop_back();
        Sound::Play("Fireworks");
        co_await Seconds(_ActivateSpeed);
    }
}

void FireworksEffectController::Initialize() {
    if (SceneControl::CurrentLevel()) StartRoutine(WaitForBoss());
}

static Vector3 MiddleOfArena() {
    const LevelToMatrix* grid = LevelToMatrix::Instance.Get();
    if (!grid || !grid->StartPosition) return {};
    return ((grid->StartPosition->Position() + grid->EndPosition->Position()) / 2).Flat();
}

Routine FireworksEffectController::WaitForBoss() {
    co_await Until(
        [] { return !GameControl::Instance || !GameControl::Instance->EnemyDictionary.IsEmpty(); });
    if (!GameControl::Instance) co_return;
    auto& enemies = GameControl::Instance->EnemyDictionary;
    bool hasBoss = std::any_of(enemies.begin(), enemies.end(), [](const auto& entry) {
        return entry.first && entry.first->layer == Parameters::BossLayer;
    });
    const GamesparksData::LevelData* level = SceneControl::CurrentLevel();
    if (!hasBoss || !level) co_return;
    if (level->IsFinalLevel)
        for (const Template<>& decoration : _objectsToTurnOnFinalBoss)
            Create(decoration, MiddleOfArena());
    else
        for (const Template<>& decoration : _objectToTurnOnRegularBoss)
            Create(decoration, Vector3{});
}
