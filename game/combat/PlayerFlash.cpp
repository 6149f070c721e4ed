#include "game/combat/PlayerFlash.h"

#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"

DESCRIBE(PlayerFlash, Component, _lowHpTreshold, _hitColor, _healColor, _lowHPAlphaMax,
         _lowHPAlphaMin, _blinkSpeed, _hitAlphaMax, _lerpSpeed)
STARTS_OVER(PlayerFlash, Enabled)

void PlayerFlash::OnCreate() {
    if (!Instance) Instance = this;
    ThisCanvasGroup = object->Get<CanvasGroup>();
    _image = object->GetInChildren<Image>(true);
}

void PlayerFlash::Show(float alpha) {
    ThisCanvasGroup->opacity = _alpha = alpha;
}

void PlayerFlash::Flash(bool isHit) {
    _heal = !isHit;
    _image->color = (isHit ? _hitColor : _healColor).WithAlpha(1);
    Show(_hitAlphaMax);
    _lerp = true;
}

void PlayerFlash::OnFrame() {
    Player* hero = Player::Instance.Get();
    if (!hero) return;
    if (!Enabled) {
        ThisCanvasGroup->opacity = 0;
        return;
    }
    if (hero->PlayerDied) {
        _lerp = _playerIsAtLowHp = _blink = false;
        return Show(0);
    }
    WatchHealth();
    if (_playerIsAtLowHp && !_heal) return Pulse();
    if (!_lerp) return;
    bool isOver = _alpha <= 0.1f;
    if (isOver) _lerp = _heal = false;
    Show(isOver ? 0 : Lerp(_alpha, 0, _lerpSpeed * FrameTime()));
}

void PlayerFlash::WatchHealth() {
    const PlayerParameters& stats = *Player::Instance->Stats();
    float low = _lowHpTreshold * float(stats.MaxHealth), health = float(stats.CurrentHP);
    if (_playerIsAtLowHp) {
        if (health <= low) return;
        _playerIsAtLowHp = false;
        _lerp = true;
    } else if (health <= low) {
        _image->color = _hitColor.WithAlpha(1);
        _playerIsAtLowHp = true;
    }
}

void PlayerFlash::Pulse() {
    _image->color = _hitColor.WithAlpha(1);  // healing may have tinted it in the meantime
    float goal = _blink ? _lowHPAlphaMin : _lowHPAlphaMax;
    float alpha = Lerp(_alpha, goal, _blinkSpeed * FrameTime());
    if (std::abs(alpha - goal) <= 0.01f) {
        alpha = goal;
        _blink = !_blink;
    }
    Show(alpha);
}
