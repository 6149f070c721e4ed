// The planet map: one planet for each chapter, left and right of a road that leads away from the
// camera. When opened by hand, it can be explored; after a won chapter, the ship flies on to the
// next planet.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/menu/map/PlanetOnMap.h"
#include "game/services/MonoAwakeSingleton.h"

class PlanetPathCreator;
class SpaceShip;

class PlanetSystemControler : public Component {
public:
    static inline Ref<PlanetSystemControler> Instance;

    Vector2 PlanetSphereXDelimeter;   // x positions left and right of the road
    bool AutoCameraMovement = false;  // the ship flies, and the camera follows it
    float PlanetDistance = 0;
    int NumOfPlanets = 0;
    std::vector<Ref<PlanetOnMap>> PlanetOnMapList;
    Ref<PlanetOnMap> CurrentPlanet, NextPlanet;

    void BackButtonClick();
    bool Side() const { return _left; }

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    int Order() const override { return -20; }  // first: the camera's bounds depend on the planets

    int CurrentIndex() const;
    bool IsOpen(const PlanetInfoHolder& planet) const;
    float NextSide() const { return _left ? PlanetSphereXDelimeter.x : PlanetSphereXDelimeter.y; }
    void AddPlanet(const PlanetInfoHolder& info);
    void StartFrom(PlanetOnMap& planet);
    SceneObject& AddRoad(const Material& look);
    void ChooseNextPlanet();
    void PlaceShip();

    Template<PlanetOnMap> _planetPrefab, _coomingSoonPlanetPrefab;
    Vector3 _startPlanetPos;
    Template<PlanetPathCreator> _planetPathPrefab;
    Material _planetFadeRoad, _planetFillRoad;  // the second one shows where the ship has been
    Ref<SceneObject> _planetRoadParent;
    Ref<SpaceShip> _spaceShip;
    std::vector<PlanetInfoHolder> _planetInfoHolders;  // in chapter order
    Ref<SceneObject> _backButton;

    bool _left = false;  // the next planet's side
    Vector3 _nextPosition;
};

class WorldMapController : public MonoAwakeSingleton<WorldMapController> {};
