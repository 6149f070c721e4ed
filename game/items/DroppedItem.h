// An item on the ground. It is picked up automatically when the room is clear, or as soon as its
// creator says so.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/animation/Curve.h"

class Item;
class Sprite;

class DroppedItem : public Component {
public:
    std::shared_ptr<Item> item;
    void OnPickUp();  // adds it to the run's loot at once, then makes it fly to the hero

protected:
    void OnFirstFrame() override;

private:
    Vector3 ChooseLanding();
    Routine Drop();
    Routine PickUp();

    float _dropDistance = 1;
    float _dropLerpSpeed = 2, _pickUpLerpSpeed = 4;  // flights a second
    Curve _heightCurve;                              // over the flight
    float _maxHeight = 1;
    Ref<Sprite> _itemBackground, _itemIcon;

    bool hasLanded = false;
    bool _pickedUpAlready = false;
};
