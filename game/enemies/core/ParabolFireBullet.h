// A burning shell that sets fire to the ground where it lands. The thrower may hold it first.
#pragma once

#include "game/enemies/core/ParabolBullet.h"

class ParabolFireBullet : public ParabolBullet {
public:
    Template<> FireObject;        // the burning ground
    bool IsPoison = false;        // poisons players hit in flight
    bool ManualFireFlag = false;  // held until ManualFire is called

    void ManualFire();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;
    void Fly() override;
    void Land() override;
    virtual void ExplosionEffect() { ParabolBullet::Land(); }  // also destroys the shell
};
