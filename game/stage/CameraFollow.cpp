#include "game/stage/CameraFollow.h"

#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"

DESCRIBE(CameraFollow, Component, Smooth, Offset, Southmost, Northmost)

void CameraFollow::OnFirstFrame() {
    StartRoutine(JumpToGoal());
}

void CameraFollow::SettargetNull() {
    _followPlayer = false;
    _target = nullptr;
}

bool CameraFollow::FindTarget() {
    if (!_target && _followPlayer && Player::Instance) {
        _target = Player::Instance->object;
        Sound::SetListener(_target.Get());
    }
    return bool(_target);
}

Vector3 CameraFollow::Goal() const {
    Vector3 position = _target->Position();
    float z = std::clamp(position.z + Offset.z, Southmost, Northmost);
    return {Offset.x, position.y + Offset.y, z};
}

Routine CameraFollow::JumpToGoal() {
    co_await NextFrame();
    if (FindTarget()) object->SetPosition(Goal());
}

void CameraFollow::OnLateFrame() {
    if (FindTarget()) object->SetPosition(Lerp(object->Position(), Goal(), Smooth * FrameTime()));
}
