// Makes a health bar flash and bounce when its character's health changes.
#pragma once

#include "engine/Component.h"
#include "engine/ObjectMap.h"

class Image;
class TextFlash;

class HealthBarFlash : public Component {  // on the bar's white overlay
public:
    void Flash();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ShowAlpha(float alpha);
    void ShowScale(float scale);

    Ref<Image> _image;
    float _alpha = 0;
    float _scale = 1.25f, _scaleReset = 1.25f;
    bool _lerpAlpha = false, _lerpScale = false;
};

// Maps characters to their health bars, so that damage code doesn't need to know about bars.
class HealthBarFlashControl : public Component {
public:
    static inline Ref<HealthBarFlashControl> Instance;

    void AddHealthBarFlash(SceneObject* character, Ref<::HealthBarFlash> flash);
    void AddTextFlash(SceneObject* character, Ref<TextFlash> flash);
    void HealthBarFlash(SceneObject* character);
    void HealthTextFlash(SceneObject* character);
    void ClearDictionaries();

protected:
    void OnCreate() override;

private:
    ObjectMap<SceneObject, Ref<::HealthBarFlash>> _healthBarFlash;
    ObjectMap<SceneObject, Ref<TextFlash>> _healthBarTexts;
};
