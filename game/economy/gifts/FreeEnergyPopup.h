// Energy as a gift for who has too little to play.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

struct BackendReply;
class Animator;
class Image;

class FreeEnergyPopup : public Component {
public:
    static bool CheckForEnergyPopup();  // opens once, for who cannot play
    void ShowPopup();
    void OnClaimButtonClick();

    // The animation's sounds.
    void OnEventShowSound();
    void OnEventPopupSound();
    void OnEventTextShuffle();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void OnCredited(const BackendReply& reply);

    Ref<Animator> _anim;
    Ref<Image> LightA, LightB;  // rays that turn against each other
    float _rotationSpeed = 20;
};
