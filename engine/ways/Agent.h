// Walks its object to a destination, round whatever is in the way. Others may move the object at
// any time: the agent goes on from where it stands and never pulls it back, also off the ground or
// without any.
#pragma once

#include "engine/Component.h"
#include "engine/ways/Ways.h"

class Agent : public Component {
public:
    float speed = 3.5f;        // units a second
    float acceleration = 8;    // units a second, each second
    float turningSpeed = 120;  // degrees a second; 0: others turn it
    float stoppingDistance = 0;
    bool isStopped = false;          // keeps the way and stands
    bool isHeld = false;             // the same, and later goes on as fast as it was
    Vector3 velocity;                // may be written
    std::map<int, float> areaCosts;  // by area; others cost 1

    bool SetDestination(Vector3 place);  // false when there is no way at all
    void ClearDestination();
    Vector3 Destination() const { return destination; }
    bool HasWay() const { return hasDestination; }
    float RemainingDistance() const;  // along the way; 0 without one
    void Warp(Vector3 place);         // stands there at once, without a destination
    void Move(Vector3 step);          // a step of its own, which the ground's border stops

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
    Way way;
    size_t next = 0;  // the corner it walks to
    int planned = 0;  // with this version of the ground
    int64_t planFrame = 0;
    Vector3 lastPlace;  // where its own last step ended
    Vector3 strayed;    // how far others have moved it since it planned
};
