// Throws the mine it is attached to into position, and removes it once all enemies are gone.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class DroppedMine : public Component {
public:
    void SetDestination(Vector3 place) { _destination = place.Flat(); }
    Vector3 GetDestination() const { return _destination; }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine Disappear();

    float Height = 1.5f, Duration = 0.7f;                        // of the throw
    float MinTimeToDisappear = 0.2f, MaxTimeToDisappear = 1.2f;  // seconds

    Vector3 _start, _destination;
    float _flown = 0;        // fraction of the way
    bool _bossDead = false;  // all enemies are gone
};
