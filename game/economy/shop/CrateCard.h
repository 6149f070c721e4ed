// A crate on the shop page. Shows one of three buttons: pay in gems, use a key or watch a video.
#pragma once

#include <vector>

#include "engine/Component.h"

class Label;
class PriceTag;
class RayRotation;

class CrateCard : public Component {
public:
    void ShowPrice(int gems);
    void ShowKeys(int keys);
    void ShowVideo();

private:
    void Show(const SceneObject& button);

    Ref<PriceTag> buy;
    Ref<Label> keyText;
    Ref<SceneObject> withKey, video;
    std::vector<Ref<RayRotation>> highlights;  // rotate while the crate is free
};
