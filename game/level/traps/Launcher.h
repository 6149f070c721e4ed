// A block that shoots on a beat, out of up to four sides.
#pragma once

#include "game/enemies/core/EnemyShot.h"

class Launcher : public Component {
protected:
    static constexpr int ShotDamage = 100;

    void OnFirstFrame() override;
    // At the sides that shoot; they look outward.
    Muzzles Mouths() const;

private:
    Ref<SceneObject> _leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
        _backSpownPosition;
    bool _leftShoot = false, _rightShoot = false, _frontShoot = false, _backShoot = false;
};
