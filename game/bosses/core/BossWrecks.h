// How the wrecks of individual bosses differ from the base class.
#pragma once

#include "game/bosses/core/DestroyedBosses.h"

class HopperBossDestructed : public DestroyedBosses {
public:
    void SecondPartsDoAnimations() override;
};

// Doesn't sink until its rider is out.
class ZudirBossDestructed : public DestroyedBosses {
public:
    void SecondPartsDoAnimations() override;
    void BigPartsDoAnimations() override;

protected:
    void ShowExplosion() override;
    void ShowFire() override;
};

class RockyBossDestructed : public DestroyedBosses {};  // its guns are set up as barrels

class Chapter_03ChargerBossDestructed : public DestroyedBosses {
public:
    void FirstPartsDoAnimations() override;
    void SecondPartsDoAnimations() override;
};

class Chapter_03DrillBossDestructed : public Chapter_03ChargerBossDestructed {};
