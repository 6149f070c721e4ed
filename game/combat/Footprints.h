// What characters leave behind and let hear as they walk: a print for each foot, from a small ring
// of copies that is made anew whenever a scene has taken it away.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Template.h"

class GameObjectPoolManager;

class Footprints : public Component {
public:
    Footprints();
    ~Footprints() override;

    void EnableFootsteps() { StartRoutine(LeavePrints()); }
    void DisableFootsteps() { StopAllRoutines(); }
    virtual void PlayFootstepSound();  // only while the stage runs

protected:
    void OnEnable() override;
    void OnDestroy() override;

    virtual Routine LeavePrints() = 0;
    virtual Template<> Print() const = 0;
    // Makes the ring when there is none; false then: its first print comes in the next frame.
    bool IsPoolReady();
    SceneObject* PlacePrint(float offset);  // beside the character, left and right in turn

    float footStepsRepeatRate = 0.3f;  // seconds between two prints
    bool isRight = false;              // the foot whose print comes next

private:
    void MakePool(int capacity);

    std::unique_ptr<GameObjectPoolManager> _footstepPool;
};

class FootstepEffect : public Footprints {
public:
    void PlayFootstepSound() override;

protected:
    void OnCreate() override;
    Routine LeavePrints() override;
    Template<> Print() const override;

private:
    Ref<class Animator> _animator;  // its "Run" tells that the character runs
};

// For characters without a run animation: they walk when `_transform` moves.
class FootstopEffectV2 : public Footprints {
protected:
    Routine LeavePrints() override;
    Template<> Print() const override { return _FootstepPrefab; }

private:
    Ref<SceneObject> _transform;
    float _FootstepOffset = 0.1f;
    Template<> _FootstepPrefab;
};
