// Ground that burns for a while and sets players alight when they step on it.
#pragma once

#include "engine/Component.h"
#include "game/stage/sound/SoundLoop.h"

class FireGround : public Component {
public:
    float TimeToDisappear = 4;  // seconds
    int Duration = 2, Ticks = 4,
        Damage = 40;  // of the burn; whatever creates the fire may change these

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;

private:
    Routine Sizzle();
    SoundLoop loop;
};
