#include "game/enemies/core/Flights.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/physics/Body.h"
#include "engine/physics/Physics.h"
#include "game/stage/StagePause.h"

Vector3 ApexFlight::Velocity(Vector3 from, Vector3 to, float height, float gravity) {
    Vector3 offset = to - from;
    float time =
        std::sqrt(-2 * height / gravity) + std::sqrt(std::abs(2 * (offset.y - height) / gravity));
    Vector3 velocity{offset.x / time, std::sqrt(-2 * gravity * height), offset.z / time};
    return time > 0 && velocity.IsFinite() ? velocity : Vector3{};
}

void ApexFlight::Launch(Body& body, Vector3 to, float height, float worldGravity) {
    destination = to;
    gravity = worldGravity;
    isHeld = false;
    isFlying = true;
    Physics::SetGravity({0, gravity, 0});
    body.freezesPosition = {};
    body.velocity = Velocity(body.object->Position(), to, height, gravity);
}

float ApexFlight::TimeLeft(const Body& body) const {
    float up = body.velocity.y, above = body.object->Position().y - destination.y;
    return (up + std::sqrt(std::max(up * up - 2 * gravity * above, 0.0f))) / -gravity;
}

void ApexFlight::Steer(Body& body) {
    // In its last frame, a fast flight would otherwise go past the destination.
    float timeLeft = std::max(TimeLeft(body), FrameTime()), up = body.velocity.y;
    if (timeLeft <= 0) return;
    body.velocity = (destination - body.object->Position()).Flat() / timeLeft + Vector3{0, up, 0};
}

void ApexFlight::Hold(Body& body) {
    if (!std::exchange(isHeld, true)) heldVelocity = body.velocity;
    body.velocity = {};
    body.freezesPosition = {true, true, true};
}

void ApexFlight::FallToDestination(Body& body) {
    Physics::SetGravity({0, gravity, 0});  // another enemy may have landed and reset it
    if (!std::exchange(isHeld, false)) return;
    body.freezesPosition = {};
    body.velocity = Velocity(body.object->Position(), destination, 0, gravity);
}

void ApexFlight::GoOn(Body& body) {
    Physics::SetGravity({0, gravity, 0});  // another enemy may have landed and reset it
    if (!std::exchange(isHeld, false)) return;
    body.freezesPosition = {};
    body.velocity = heldVelocity;
}

void ApexFlight::End() {
    if (std::exchange(isFlying, false)) Physics::SetGravity(Physics::DefaultGravity);
}

void AngleFlight::Launch(Vector3 from, Vector3 to, float angle, float ownGravity) {
    float distance = Distance(from, to), radians = angle * DegreesToRadians;
    float speed = std::sqrt(distance * ownGravity / std::sin(2 * radians));
    forward = speed * std::cos(radians);
    up = speed * std::sin(radians);
    gravity = ownGravity;
    heading = Quaternion::Look(to - from);
    duration = distance / forward;
    time = 0;
    bool isPossible = angle > 0 && angle < 90 && std::isfinite(speed) && std::isfinite(duration);
    if (!isPossible) duration = 0;
}

Vector3 AngleFlight::Velocity() const {
    return heading * Vector3{0, up - gravity * time, forward};
}

bool AngleFlight::Advance(Body& body) {
    if (time >= duration) return false;
    bool isHeld = IsStagePaused();
    body.velocity = isHeld ? Vector3{} : Velocity();
    if (!isHeld) time += FrameTime();
    return true;
}
