#include "game/level/traps/Trap.h"

#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"

DESCRIBE(Trap, Component, ID, Damage)

const GamesparksData::TrapParameters* Trap::Row() const {
    if (!IsSignedIn()) return nullptr;
    auto row = GamesparksData::TrapDataGS.find(ID);
    return row != GamesparksData::TrapDataGS.end() ? &row->second : nullptr;
}

void Trap::OnFirstFrame() {
    if (ID == 0) return;
    constexpr int withoutTable = 20;
    const GamesparksData::TrapParameters* row = Row();
    Damage = row ? row->Damage : withoutTable;
}
