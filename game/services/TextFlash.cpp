#include "game/services/TextFlash.h"

#include "engine/SceneObject.h"

DESCRIBE(TextFlash, Component, _scale)

void TextFlash::Flash() {
    _scale = _scaleReset;
    object->SetLocalScale(Vector3::One() * _scale);
    _lerp = true;
}

void TextFlash::OnFrame() {
    if (!_lerp) return;
    if (_scale <= 1.01f) {
        _lerp = false;
        _scale = 1;
    }
    _scale = Lerp(_scale, 1, 5 * FrameTime());
    object->SetLocalScale(Vector3::One() * _scale);
}
