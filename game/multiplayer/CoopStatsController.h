// Lets an item worn by one player strengthen the other player's hero too.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class NetworkView;

class CoopStatsController : public Component {
public:
    Ref<NetworkView> photonView;

    // Called by the other client when such an item is equipped (add) or unequipped.
    void IncreasePlayerDamageByPercentage(float percentage, bool add);
    void IncreasePlayerAttackSpeedByPercentage(float percentage, bool add);
    void IncreaseMeleeResistanceCoop(int amount, bool add);
    void IncreaseRangedResistanceCoop(int amount, bool add);

protected:
    void OnCreate() override;

private:
    static void ChangeResistance(DamageType type, int amount, bool add);
};
