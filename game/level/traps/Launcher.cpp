#include "game/level/traps/Launcher.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "game/enemies/core/DangerSign.h"

DESCRIBE(Launcher, Component, sign, _leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
         _backSpownPosition, _leftShoot, _rightShoot, _frontShoot, _backShoot)

void Launcher::OnFirstFrame() {
    auto open = [](const Ref<SceneObject>& mouth, bool shoots) {
        if (mouth) mouth->SetActive(shoots);
    };
    open(_leftSpownPosition, _leftShoot);
    open(_rightSpownPosition, _rightShoot);
    open(_frontSpownPosition, _frontShoot);
    open(_backSpownPosition, _backShoot);
}

bool Launcher::CountDown(float interval) {
    left -= FrameTime();
    if (left <= WarningTime && !std::exchange(hasWarned, true))
        for (const Ref<SceneObject>& mouth : ActiveMuzzles())
            if (auto* laid = DangerSign::Lay(sign, mouth->Position(), WarningTime, *object))
                Place(*laid, *mouth);
    if (left > 0) return false;
    left = interval;
    hasWarned = false;
    return true;
}

Muzzles Launcher::ActiveMuzzles() const {
    Muzzles mouths{_leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
                   _backSpownPosition};
    std::erase_if(mouths, [](auto& mouth) { return !mouth || !mouth->IsActiveSelf(); });
    return mouths;
}
