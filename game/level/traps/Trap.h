// Base of traps that take their damage from the backend's table.
#pragma once

#include "engine/Component.h"

namespace GamesparksData {
struct TrapParameters;
}

class Trap : public Component {
public:
    int ID = 0;  // its row in the table; 0 keeps the damage set in the room
    int Damage = 0;

    int GetDamage() const { return Damage; }

protected:
    void OnFirstFrame() override;
    const GamesparksData::TrapParameters* Row() const;  // null if unknown or not signed in
};
