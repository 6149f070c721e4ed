// Base of what hurts as much as the backend's table of traps tells.
#pragma once

#include "engine/Component.h"

namespace GamesparksData {
struct TrapParameters;
}

class Trap : public Component {
public:
    int ID = 0;  // its row of the table; 0 leaves its damage as the room has it
    int Damage = 0;

    int GetDamage() const { return Damage; }

protected:
    void OnFirstFrame() override;
    const GamesparksData::TrapParameters* Row() const;  // none while nobody is signed in
};
