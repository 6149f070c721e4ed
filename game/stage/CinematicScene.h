// A cinematic before a boss: the hero meets it, they talk, and the level with the fight follows.
// Other systems hold back while `Instance` exists.
#pragma once

#include "engine/Component.h"

class Animator;
class CanvasGroup;
class CharacterInfoHolder;
class Collider;
class DialogData;
class Drawable;
class Joystick;

class CinematicScene : public Component {
public:
    static inline Ref<CinematicScene> Instance;

    void End();  // called when the dialogue is over or skipped
    void HideCanvas() { ShowCanvas(false); }
    void ShowCanvas() { ShowCanvas(true); }

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnDestroy() override;

private:
    void ShowCanvas(bool isShown);
    void PlaceHero();
    Routine Talk();
    Routine LoadLevel();

    Ref<DialogData> DialogInfo;
    Ref<CharacterInfoHolder> BossInfo;
    Ref<Animator> BlackPanelAnim, FadePanelAnim;
    Ref<CanvasGroup> _canvasGroupGameHUD;
    Ref<Drawable> _blueCircleMeshRenderer;
    Ref<Joystick> _joystick;
    bool _sceneLoadRequestSent = false;
};

class EyesCinematic : public Component {  // blink now and then
protected:
    void OnFirstFrame() override { StartRoutine(Blink()); }

private:
    Routine Blink();
};

// Gives the figure a thinner outline in cinematics.
class CinematicMaterialSwitcher : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnSceneLoaded(const std::string& scene);

    float _regularOutline = 0.055f, _cinematicOutline = 0.03f;
};

class TriggerCinematic : public Component {  // stops the hero where a tutorial dialogue begins
    void OnTriggerEnter(Collider* other) override;
};
