// The health bar over the tutorial's mentor or partner.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Object.h"

class CanvasGroup;
class FakeCoop;
class HealthBarFlash;
class Image;
class Label;
class Mentor;
class Rect;
class TextFlash;

class HealthBarMentor : public Component {
public:
    Ref<SceneObject> TextPosition;

    static void ShowOver(SceneObject& target);  // creates a new bar
    void SetTarget(SceneObject& target);

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnLateFrame() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void FindCanvas();
    void ShowHealth(int health, int maxHealth);

    Ref<Image> _healthSlider;
    Ref<Label> _hpText;
    float lerpSpeed = 20, offset = 0.3f, fadeDistance = 1.5f;
    Ref<CanvasGroup> canvasGroup;
    Ref<HealthBarFlash> _healthBarFlash;
    Ref<TextFlash> _textFlash;
    Ref<SceneObject> _gate;
    Ref<Mentor> _mentorTarget;
    Ref<FakeCoop> _fakeCoopTarget;
    Ref<Rect> _canvasRectTransform;
};
