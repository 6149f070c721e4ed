// What belongs to the totems that stand in levels.
#pragma once

#include "engine/Template.h"
#include "game/skills/encounters/Encounter.h"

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
class WatchAd : public Encounter {
public:
    static inline Ref<WatchAd> Instance;
    void PlayDestroyEffect() const;

protected:
    void OnFirstFrame() override;
    void OnTouched() override;

private:
    Ref<SceneObject> EffectSpawnPos;
    Template<> EffectGo;
};
