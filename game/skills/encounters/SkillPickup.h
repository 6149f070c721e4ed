// Floats in a room. Touching it lets the player choose several skills at once.
#pragma once

#include "engine/Math.h"
#include "game/skills/encounters/Encounter.h"

class SkillPickup : public Encounter {
public:
    bool IsDone() const override;  // true once the skills are chosen, before the screen has closed

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnTouched() override;

private:
    float _speed = 0.09f;          // units a second
    float _distanceToMove = 0.5f;  // units, up and down

    Vector3 _startPosition, _newPosition;
    bool isOpened = false;
};
