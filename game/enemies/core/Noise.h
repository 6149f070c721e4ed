// The continuous sound of an enemy, a shot or a puddle. Plays as long as the object exists, or
// while one of its animator's parameters is true, which both clients know. Dead enemies are silent.
#pragma once

#include "engine/Component.h"
#include "game/stage/sound/SoundLoop.h"

class Noise : public Component {
public:
    std::string Sound;
    std::string While;  // such as "Walk"; if set, frozen enemies are silent too

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    bool ShouldPlay() const;

    Ref<class EnemyBehavior> enemy;  // null for shots and puddles
    Ref<class Animator> animator;
    SoundLoop loop;
};
