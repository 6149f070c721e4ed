// What belongs to the totems that stand in levels.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class Animator;

// In the tutorial, arrows show the way on once the hero has been at the totem.
class TutorialPathLevelTotem : public Component {
public:
    void Activate();

private:
    Ref<Animator> _animator;
    std::vector<Ref<SceneObject>> _arrows;
};

// The totem that offers a boost for a video.
class WatchAd : public Component {
public:
    static inline Ref<WatchAd> Instance;
    void PlayDestroyEffect() const;

protected:
    void OnFirstFrame() override;
    void OnTriggerEnter(Collider*) override;

private:
    Ref<SceneObject> EffectSpawnPos;
    Template<> EffectGo;
};
