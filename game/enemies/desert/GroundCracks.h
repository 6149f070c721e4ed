// Cracks that run along the ground away from the attacker, and end in rocks.
#pragma once

#include <array>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class RockAttack;

// A piece of a crack, eight units long. Each of its nine points opens separately; 100 is closed.
class Crack : public Component {
public:
    static constexpr int Points = 9;
    std::vector<Ref<SceneObject>> CrackPath;  // the points; each opens the part attached to it

    float GetBlendWeight(int point) const { return weights[size_t(point)]; }
    void SetBlendWeight(int point, float weight);

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::array<float, Points> weights{};
};

// Runs to its right, shows rocks at its end for a while, then closes again.
class CrackControl : public Component {
public:
    Template<Crack> crackPrefab;
    Template<> CrackParticlePrefab;
    Template<> RockAttackPrefab;
    float speed = 24;             // points a second
    float strength = 100;         // how far they open, 0 to 100
    float length = 8;             // in points, including the one it starts from
    float WaitToDestroyTime = 1;  // seconds that the rocks stay, or take to strike

    // Opens a crack of the given length, in units. Returns null if it would be too short to see.
    static CrackControl* Open(const Template<CrackControl>& crack, Vector3 from, Vector3 direction,
                              float distance);
    void StartAnim();  // from scratch, even while it is running

protected:
    virtual Routine BlendShapeAnimation_Coroutine();
    Routine Grow();  // ends once the rocks are in place
    Routine WaitForRocks();
    void CheckContent(ContentReport& report) const override;

    Ref<SceneObject> rocks;

private:
    void SetPoint(size_t piece, int point, float weight);
    Vector3 PositionAt(float point) const;

    std::vector<Ref<Crack>> pieces;
};

// Announces its rocks first, lets them strike when the time is up, and disappears.
class CrackControlEmergeDelay : public CrackControl {
protected:
    Routine BlendShapeAnimation_Coroutine() override;
};
