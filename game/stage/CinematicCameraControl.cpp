#include "game/stage/CinematicCameraControl.h"

#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "engine/canvas/Joystick.h"
#include "engine/rendering/Camera.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/services/ScreenControl.h"
#include "game/stage/CameraFollow.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"
#include "game/stage/waves/WaveControl.h"

DESCRIBE(CinematicCameraControl, Component, _startPositionZ, _startPositionZOffset, _speed,
         _speedIncreaseStep)
STARTS_OVER(CinematicCameraControl, IsCinematicFinished)

void CinematicCameraControl::OnFirstFrame() {
    if (WaveControl::Instance) {
        IsCinematicFinished = true;  // waves begin with the hero's first steps
        return;
    }
    if (!GameSettings::IsSinglePlayer() && Player::Instance)
        Player::Instance->IsCinematicScene = true;
    _cameraFollow = Scenes::FindFirst<CameraFollow>();
    if (_cameraFollow) _cameraFollow->SetEnabled(false);
    _joystick = Scenes::FindFirst<Joystick>();
    if (_joystick) _joystick->SetEnabled(false);
    if (Camera* camera = Camera::Main()) _mainCamera = camera->object;
    StartRoutine(SetCameraPosition());
    if (ScreenControl::Instance) ScreenControl::Instance->HideScreen("GameHUD");
    GameControl::Instance->GamePause = GamePause::YES;
    StartRoutine(DelayCameraMove());
}

Routine CinematicCameraControl::SetCameraPosition() {
    co_await Seconds(0.1f);
    if (!_mainCamera || !Player::Instance) co_return;
    Vector3 position = _mainCamera->Position();
    _mainCamera->SetPosition({position.x, position.y, _startPositionZ});
    _targetPosition = {position.x, position.y,
                       Player::Instance->object->Position().z - _startPositionZOffset};
}

Routine CinematicCameraControl::DelayCameraMove() {
    co_await Seconds(1);
    _startCameraMove = true;
}

void CinematicCameraControl::OnFrame() {
    if (!_startCameraMove || !_mainCamera) return;
    _currentSpeed = std::clamp(_currentSpeed + _speedIncreaseStep, 0.0f, _speed);
    _mainCamera->SetPosition(
        MoveTowards(_mainCamera->Position(), _targetPosition, _currentSpeed * FrameTime()));
    if (_levelStarted || Distance(_mainCamera->Position(), _targetPosition) > 0.1f) return;
    _mainCamera->SetPosition(_targetPosition);
    _levelStarted = true;
    StartRoutine(StartLevel());
}

Routine CinematicCameraControl::StartLevel() {
    if (FlashTextControl::Instance) FlashTextControl::Instance->Activate("Fight");
    Sound::Play("Fight");
    co_await Seconds(1.3f);
    IsCinematicFinished = true;
    // Must not replace a pause menu or the wait for a partner.
    ScreenControl* screens = ScreenControl::Instance.Get();
    if (screens && !screens->HasOpenQuestion()) screens->ShowScreen("GameHUD");
    GameControl::Instance->GamePause = GamePause::NO;
    if (Player::Instance) Player::Instance->IsCinematicScene = false;
    if (_joystick) _joystick->SetEnabled(true);
    OnCinematicFinished.Raise();
    if (_cameraFollow) _cameraFollow->SetEnabled(true);
    SetEnabled(false);
}
