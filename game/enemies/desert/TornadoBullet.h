// A tornado that grows from nothing and sways from side to side as it flies, until it meets a
// player or a wall. Only the funnel is visible and does damage.
#pragma once

#include "game/enemies/core/PatientShot.h"

class TornadoBullet : public PatientShot {
public:
    Ref<SceneObject> TornadoChild;  // the funnel
    float Offset = 0.7f;            // how far it sways
    float TimeToFinish = 1.4f;      // seconds for a full sway, to both sides and back
    float ScaleSpeed = 2;           // of its full size, per second

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void Fly() override;
    void OnTriggerEnter(Collider* other) override;
    void Hit(PlayerBehavior& player) override;
    void End() override;
    void CheckContent(ContentReport& report) const override;

private:
    float _updateTime = 0;
    float size = 0;
};
