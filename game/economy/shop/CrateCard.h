// A crate on the shop's page. One of its buttons is there: for gems, with a key, or for a video.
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
    std::vector<Ref<RayRotation>> highlights;  // move while it is free
};
