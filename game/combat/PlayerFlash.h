// Flashes the whole screen red when the hero is hit and green when he is healed, and pulses while
// he is low on health.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class CanvasGroup;
class Image;

class PlayerFlash : public Component {
public:
    static inline bool Enabled = true;
    static inline Ref<PlayerFlash> Instance;

    void Flash(bool isHit);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Show(float alpha);
    void WatchHealth();
    void Pulse();

    Ref<CanvasGroup> ThisCanvasGroup;
    Ref<Image> _image;
    float _lowHpTreshold = 0.25f;  // fraction of MaxHealth
    Color _hitColor = Color::FromHex(0xFF2A2A), _healColor = Color::FromHex(0x43E05A);
    float _lowHPAlphaMax = 0.45f, _lowHPAlphaMin = 0.1f;
    float _blinkSpeed = 5;
    float _hitAlphaMax = 0.55f;
    float _lerpSpeed = 5;
    bool _heal = false, _lerp = false;
    float _alpha = 0;
    bool _playerIsAtLowHp = false;
    bool _blink = false;  // the pulse is fading
};
