// How the bot partner notices attacks, and how far it steps aside: a record for each key by which
// enemies, bosses and traps announce theirs. They stand in content/bot/EnemyThreats.json.
#pragma once

#include <string>

#include "engine/Math.h"
#include "engine/Object.h"
#include "game/Enumerations.h"

class SceneObject;

struct ThreatInfo {
    float DistanceDetectValue = 0;  // looks at it only from this near
    float MoveDistanceValue = 0;    // steps so far away
    ::TypeOfThreat TypeOfThreat = ::TypeOfThreat::ColisionThreat;
    bool OnlyTargetDetect = false;  // notices it also when it is aimed at the bot
    bool Removable = false;         // forgotten after a step aside
    float RadiusDetectValue = 0;    // around the place where it comes down
    float ForwardRayDistance = 0;   // between the lines along which a shot is looked for
    int NumberOfForwardRays = 0;

    static const ThreatInfo* Find(const std::string& key);  // null when there is no record
};

// An attack that the bot knows of.
struct ThreatForFakeCoop {
    ThreatInfo info;
    Vector3 PointOfImpact;
    Ref<SceneObject> Target;  // whom it is aimed at; none for everybody
};
