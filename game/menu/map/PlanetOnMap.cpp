#include "game/menu/map/PlanetOnMap.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/rendering/Figure.h"
#include "game/services/LocalizationController.h"

DESCRIBE_ENUM(PlanetInfoHolder::Direction, FirstUp, FirstDown)
DESCRIBE(PlanetInfoHolder, void, PlanetID, PlanetName, PlanetDescription, World, PlanetImage,
         PlanetImageDesaturated, RotateSpeed, MovePeriod, FirstDirection)
DESCRIBE(PlanetOnMap, Component, GlowEffectAnim, _planetStuff, _planet, _planetMesh,
         _planetGlowSprite, _planetKaBoomEffect, _textHolder, texts, lock, _planetNameText,
         _planetDescriptionText)

void PlanetOnMap::OnFrame() {
    _planet->SetLocalRotation(_planet->LocalRotation() *
                              Quaternion::AroundAxis(Vector3::Up(), _rotateSpeed));
    float rise = std::sin(2 * Pi * float(GameTime()) * _movePeriod) * 0.0005f;
    if (_firstDirection == PlanetInfoHolder::Direction::FirstDown) rise = -rise;
    _planetStuff->SetPosition(_planetStuff->Position() + Vector3::Up() * rise);
}

void PlanetOnMap::SetPlanetInfo(const PlanetInfoHolder& planetInfo) {
    PlanetInfo = planetInfo;
    _planetNameText->SetKey(planetInfo.PlanetName);
    _planetDescriptionText->SetKey(planetInfo.PlanetDescription);
    if (planetInfo.World) Create(planetInfo.World, _planet.Get());
    ChangePlanetMaterial(planetInfo.PlanetImage);
    _firstDirection = planetInfo.FirstDirection;
    SetComingSoonPlanetInfo(planetInfo);
}

void PlanetOnMap::SetComingSoonPlanetInfo(const PlanetInfoHolder& planetInfo) {
    _rotateSpeed = planetInfo.RotateSpeed;
    _movePeriod = planetInfo.MovePeriod;
}

static void SetWorldX(SceneObject& part, float x) {
    Vector3 at = part.Position();
    part.SetPosition({x, at.y, at.z});
}

void PlanetOnMap::SetPosOfPlanet(float xPos) {
    SetWorldX(*_planetStuff, xPos);
}
void PlanetOnMap::SetPosOfTextHolder(float xPos, bool textTransparent) {
    SetWorldX(*_textHolder, xPos);
    if (textTransparent) return;
    texts->opacity = 0.196f;
    lock->SetActive(true);
}
void PlanetOnMap::SetFullAlphaOnText() {
    texts->opacity = 1;
    lock->SetActive(false);
}

void PlanetOnMap::ActivateGlowSprite(bool value) {
    _planetGlowSprite->SetActive(value);
}
void PlanetOnMap::ActiveKaBoomEffect() {
    _planetKaBoomEffect->SetActive(true);
}
void PlanetOnMap::ChangePlanetMaterial(const Material& material) {
    _planetMesh->material = material;
}

Vector3 PlanetOnMap::PositionOnRoad() const {
    Vector3 at = object->Position();
    return {_planetStuff->Position().x, at.y, at.z};
}
