// The path of the road between two planets.
#pragma once

#include "engine/Component.h"
#include "game/menu/map/PlanetPath.h"

class PlanetPathCreator : public Component {
public:
    PlanetPath path;

    void CreatePath();                // a small one around its object
    void CreatePath(Vector3 center);  // from one planet to the next, on the opposite side

protected:
    void OnCreate() override { CreatePath(); }

private:
    float ControlPointDelimeter = 1.5f;  // how far the road swings out
};

// Builds the mesh of the road, along the path of its PlanetPathCreator.
class PlanetRoadCreator : public Component {
public:
    void UpdateRoad();

private:
    float Spaceing = 1;  // distance between corners
    float RoadWidth = 1;
};
