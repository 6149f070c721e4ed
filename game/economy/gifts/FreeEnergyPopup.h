// Gives energy to players who have too little left to play.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

struct BackendReply;
class Animator;
class Image;

class FreeEnergyPopup : public Component {
public:
    static bool CheckForEnergyPopup();  // opens once per player, when energy is low
    void ShowPopup();
    void OnClaimButtonClick();

    // Sounds, called by the animation.
    void OnEventShowSound();
    void OnEventPopupSound();
    void OnEventTextShuffle();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnCredited(const BackendReply& reply);

    Ref<Animator> _anim;
    Ref<Image> LightA, LightB;  // light rays that rotate in opposite directions
    float _rotationSpeed = 20;
};
