// The hero's ship on the planet map. It stands at the chapter's planet, and flies to the next one
// when that has been opened; the map ends with it.
#pragma once

#include <optional>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/menu/map/PlanetOnMap.h"

class Animator;
class BuiltMesh;

class SpaceShip : public Component {
public:
    void SetPathMoveDirections(std::vector<Vector3> wayPoints);
    void SetPlanetFillMesh(BuiltMesh& road);  // lights up behind the ship
    void SetSpaceSipStartPosition(Vector3 position);
    void SetNextPlanetInfo(const PlanetInfoHolder& planetInfo) { _nextPlanetInfo = planetInfo; }
    void SkipAhead(Vector2 tap);
    void FadePanelIn();  // back to the menu

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Routine TakeOff();
    void StartMovingSpaceShip();
    void Fly();
    void TurnTowards(Vector3 place);
    void LightRoad();
    void Arrive();
    Routine UnlockPlanet();
    Routine LoadMenu();

    std::vector<Vector3> _pathMoveDirections;
    Ref<Animator> _fadePanelAnimator;
    float _fadePanelAnimationClip = 0.4f;  // seconds until it is dark
    float _delayBeforeMovingShip = 1;
    std::optional<PlanetInfoHolder> _nextPlanetInfo;
    bool _soundBool = false;  // the flight has been heard
    bool _moving = false;
    size_t _index = 0;  // the way point ahead
    Vector3 _startPosition;
    Ref<BuiltMesh> _pathFillMesh;
    bool isLeaving = false;
};
