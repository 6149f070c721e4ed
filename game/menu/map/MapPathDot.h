// One dot of a path on the chapter map.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"

class Image;

class MapPathDot : public Component {
public:
    Ref<Image> image;

    void Activate() { Show(activeSprite); }
    void Unlock() { Show(unlockedSprite); }
    void Lock() { Show(lockedSprite); }

private:
    void Show(const SpriteName& sprite);

    SpriteName activeSprite, unlockedSprite, lockedSprite;
};
