#include "game/level/traps/Saw.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "game/stage/StagePause.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(Saw, Component, Speed, PositionOfFirstBase, PositionOfLastBase, isOnStageTime)
DESCRIBE(SawRail, Component, bar, firstBase, lastBase, blade)

void Saw::CheckContent(ContentReport& report) const {
    report.Check(PositionOfFirstBase && PositionOfLastBase,
                 "needs PositionOfFirstBase and PositionOfLastBase");
}

void Saw::OnFirstFrame() {
    if (std::abs(object->Rotation().y) > 0.01f) axis = &Vector3::z;
    float from = PositionOfFirstBase->Position().*axis, to = PositionOfLastBase->Position().*axis;
    _lenght = std::abs(to - from) + 0.3f;
    _firstPosition = object->Position().*axis;
    whirring = OneTimeSound::PlaySingleSound_Looped("Saw_Move");
}

void Saw::OnLateFrame() {
    if (!IsStagePaused()) stageTime += double(FrameTime());
    double time = isOnStageTime ? stageTime : GameTime();
    float travelled = float(std::fmod(time * double(Speed), double(2 * _lenght)));
    Vector3 position = object->Position();
    position.*axis = _firstPosition + std::min(travelled, 2 * _lenght - travelled);
    object->SetPosition(position);
}

// The saw starts from the blade's position, and runs slightly further than from base to base.
void SawRail::ReceiveTiles(const std::vector<Vector3>& middles) {
    if (middles.empty()) return;
    Vector3 from = middles.front(), to = middles.back();
    firstBase->SetPosition(from);
    lastBase->SetPosition(to);
    bar->SetPosition((from + to) * 0.5f);
    bar->SetLocalScale({Distance(from, to) + 0.5f, 1, 1});
    blade->SetPosition(from - (to - from).Normalized() * 0.15f);
}
