#include "engine/navigation/Agent.h"

#include "engine/Content.h"

DESCRIBE(Agent, Component, speed, acceleration, turningSpeed, stoppingDistance, areaCosts)

static std::vector<Agent*> agents;  // the enabled ones

void Agent::OnEnable() {
    agents.push_back(this);
}
void Agent::OnDisable() {
    std::erase(agents, this);
}

void Agent::CheckContent(ContentReport& report) const {
    report.Check(speed >= 0 && acceleration > 0,
                 "speed must not be negative, and acceleration must be above 0");
}

void Agent::AdvanceAll() {
    float seconds = FrameTime();
    if (seconds <= 0) return;
    for (Agent* agent : agents)
        if (agent->IsAlive() && agent->HasStarted() && !agent->isHeld) agent->Advance(seconds);
}

bool Agent::SetDestination(Vector3 place) {
    if (!place.IsFinite()) return false;
    destination = place;
    hasDestination = true;
    Plan();
    if (path.kind == NavPath::Kind::None) ClearDestination();
    return hasDestination;
}

void Agent::ClearDestination() {
    hasDestination = false;
    path = {};
}

void Agent::Warp(Vector3 place) {
    ClearDestination();
    velocity = {};
    object->SetPosition(place);
}

void Agent::Move(Vector3 step) {
    Vector3 from = object->Position();
    object->SetPosition(Navigation::Slide(from, from + step));
}

void Agent::Plan() {
    AreaCosts costs;
    for (auto [area, cost] : areaCosts)
        if (area > 0 && area < int(costs.areas.size()))
            costs.areas[size_t(area)] = std::max(cost, 1.0f);
    path = Navigation::Find(object->Position(), destination, costs);
    next = 1;
    plannedVersion = Navigation::Version();
    planFrame = FrameNumber();
    lastPlace = object->Position();
    strayed = {};
}

float Agent::RemainingDistance() const {
    if (!hasDestination || next >= path.corners.size()) return 0;
    float distance = Distance(object->Position().Flat(), path.corners[next]);
    for (size_t i = next + 1; i < path.corners.size(); ++i)
        distance += Distance(path.corners[i - 1], path.corners[i]);
    return distance;
}

// Towards the next corner, slowing down in time to stop at the destination.
Vector3 Agent::DesiredVelocity() {
    if (!hasDestination || isStopped) return {};
    // It was pushed off its path or the ground has changed: plan again, but not every frame.
    bool isLost = plannedVersion != Navigation::Version() || strayed.Length() > 0.5f;
    if (isLost && FrameNumber() - planFrame >= 10) Plan();
    Vector3 place = object->Position().Flat();
    float step = speed * FrameTime();
    while (next + 1 < path.corners.size() &&
           Distance(place, path.corners[next]) <= std::max(step, 0.05f))
        ++next;
    bool hasArrived = next >= path.corners.size();  // it was already at the destination
    float remaining = hasArrived ? 0 : RemainingDistance() - stoppingDistance;
    if (remaining <= std::min(step, 0.01f)) {
        if (remaining > 0 && stoppingDistance == 0)
            object->SetPosition(path.corners[next] + Vector3{0, object->Position().y, 0});
        ClearDestination();
        velocity = {};
        return {};
    }
    float pace =
        std::min({speed, std::sqrt(2 * acceleration * remaining) + 0.05f, remaining / FrameTime()});
    return (path.corners[next] - place).Normalized() * pace;
}

void Agent::Advance(float seconds) {
    strayed += (object->Position() - lastPlace).Flat();
    Vector3 wanted = DesiredVelocity();
    if (!velocity.IsFinite()) velocity = {};
    // A velocity set from outside applies for this step and then decays.
    bool isSteered = !hasDestination;
    if (!isSteered) velocity = MoveTowards(velocity, wanted, acceleration * seconds);
    if (velocity == Vector3{}) {
        lastPlace = object->Position();
        return;
    }
    // Its own path stays on the ground; when steered from outside, it is stopped at the edge.
    Vector3 from = object->Position(), to = from + velocity * seconds;
    object->SetPosition(hasDestination ? to : Navigation::Slide(from, to));
    lastPlace = object->Position();
    if (turningSpeed > 0 && velocity.Flat().SquaredLength() > 1e-4f)
        object->SetRotation(RotateTowards(object->Rotation(), Quaternion::Look(velocity.Flat()),
                                          turningSpeed * seconds));
    if (isSteered) velocity = MoveTowards(velocity, {}, acceleration * seconds);
}
