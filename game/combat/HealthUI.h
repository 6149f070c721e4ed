// The green health bar above every player-side character, and the numbers drawn on top of all bars.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class CanvasGroup;
class EnemyHealthUI;
class HealthBarFlash;
class HealthUI;
class Image;
class Label;
class NetworkView;
class PlayerBehavior;
class Rect;
class TextFlash;

// Converts a world position to a position on the canvas.
Vector2 WorldToCanvas(const Rect& canvas, Vector3 worldPoint);
// Moves a part of a bar to the given layer, so that all bars are drawn together and all texts on
// top of them.
void MoveToLayer(SceneObject& part, const char* layer, bool keepsPlace);
// Once the exit is open, fades a bar that comes near it, so that it doesn't cover the gate: the bar
// is opaque up to `offset` + `fadeDistance` before the gate, and invisible from `offset` on.
void FadeNearGate(CanvasGroup& bar, Ref<SceneObject>& gate, Vector3 place, float offset,
                  float fadeDistance);

// The number or name on a bar, which follows it as a separate object.
class HealthBarText : public Component {
public:
    Ref<CanvasGroup> canvasGroup;

    void SetOwner(Ref<HealthUI> owner);
    void SetOwner(Ref<EnemyHealthUI> owner);
    void ActivateChildText(bool activate);

protected:
    void OnFirstFrame() override;
    void OnLateFrame() override;

private:
    Ref<HealthUI> _ownerPlayer;
    Ref<EnemyHealthUI> _ownerEnemy;
    bool _ownerIsPlayer = false;
    Ref<SceneObject> _childText;
};

class HealthUI : public Component {
public:
    Ref<PlayerBehavior> Target;
    Ref<SceneObject> TextPosition;
    bool IsEnabled = true;

    void SetTarget(Ref<PlayerBehavior> target);  // called by PrefabManager
    bool BelongsToHero() const;                  // not a partner's
    void Hide();
    void Show();
    void SetNameAndColor(const std::string& name, Color color);
    void SetColor(Color color);
    void ShowAsRival();  // red
    Color GetNameColor() const;
    HealthBarText* GetText() const { return _hpTextSC.Get(); }
    Label* GetNameText() const { return _nameText.Get(); }
    static void SetBotUsername();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void ChooseName();
    float KeepOnScreen(float middle) const;

    static inline std::string _botUsername;

    Ref<CanvasGroup> _canvasGroup;
    Ref<Image> _healthSlider;
    Ref<Label> _hpText, _nameText;
    float lerpSpeed = 20;
    float offset = 0.3f, fadeDistance = 1.5f;
    Ref<HealthBarText> _hpTextSC;
    Ref<HealthBarFlash> _healthBarFlash;
    Ref<TextFlash> _textFlash;
    Ref<SceneObject> _secondaryAttackSlider;
    Ref<SceneObject> gate;
    Ref<Rect> _canvasRectTransform;
};

// On the canvas layer that holds all health bars.
class HealthUIController : public Component {
public:
    void HideHealthUI();
};
