// The black panel between two scenes. Its animation calls back when the screen is black, and the
// panel decides what loads next; while the stage is paused it waits. In a shared run it also waits
// for the other client.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class Animator;
class CanvasGroup;

class FadePanel : public Component {
public:
    Ref<Animator> AnimatorComponent;
    Ref<SceneObject> LoadingImage;  // shown while waiting for the partner

    // Called by the animation.
    void LoadLevelEvent();
    void PauseFadeInMultiplayer();  // the screen begins to clear
    void FadeFakeOutEvent();
    void EnablePlayerFlash();
    void EnablePlayButton();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnSceneLoaded(const std::string& scene);
    void UpdateLoadingImage();
    void LoadNextScene();
    bool CanLoadNextScene() const;
    Routine WaitForAnswer();
    static bool IsPartnerReady();
    Routine HoldForPartner();

    bool _isBeingPaused = false;  // black, waiting for the stage to go on
    bool _isDarkForBoth = false;  // black on both clients while the next level loads
    bool _alreadyPaused = false;  // waiting for the other client
    float _animatorSpeedHolder = 1;
    float _sendRPCTimer = 0;
    float _waitingTime = 0;  // seconds in black, waiting for the partner
};

// The same animation runs in cinematics, where its event does nothing.
class FadePanelCinematic : public Component {
public:
    void FadeFakeOutEvent() {}
};
