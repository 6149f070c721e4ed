#include "game/combat/Arena.h"

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/MatrixMovingEnemies.h"
#include "game/stage/Roster.h"
#include "game/stage/ScrollingLand.h"

bool Area::Has(Vector3 place) const {
    return place.x >= from.x && place.x <= to.x && place.z >= from.z && place.z <= to.z;
}

Vector3 Area::Clamp(Vector3 place) const {
    return {std::clamp(place.x, from.x, to.x), place.y, std::clamp(place.z, from.z, to.z)};
}

float Area::DistanceToBorder(Vector3 place, Vector3 direction) const {
    if (!Has(place)) return 0;
    auto distanceAlong = [](float here, float step, float from, float to) {
        return step == 0 ? std::numeric_limits<float>::infinity()
                         : ((step > 0 ? to : from) - here) / step;
    };
    Vector3 step = direction.Flat().Normalized();
    return std::min(distanceAlong(place.x, step.x, from.x, to.x),
                    distanceAlong(place.z, step.z, from.z, to.z));
}

bool HasArena() {
    return LevelToMatrix::Instance || ScrollingLand::IsFlying();
}

Area Arena(float left, float right, float near, float far) {
    Vector3 from, to;
    if (ScrollingLand::IsFlying()) {
        std::tie(from, to) = ScrollingLand::Present->Field();
    } else {
        from = LevelToMatrix::Instance->StartPosition->Position();
        to = LevelToMatrix::Instance->EndPosition->Position();
    }
    return {from + Vector3{left, 0, near}, to - Vector3{right, 0, far}};
}

Area Arena(float margin) {
    return Arena(margin, margin, margin, margin);
}

Spot& Spot::AwayFrom(Vector3 place, float distance) {
    rules.push_back({place, distance, Rule::Away});
    return *this;
}
Spot& Spot::AwayFrom(const std::vector<Vector3>& places, float distance) {
    for (Vector3 place : places) AwayFrom(place, distance);
    return *this;
}
Spot& Spot::AtLeast(Vector3 place, float distance) {
    rules.push_back({place, distance, Rule::AtLeast});
    return *this;
}
Spot& Spot::Within(Vector3 place, float distance) {
    rules.push_back({place, distance, Rule::Within});
    return *this;
}
Spot& Spot::OnFreeGround() {
    isOnFreeGround = true;
    return *this;
}
Spot& Spot::OnFreeTile() {
    isOnFreeTile = true;
    return OnFreeGround();
}

bool IsClaimed(Vector3 place) {
    const auto& claims = Roster::Present->RestrictedPositions;
    return std::any_of(claims.begin(), claims.end(), [&](const auto& claim) {
        return claim.first && claim.second.Flat() == place.Flat();
    });
}

// Returns 0 if the place meets all rules, otherwise how far it is off.
float Spot::Penalty(Vector3 place) const {
    constexpr float occupied = 1000;  // worse than any distance
    constexpr float epsilon = 1e-4f;
    float penalty = 0;
    for (const Rule& rule : rules) {
        float distance = Distance(place, rule.place);
        bool isWithin = rule.kind == Rule::Within;
        float violation = isWithin ? distance - rule.distance : rule.distance - distance;
        if (violation > 0 || (violation == 0 && rule.kind != Rule::AtLeast))
            penalty += violation + epsilon;
    }
    if (isOnFreeGround &&
        !MatrixMovingEnemies::CheckAvailableForBombDestination(place, OverObstacleMove::No))
        penalty += occupied;
    if (isOnFreeTile && IsClaimed(place)) penalty += occupied;
    return penalty;
}

std::pair<Vector3, float> Spot::Best() const {
    constexpr int maxTries = 200;
    Vector3 best;
    float lowestPenalty = std::numeric_limits<float>::infinity();
    auto tryPlace = [&](Vector3 place) {
        float penalty = Penalty(place);
        if (penalty >= lowestPenalty) return;
        best = place;
        lowestPenalty = penalty;
    };
    for (int i = 0; i < maxTries && lowestPenalty > 0; ++i) {
        float x = Chance().Range(area.from.x, area.to.x),
              z = Chance().Range(area.from.z, area.to.z);
        if (isOnFreeTile)
            tryPlace({float(RoundToInt(x)) + 0.5f, 0, float(RoundToInt(z)) + 0.5f});
        else
            tryPlace({x, 0, z});
    }
    // The random picks may have missed the last free tile.
    for (float x = std::floor(area.from.x) + 0.5f; x <= area.to.x && lowestPenalty > 0; ++x)
        for (float z = std::floor(area.from.z) + 0.5f; z <= area.to.z && lowestPenalty > 0; ++z)
            if (area.Has({x, 0, z})) tryPlace({x, 0, z});
    return {best, lowestPenalty};
}

Vector3 Spot::Choose() const {
    return Best().first;
}

std::vector<Vector3> Spot::ChooseBarrage(const SceneObject* target, int count, float apart) {
    std::vector<Vector3> places;
    for (int i = 0; i < count; ++i) {
        bool isForTarget = i == 0 && target;
        places.push_back(isForTarget ? area.Clamp(target->Position().Flat()) : Choose());
        AwayFrom(places.back(), apart);
    }
    return places;
}

std::optional<Vector3> Spot::Find() const {
    auto [place, penalty] = Best();
    return penalty > 0 ? std::nullopt : std::optional(place);
}

void Claim(SceneObject& who, Vector3 place) {
    Roster::Present->RestrictedPositions[&who] = place;
}

bool DrainIfOutside(EnemyBehavior& flyer) {
    if (Arena(-4.5f).Has(flyer.object->Position())) return false;
    int& health = flyer.Stats()->CurrentHP;
    bool wasAlive = health >= 1;
    health -= 50;
    return wasAlive && health < 1;
}
