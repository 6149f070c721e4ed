// The hero's ship on the planet map. It waits at the chapter's planet, and flies to the next one
// once that is unlocked; then the map closes.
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
    void SetPlanetFillMesh(BuiltMesh& road);  // the road that lights up behind the ship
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
    void TurnTowards(Vector3 target);
    void LightRoad();
    void Arrive();
    Routine UnlockPlanet();
    Routine LoadMenu();

    std::vector<Vector3> _pathMoveDirections;
    Ref<Animator> _fadePanelAnimator;
    float _fadePanelAnimationClip = 0.4f;  // seconds until the screen is black
    float _delayBeforeMovingShip = 1;
    std::optional<PlanetInfoHolder> _nextPlanetInfo;
    bool _soundBool = false;  // the flight's sound has been played
    bool _moving = false;
    size_t _index = 0;  // the waypoint ahead
    Vector3 _startPosition;
    Ref<BuiltMesh> _pathFillMesh;
    bool isLeaving = false;
};
