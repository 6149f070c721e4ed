// The enemies of the plane mode. Flyers come in waves. Ground enemies stand on the scrolling land
// and fight only while they are in the band. Both leave their coins and hearts on the land when
// they die.
#pragma once

#include "engine/canvas/Label.h"
#include "game/bosses/jungle/BuzzBossForTutorial.h"
#include "game/combat/EnemyHealthUI.h"
#include "game/enemies/jungle/Bomberman.h"
#include "game/enemies/jungle/Drone.h"
#include "game/enemies/jungle/Mortar.h"
#include "game/enemies/jungle/SniperEnemy.h"
#include "game/enemies/jungle/Tank.h"

void OnPlaneEnemyDestroyed(const EnemyBehavior& gone, bool wasCounted);

template <class Enemy>
class EnemyInPlaneMode : public Enemy {
public:
    void InstantiateHealthBar() override {  // without a name: the screen is crowded enough
        Enemy::InstantiateHealthBar();
        if (EnemyHealthUI* bar = this->HealthBar()) bar->nameText->SetText("");
    }

protected:
    void OnDestroy() override {
        Enemy::OnDestroy();
        OnPlaneEnemyDestroyed(*this, IsCounted());
    }
    virtual bool IsCounted() const { return true; }  // in NumberOfVisibleEnemies, by its wave
};

// Keeps a ground enemy idle above the band, and removes it soon after it drops below.
class BandWatch {
public:
    bool IsInBand(const EnemyBehavior& enemy) const;
    void Begin(EnemyBehavior& enemy) const;
    void Watch(EnemyBehavior& enemy);
    bool HasCounted() const { return _addToListOfVisibleEnemies; }

private:
    bool _addToListOfVisibleEnemies = false;  // it has entered the band
    bool _readyToDestroy = false;             // below the band
};

template <class Enemy>
class GroundEnemyInPlaneMode : public EnemyInPlaneMode<Enemy> {
public:
    void Attack() override {
        if (band.IsInBand(*this)) Enemy::Attack();
    }

protected:
    void OnCreate() override {
        band.Begin(*this);
        Enemy::OnCreate();
    }
    void OnFrame() override {
        band.Watch(*this);
        Enemy::OnFrame();
    }
    bool IsCounted() const override { return band.HasCounted(); }

    BandWatch band;
};

class HunterQuarnWing : public GroundEnemyInPlaneMode<SniperEnemy> {
public:
    void StartAiming() override;
};
class ZudirQuarnWing : public GroundEnemyInPlaneMode<Mortar> {};
class RockyQuarnWing : public GroundEnemyInPlaneMode<Tank> {};

class BoomerQuarnWing : public EnemyInPlaneMode<Bomberman> {
public:
    void GetRandomXandZ(float x, float z) override;
};
// Dashes past the plane, swings round beside it and attacks again from ahead, where it can be shot.
class BuzzQuarnWing : public EnemyInPlaneMode<Drone> {
protected:
    void OnFrame() override;
    Vector3 RetreatPoint() const override;
};

class BuzzBossQuarnWing : public EnemyInPlaneMode<BuzzBossForTutorial> {
protected:
    void OnFirstFrame() override;
    void OnDestroy() override;
};
