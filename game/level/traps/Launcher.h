// A block that shoots on a beat, out of up to four sides. A sign tells of each volley.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class DangerSign;

class Launcher : public Component {
protected:
    static constexpr int ShotDamage = 100;

    static constexpr float WarningTime = 0.6f;  // seconds

    void OnFirstFrame() override;
    // In each frame that counts. True when the next volley is due.
    bool CountDown(float interval);
    virtual void Place(DangerSign& laid, const SceneObject& mouth) const = 0;
    // At the sides that shoot; they look outward.
    Muzzles Mouths() const;

    float left = WarningTime;  // until the next volley

private:
    Template<DangerSign> sign;  // lies before each mouth meanwhile
    bool hasWarned = false;
    Ref<SceneObject> _leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
        _backSpownPosition;
    bool _leftShoot = false, _rightShoot = false, _frontShoot = false, _backShoot = false;
};
