// Arrows that cross a room at regular intervals, along a line that lights up beforehand.
#pragma once

#include "game/enemies/core/PatientShot.h"
#include "game/level/traps/Launcher.h"

class ArrowsObstacle : public Launcher {
protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShapeMarker(DangerSign& line, const SceneObject& muzzle) const override;

private:
    void Shoot();

    Template<class Arrow> _arrowPrefab;
    float _arrowSpeed = 6;          // units per second
    float _arrowFiringTime = 2.2f;  // seconds from one volley to the next
    float _startingTime = 0;        // seconds before the first countdown starts
};

class Arrow : public PatientShot {
public:
    Ref<SceneObject> OwnerGO;  // the block that shot it, which it doesn't hit

protected:
    void OnTriggerEnter(Collider* other) override;
    void Hit(PlayerBehavior& player) override;
    void End() override;
};
