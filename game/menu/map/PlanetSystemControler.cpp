#include "game/menu/map/PlanetSystemControler.h"

#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/rendering/BuiltMesh.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/menu/map/PlanetPathCreator.h"
#include "game/menu/map/SpaceShip.h"

DESCRIBE(PlanetSystemControler, Component, PlanetSphereXDelimeter, PlanetDistance, _planetPrefab,
         _coomingSoonPlanetPrefab, _startPlanetPos, _planetPathPrefab, _planetFadeRoad,
         _planetFillRoad, _planetRoadParent, _spaceShip, _planetInfoHolders, _backButton,
         BackButtonClick)
DESCRIBE(WorldMapController, Component)

void PlanetSystemControler::OnCreate() {
    if (!Instance) Instance = this;
}

void PlanetSystemControler::OnFirstFrame() {
    AutoCameraMovement = GameSettings::AutoCameraMoveOnPlanetMap;
    if (!IsSignedIn()) return;
    NumOfPlanets = int(_planetInfoHolders.size());
    _nextPosition = _startPlanetPos;
    _backButton->SetActive(!AutoCameraMovement);
    for (const PlanetInfoHolder& info : _planetInfoHolders) AddPlanet(info);
    PlanetOnMap* comingSoon = Create(_coomingSoonPlanetPrefab, _nextPosition, {}, object);
    if (NumOfPlanets > 0) comingSoon->SetComingSoonPlanetInfo(_planetInfoHolders[0]);
    comingSoon->SetPosOfPlanet(NextSide());
    ChooseNextPlanet();
    PlaceShip();
    if (AutoCameraMovement && !CurrentPlanet) _spaceShip->FadePanelIn();  // no planet to fly from
}

// The planet where the ship is. A flight is requested when the next chapter is unlocked; by then,
// that one is already the chapter to play.
int PlanetSystemControler::CurrentIndex() const {
    return GameSettings::ChapterToPlayID - (AutoCameraMovement ? 2 : 1);
}

bool PlanetSystemControler::IsOpen(const PlanetInfoHolder& planet) const {
    int newest = GamesparksData::PlayerData.MapProgress.Chapter;
    return planet.PlanetID <= newest - (AutoCameraMovement ? 1 : 0);
}

void PlanetSystemControler::AddPlanet(const PlanetInfoHolder& info) {
    PlanetOnMap* planet = Create(_planetPrefab, _nextPosition, {}, object);
    planet->SetPlanetInfo(info);
    AddRoad(_planetFadeRoad);
    if (int(PlanetOnMapList.size()) == CurrentIndex()) StartFrom(*planet);
    PlanetOnMapList.push_back(planet);
    planet->SetPosOfPlanet(NextSide());
    if (!IsOpen(info)) {
        planet->ChangePlanetMaterial(info.PlanetImageDesaturated);
        planet->SetPosOfTextHolder(NextSide(), false);
    }
    _nextPosition += Vector3::Forward() * PlanetDistance;
    _left = !_left;
}

void PlanetSystemControler::StartFrom(PlanetOnMap& planet) {
    CurrentPlanet = &planet;
    planet.ActivateGlowSprite(true);
    SceneObject& road = AddRoad(_planetFillRoad);
    road.SetPosition(road.Position() + Vector3::Up() * 0.01f);  // above the faint one
    _spaceShip->SetPlanetFillMesh(*road.Get<BuiltMesh>());
    const PlanetPath& path = road.Get<PlanetPathCreator>()->path;
    _spaceShip->SetPathMoveDirections(path.CalculateEvenlySpacedPoints(0.5f));
}

// The road runs from the planet being placed to the following one, on the opposite side.
SceneObject& PlanetSystemControler::AddRoad(const Material& look) {
    PlanetPathCreator* road = Create(_planetPathPrefab, _nextPosition, {}, _planetRoadParent.Get());
    road->CreatePath(_nextPosition + Vector3::Forward() * (PlanetDistance / 2));
    road->object->Get<PlanetRoadCreator>()->UpdateRoad();
    road->object->SetPosition(_startPlanetPos);
    road->object->Get<BuiltMesh>()->material = look;
    return *road->object;
}

void PlanetSystemControler::ChooseNextPlanet() {
    size_t next = CurrentPlanet ? size_t(CurrentIndex()) + 1 : 0;
    if (next >= PlanetOnMapList.size()) return;
    NextPlanet = PlanetOnMapList[next];
    _spaceShip->SetNextPlanetInfo(NextPlanet->PlanetInfo);
}

// After the last chapter has been won, the ship is still at its planet.
void PlanetSystemControler::PlaceShip() {
    int last = NumOfPlanets - 1, index = CurrentIndex();
    if (index == last + 1) index = last;
    if (index >= 0 && index <= last)
        _spaceShip->SetSpaceSipStartPosition(PlanetOnMapList[size_t(index)]->PositionOnRoad());
}

void PlanetSystemControler::OnFrame() {
    if (_backButton->IsActive() && Input::Take(Key::Escape)) BackButtonClick();
}

void PlanetSystemControler::BackButtonClick() {
    _spaceShip->FadePanelIn();
}
