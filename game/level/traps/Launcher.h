// A block that shoots at regular intervals, from up to four sides. A marker announces each volley.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class DangerSign;

class Launcher : public Component {
protected:
    static constexpr int ShotDamage = 100;

    static constexpr float WarningTime = 0.6f;  // seconds

    void OnFirstFrame() override;
    // Called in every frame while the stage runs. Returns true when the next volley is due.
    bool CountDown(float interval);
    virtual void ShapeMarker(DangerSign& marker, const SceneObject& muzzle) const = 0;
    // On the sides that shoot, facing outwards.
    Muzzles ActiveMuzzles() const;

    float untilVolley = WarningTime;  // seconds until the next volley

private:
    Template<DangerSign> sign;  // shown at each muzzle during the warning
    bool hasWarned = false;
    Ref<SceneObject> _leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
        _backSpownPosition;
    bool _leftShoot = false, _rightShoot = false, _frontShoot = false, _backShoot = false;
};
