// A burning shell: sets fire to the ground where it lands. Somebody may hold it for a while first.
#pragma once

#include "game/enemies/core/ParabolBullet.h"

class ParabolFireBullet : public ParabolBullet {
public:
    Template<> FireObject;        // the ground
    bool IsPoison = false;        // whom it hits on the way
    bool ManualFireFlag = false;  // held until ManualFire

    void ManualFire();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTriggerEnter(Collider* other) override;
    void CheckContent(ContentReport& report) const override;
    void Fly() override;
    void Land() override;
    virtual void ExplosionEffect() { ParabolBullet::Land(); }  // ends it
};
