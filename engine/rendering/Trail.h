// The trail that a moving object leaves in the air.
#pragma once

#include <deque>

#include "engine/rendering/Drawable.h"

class Trail : public Drawable {
public:
    float seconds = 0.25f;  // until a piece has faded
    float width = 0.2f;     // in units, at the front
    Color color = Color::FromHex(0x40D9FF, 0.8f);
    bool isEmitting = true;

    void Clear();

    struct Point {
        Vector3 position;
        double time;  // when the object was there
    };
    const std::deque<Point>& Points() const { return points; }

private:
    void OnEnable() override;
    void OnLateFrame() override;

    std::deque<Point> points;
};
