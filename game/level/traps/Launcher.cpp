#include "game/level/traps/Launcher.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/enemies/core/DangerSign.h"

DESCRIBE(Launcher, Component, sign, _leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
         _backSpownPosition, _leftShoot, _rightShoot, _frontShoot, _backShoot)

void Launcher::OnFirstFrame() {
    auto open = [](const Ref<SceneObject>& muzzle, bool shoots) {
        if (muzzle) muzzle->SetActive(shoots);
    };
    open(_leftSpownPosition, _leftShoot);
    open(_rightSpownPosition, _rightShoot);
    open(_frontSpownPosition, _frontShoot);
    open(_backSpownPosition, _backShoot);
}

bool Launcher::CountDown(float interval) {
    untilVolley -= FrameTime();
    if (untilVolley <= WarningTime && !std::exchange(hasWarned, true))
        for (const Ref<SceneObject>& muzzle : ActiveMuzzles())
            if (auto* marker = DangerSign::Lay(sign, muzzle->Position(), WarningTime, *object))
                ShapeMarker(*marker, *muzzle);
    if (untilVolley > 0) return false;
    untilVolley = interval;
    hasWarned = false;
    return true;
}

Muzzles Launcher::ActiveMuzzles() const {
    Muzzles muzzles{_leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
                    _backSpownPosition};
    std::erase_if(muzzles, [](auto& muzzle) { return !muzzle || !muzzle->IsActiveSelf(); });
    return muzzles;
}
