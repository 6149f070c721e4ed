// Cracks that run along the ground from whoever struck it, and end in rocks.
#pragma once

#include <array>

#include "engine/Math.h"
#include "engine/Template.h"

class RockAttack;

// A piece of a crack, eight units long. Each of its nine points opens by itself: 100 is closed.
class Crack : public Component {
public:
    static constexpr int Points = 9;
    std::vector<Ref<SceneObject>> CrackPath;  // the points; below them lies what opens

    float GetBlendWeight(int point) const { return weights[size_t(point)]; }
    void SetBlendWeight(int point, float weight);

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    std::array<float, Points> weights{};
};

// Runs to its right, shows rocks for a while and closes again.
class CrackControl : public Component {
public:
    Template<Crack> crackPrefab;
    Template<> CrackParticlePrefab;
    Template<> RockAttackPrefab;
    float speed = 24;             // points a second
    float strength = 100;         // how far they open, 0 to 100
    float length = 8;             // how many, with the one it starts from
    float WaitToDestroyTime = 1;  // seconds that the rocks stand, or take to come

    // From there as far as told, in units. None where that is too short to be seen.
    static CrackControl* Open(const Template<CrackControl>& crack, Vector3 from, Vector3 way,
                              float distance);
    void StartAnim();  // from nothing, also while it runs

protected:
    virtual Routine BlendShapeAnimation_Coroutine();
    Routine Grow();  // ends with the rocks in their place
    Routine WaitForRocks();
    void CheckContent(ContentReport& report) const override;

    Ref<SceneObject> rocks;

private:
    void SetPoint(size_t piece, int point, float weight);
    Vector3 PlaceAt(float point) const;

    std::vector<Ref<Crack>> pieces;
};

// Tells of its rocks first, lets them strike after the time and is gone.
class CrackControlEmergeDelay : public CrackControl {
protected:
    Routine BlendShapeAnimation_Coroutine() override;
};
