// Components of the totems in levels.
#pragma once

#include "engine/Template.h"
#include "game/skills/encounters/Encounter.h"

class Animator;

// In the tutorial, shows the way on with arrows once the hero has used the totem.
class TutorialPathLevelTotem : public Component {
public:
    void Activate();

private:
    Ref<Animator> _animator;
    std::vector<Ref<SceneObject>> _arrows;
};

// The totem that offers a boost in return for a video.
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
