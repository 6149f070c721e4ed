// The badge of the run's modificator, with a sentence that explains it. It glows when the
// modificator takes effect.
#pragma once

#include "engine/Component.h"

class Animator;
class Image;
class Label;

class ModificatorHUD : public Component {
public:
    static inline Ref<ModificatorHUD> Instance;
    void ActivateGlowModificatorImage();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    Ref<Image> _modificatorIcon;
    Ref<Label> _descriptionText;
    Ref<Animator> _animator;
};
