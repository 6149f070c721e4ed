// The road between two planets, as a line ...
#pragma once

#include "engine/Component.h"
#include "game/menu/map/PlanetPath.h"

class PlanetPathCreator : public Component {
public:
    PlanetPath path;

    void CreatePath();                // a small one around its object
    void CreatePath(Vector3 center);  // from the previous planet's side to the next one's

protected:
    void OnCreate() override { CreatePath(); }

private:
    float ControlPointDelimeter = 1.5f;  // how far the road swings out
};

// ... and as a mesh.
class PlanetRoadCreator : public Component {
public:
    void UpdateRoad();

private:
    float Spaceing = 1;  // distance between corners
    float RoadWidth = 1;
};
