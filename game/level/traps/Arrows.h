// Arrows that cross a room on a beat, along a line that lights up before.
#pragma once

#include "game/enemies/core/PatientShot.h"
#include "game/level/traps/Launcher.h"

class ArrowsObstacle : public Launcher {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void Place(DangerSign& line, const SceneObject& mouth) const override;

private:
    void Shoot();

    Template<class Arrow> _arrowPrefab;
    float _arrowSpeed = 6;          // units a second
    float _arrowFiringTime = 2.2f;  // seconds from one volley to the next
    float _startingTime = 0;        // before the first one is counted down to
};

class Arrow : public PatientShot {
public:
    Ref<SceneObject> OwnerGO;  // whose block it leaves unharmed

protected:
    void OnTriggerEnter(Collider* other) override;
    void Hit(PlayerBehavior& player) override;
    void End() override;
};
