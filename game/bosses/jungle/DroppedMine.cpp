#include "game/bosses/jungle/DroppedMine.h"

#include "engine/Clock.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/physics/Collider.h"
#include "game/services/ParticleManager.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"

DESCRIBE(DroppedMine, Component, Height, Duration, MinTimeToDisappear, MaxTimeToDisappear)

void DroppedMine::OnFirstFrame() {
    _start = object->Position();
    object->Get<Collider>()->SetEnabled(false);  // can't be stepped on until it lands
}

void DroppedMine::OnFrame() {
    if (IsStagePaused()) return;
    if (_flown < 1) {
        _flown = std::min(_flown + FrameTime() / Duration, 1.0f);
        float up = Height * 4 * _flown * (1 - _flown);
        object->SetPosition(Lerp(_start, _destination, _flown) + Vector3{0, up, 0});
        if (_flown >= 1) object->Get<Collider>()->SetEnabled(!_bossDead);
    }
    bool isOver = Roster::Present && Roster::Present->EnemyDictionary.IsEmpty();
    if (isOver && !std::exchange(_bossDead, true)) StartRoutine(Disappear());
}

Routine DroppedMine::Disappear() {
    object->Get<Collider>()->SetEnabled(false);
    co_await Seconds(Chance().Range(MinTimeToDisappear, MaxTimeToDisappear));
    ParticleManager::ShowAt("MineSmoke", object->Position());
    object->Destroy();
}
