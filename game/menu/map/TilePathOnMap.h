// A stone of the stage map's road. The way to a stage that is still closed is faint.
#pragma once

#include "engine/Component.h"

class Drawn;

class TilePathOnMap : public Component {
public:
    int TileOrderNumber = 0;  // one more than the stage's to which it leads

protected:
    void OnFirstFrame() override;

private:
    Ref<Drawn> _mySprite;
};
