// A stone in a road of the stage map. The road to a locked stage is faint.
#pragma once

#include "engine/Component.h"

class Drawable;

class TilePathOnMap : public Component {
public:
    int TileOrderNumber = 0;  // the order number of the stage it leads to, plus one

protected:
    void OnFirstFrame() override;

private:
    Ref<Drawable> _mySprite;
};
