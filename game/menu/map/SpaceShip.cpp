#include "game/menu/map/SpaceShip.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Developer.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Recognizers.h"
#include "engine/rendering/BuiltMesh.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/menu/map/PlanetSystemControler.h"

DESCRIBE(SpaceShip, Component, _fadePanelAnimator, _fadePanelAnimationClip, _delayBeforeMovingShip)

static constexpr float Speed = 2;  // units per second

void SpaceShip::OnCreate() {
    object->Get<TapRecognizer>()->tapped.Add(this, &SpaceShip::SkipAhead);
}

void SpaceShip::SetPathMoveDirections(std::vector<Vector3> wayPoints) {
    _pathMoveDirections = std::move(wayPoints);
    if (GameSettings::AutoCameraMoveOnPlanetMap && !_pathMoveDirections.empty())
        StartRoutine(TakeOff());
}

void SpaceShip::SetPlanetFillMesh(BuiltMesh& road) {
    _pathFillMesh = &road;
    road.material.SetFloat("_AlphaCutOut", 0);
}

void SpaceShip::SetSpaceSipStartPosition(Vector3 position) {
    object->SetPosition(position);
    _startPosition = position;
}

Routine SpaceShip::TakeOff() {
    co_await Seconds(_delayBeforeMovingShip);
    StartMovingSpaceShip();
}

void SpaceShip::StartMovingSpaceShip() {
    if (_pathMoveDirections.empty()) return;
    if (PlanetOnMap* current = PlanetSystemControler::Instance->CurrentPlanet.Get())
        current->GlowEffectAnim->SetBool("ScaleOut", true);
    _moving = true;
}

void SpaceShip::OnFrame() {
    if (Developer::KeyWentDown(Key::M)) StartMovingSpaceShip();
    if (_moving) Fly();
}

void SpaceShip::Fly() {
    if (_index >= _pathMoveDirections.size()) return Arrive();
    Vector3 ahead = _pathMoveDirections[_index];
    TurnTowards(ahead);
    object->SetPosition(MoveTowards(object->Position(), ahead, Speed * FrameTime()));
    LightRoad();
    if (Distance(object->Position(), ahead) < 0.1f) ++_index;
}

void SpaceShip::TurnTowards(Vector3 target) {
    Vector3 direction = target - object->Position();
    if (direction.Length() > 0.01f)
        object->SetRotation(
            Slerp(object->Rotation(), Quaternion::Look(direction.Normalized()), 6 * FrameTime()));
}

void SpaceShip::LightRoad() {
    float travelled = Distance(_startPosition, object->Position()) /
                      PlanetSystemControler::Instance->PlanetDistance;
    if (_pathFillMesh) _pathFillMesh->material.SetFloat("_AlphaCutOut", Clamp01(travelled));
    if (travelled < 1 && !std::exchange(_soundBool, true)) Sound::Play("MapTransition");
}

void SpaceShip::Arrive() {
    _index = 0;
    _moving = false;
    _pathMoveDirections.clear();
    GameSettings::FromPlanetMapToMenuScene = true;
    PlanetSystemControler& map = *PlanetSystemControler::Instance;
    if (!map.NextPlanet) return FadePanelIn();
    Sound::Play("UnlockPlanet");
    map.CurrentPlanet->ActivateGlowSprite(false);
    map.NextPlanet->ActivateGlowSprite(true);
    map.NextPlanet->GlowEffectAnim->SetBool("ScaleIn", true);
    if (!_nextPlanetInfo) return FadePanelIn();
    map.NextPlanet->ActiveKaBoomEffect();
    StartRoutine(UnlockPlanet());
}

Routine SpaceShip::UnlockPlanet() {
    co_await Seconds(0.4f);
    PlanetOnMap& planet = *PlanetSystemControler::Instance->NextPlanet;
    planet.ChangePlanetMaterial(_nextPlanetInfo->PlanetImage);
    planet.SetFullAlphaOnText();
    co_await Seconds(1);
    FadePanelIn();
}

// A tap takes the ship to its destination at once; another one leads back to the menu.
void SpaceShip::SkipAhead(Vector2) {
    if (!PlanetSystemControler::Instance->AutoCameraMovement) return;
    if (_pathMoveDirections.empty()) return FadePanelIn();
    object->SetPosition(_pathMoveDirections.back());
    LightRoad();
    Arrive();
}

void SpaceShip::FadePanelIn() {
    if (std::exchange(isLeaving, true)) return;
    _fadePanelAnimator->SetBool("FadeInBool", true);
    StartRoutine(LoadMenu());
}

Routine SpaceShip::LoadMenu() {
    co_await Seconds(_fadePanelAnimationClip);
    GameSettings::AutoCameraMoveOnPlanetMap = false;
    Scenes::Load("MenuScene");
}
