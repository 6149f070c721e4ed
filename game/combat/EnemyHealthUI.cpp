#include "game/combat/EnemyHealthUI.h"

#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Player.h"
#include "game/services/TextFlash.h"

DESCRIBE(EnemyHealthUI, Component, nameText, TextPosition, _healthSlider, _nameTextSC,
         _healthBarFlash, _textFlash, _heal, _heatlhBarGO, SetTargetEnemy)
DESCRIBE(EnemyDeathFlash, Component)

void EnemyHealthUI::OnCreate() {
    Rect::Of(*object)->SetAnchors(Vector2{0, 0});
    MoveToLayer(*object, "HealthBarParent", false);
    if (SceneObject* canvas = Scenes::FindByTag("Canvas")) _canvasRectTransform = Rect::Of(*canvas);
}

void EnemyHealthUI::OnFirstFrame() {
    _nameTextSC->SetOwner(Ref<EnemyHealthUI>(this));
    MoveToLayer(*_nameTextSC->object, "HealthBarTextParent", true);
}

void EnemyHealthUI::SetTargetEnemy(Ref<CharacterBehavior> target) {
    _target = static_cast<EnemyBehavior*>(target.Get());
    EnemyParameters& stats = *_target->Stats();
    nameText->SetText(stats.EnemyName);
    if (HealthBarFlashControl::Instance) {
        HealthBarFlashControl::Instance->AddHealthBarFlash(_target->object, _healthBarFlash);
        HealthBarFlashControl::Instance->AddTextFlash(_target->object, _textFlash);
    }
    _target->SetEnemyHealthUI(this);
    _heal->opacity = _target->WillDropHeal;
    if (_target->WillDropHeal) stats.HeartDropChance = 100;
}

bool EnemyHealthUI::IsShown() const {
    return object->IsActive() && _heatlhBarGO->IsActive();
}

void EnemyHealthUI::SetShown(bool isShown) {
    _nameTextSC->ActivateChildText(isShown);
    if (_heatlhBarGO->IsActiveSelf() != isShown) _heatlhBarGO->SetActive(isShown);
}

void EnemyHealthUI::TurnOnHealImage() {
    _heal->opacity = 1;
}

void EnemyHealthUI::OnFrame() {
    if (!_target) {
        if (_nameTextSC) _nameTextSC->object->Destroy();
        return object->Destroy();
    }
    const EnemyParameters& stats = *_target->Stats();
    if (stats.CurrentHP < 1) Hide();
    _healthSlider->fill =
        stats.MaxHealth > 0 ? Clamp01(float(stats.CurrentHP) / float(stats.MaxHealth)) : 0;
    // In a crowd, only the targeted enemy's name stands out.
    bool isAimedAt = Player::Instance && Player::Instance->ClossestEnemy == _target->object;
    _nameTextSC->canvasGroup->opacity = isAimedAt ? 1 : 0.3f;
}

void EnemyHealthUI::SetPosition() {
    if (!_target || !_canvasRectTransform || !_target->Stats()->HealthBarPosition) return;
    Vector3 place = _target->Stats()->HealthBarPosition->Position() + Vector3{0, 1.5f, 0};
    Rect::Of(*object)->SetOffset(WorldToCanvas(*_canvasRectTransform, place));
}

void EnemyDeathFlash::OnCreate() {
    if (!Instance) Instance = this;
    _thisCanvasGroup = object->Get<CanvasGroup>();
}

void EnemyDeathFlash::Flash() {
    _thisCanvasGroup->opacity = _alpha = 0.4f;
    _lerp = true;
}

void EnemyDeathFlash::OnFrame() {
    if (!_lerp) return;
    _lerp = _alpha > 0.01f;
    _thisCanvasGroup->opacity = _alpha = _lerp ? Lerp(_alpha, 0, FrameTime() * 3) : 0;
}
