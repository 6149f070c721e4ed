// Footprints and footstep sounds of walking characters. The prints come from a small pool, which is
// recreated if a scene change has destroyed it.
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
    virtual void PlayFootstepSound();  // silent while the stage is paused

protected:
    void OnEnable() override;
    void OnDestroy() override;

    virtual Routine LeavePrints() = 0;
    virtual Template<> Print() const = 0;
    // If there is no pool, creates it and returns false: the first print then follows next frame.
    bool EnsurePool();
    SceneObject* PlacePrint(float offset);  // beside the character, alternating left and right

    float footStepsRepeatRate = 0.3f;  // seconds between prints
    bool isRight = false;              // the next print is the right foot's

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
    Ref<class Animator> _animator;  // its "Run" parameter is true while the character runs
};

// For characters without a run animation: leaves prints while `_transform` moves.
class FootstopEffectV2 : public Footprints {
protected:
    Routine LeavePrints() override;
    Template<> Print() const override { return _FootstepPrefab; }

private:
    Ref<SceneObject> _transform;
    float _FootstepOffset = 0.1f;
    Template<> _FootstepPrefab;
};
