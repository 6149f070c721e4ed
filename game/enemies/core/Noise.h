// The continuous noise of an enemy, a shot or a puddle. It lasts as long as they do, or while one
// parameter of their animator is true, which both clients know; the dead are silent.
#pragma once

#include "engine/Component.h"
#include "game/stage/sound/SoundLoop.h"

class Noise : public Component {
public:
    std::string Sound;
    std::string While;  // such as "Walk"; the frozen are silent then, too

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    bool IsHeard() const;

    Ref<class EnemyBehavior> enemy;  // none for shots
    Ref<class Animator> animator;
    SoundLoop loop;
};
