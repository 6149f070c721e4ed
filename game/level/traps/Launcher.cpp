#include "game/level/traps/Launcher.h"

#include "engine/SceneObject.h"

DESCRIBE(Launcher, Component, _leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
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

Muzzles Launcher::Mouths() const {
    Muzzles mouths{_leftSpownPosition, _rightSpownPosition, _frontSpownPosition,
                   _backSpownPosition};
    std::erase_if(mouths, [](auto& mouth) { return !mouth || !mouth->IsActiveSelf(); });
    return mouths;
}
