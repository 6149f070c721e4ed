// How the bot partner notices attacks, and how far it steps aside: one record for each key under
// which enemies, bosses and traps announce them. The records are in content/bot/EnemyThreats.json.
#pragma once

#include <string>

#include "engine/Math.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

class SceneObject;

struct ThreatInfo {
    float DistanceDetectValue = 0;  // ignored from farther away
    float MoveDistanceValue = 0;    // length of the step aside
    ::TypeOfThreat TypeOfThreat = ::TypeOfThreat::ColisionThreat;
    bool OnlyTargetDetect = false;  // if false, attacks aimed at somebody are ignored altogether
    bool Removable = false;         // forgotten after a step aside
    float RadiusDetectValue = 0;    // around the point of impact
    float ForwardRayDistance = 0;   // between the rays that look for a shot
    int NumberOfForwardRays = 0;

    static const ThreatInfo* Find(const std::string& key);  // null if there is no record
};

// An attack that the bot knows about.
struct ThreatForFakeCoop {
    ThreatInfo info;
    Vector3 PointOfImpact;
    Ref<SceneObject> Target;  // null if it isn't aimed at anybody
};
