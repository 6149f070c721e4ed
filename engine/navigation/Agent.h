// Walks its object to a destination, around obstacles. Other code may move the object at any time:
// the agent continues from there and never pulls it back, even where there is no ground.
#pragma once

#include <map>

#include "engine/Component.h"
#include "engine/navigation/Navigation.h"

class Agent : public Component {
public:
    float speed = 3.5f;        // units per second
    float acceleration = 8;    // units per second squared
    float turningSpeed = 120;  // degrees per second; 0 if something else controls the rotation
    float stoppingDistance = 0;
    bool isStopped = false;          // slows to a halt, but keeps its path
    bool isHeld = false;             // frozen: later continues at its old speed
    Vector3 velocity;                // may be set from outside
    std::map<int, float> areaCosts;  // by area number; others cost 1

    bool SetDestination(Vector3 place);  // returns false if there is no path at all
    void ClearDestination();
    Vector3 Destination() const { return destination; }
    bool HasDestination() const { return hasDestination; }
    float RemainingDistance() const;  // along the path; 0 without one
    void Warp(Vector3 place);         // moves it there at once and clears the destination
    void Move(Vector3 step);          // an extra step, stopped at the edge of the ground

    static void AdvanceAll();

private:
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;
    void Advance(float seconds);
    void Plan();
    Vector3 DesiredVelocity();

    bool hasDestination = false;
    Vector3 destination;
    NavPath path;
    size_t next = 0;         // index of the corner it is heading for
    int plannedVersion = 0;  // the version of the ground it planned with
    int64_t planFrame = 0;
    Vector3 lastPlace;  // where its own last step ended
    Vector3 strayed;    // how far it was moved from outside since planning
};
