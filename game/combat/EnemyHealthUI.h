// The red health bar and name above every regular enemy, and the white flash when an enemy dies.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class CanvasGroup;
class CharacterBehavior;
class EnemyBehavior;
class HealthBarFlash;
class HealthBarText;
class Image;
class Label;
class Rect;
class TextFlash;

class EnemyHealthUI : public Component {
public:
    Ref<Label> nameText;
    Ref<SceneObject> TextPosition;

    void SetTargetEnemy(Ref<CharacterBehavior> target);  // called by PrefabManager
    void Show() { SetShown(true); }
    void Hide() { SetShown(false); }
    bool IsShown() const;
    void SetPosition();
    void TurnOnHealImage();
    HealthBarText* GetNameText() const { return _nameTextSC.Get(); }

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override { SetPosition(); }

private:
    void SetShown(bool isShown);

    Ref<Image> _healthSlider;
    Ref<EnemyBehavior> _target;
    Ref<HealthBarText> _nameTextSC;
    Ref<HealthBarFlash> _healthBarFlash;
    Ref<TextFlash> _textFlash;
    Ref<CanvasGroup> _heal;
    Ref<Rect> _canvasRectTransform;
    Ref<SceneObject> _heatlhBarGO;
};

class EnemyDeathFlash : public Component {
public:
    static inline Ref<EnemyDeathFlash> Instance;
    void Flash();

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<CanvasGroup> _thisCanvasGroup;
    bool _lerp = false;
    float _alpha = 0;
};
