// What belongs to the cart besides itself: its motions, the circle in which a player has to stay,
// its wreck, its rails, and the progress bar at the top of the screen.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"
#include "engine/sound/Sound.h"

class Body;
class Figure;
class Image;

// Lets _drillCart bump over the sleepers while it rolls, and shakes _cartOnly while it drills.
class CartAnimations : public Component {
public:
    bool IsDrilling() const { return drilling.isOn; }
    void SetMoving(bool isOn);
    void SetDrilling(bool isOn);

private:
    struct Motion {
        bool isOn = false;
        RoutineHandle routine;
        SoundHandle sound;
    };
    bool Switch(Motion& motion, bool isOn, const char* sound);  // true when it starts
    Routine Bump();
    Routine Drill();

    Ref<SceneObject> _drillCart, _cartOnly;
    float _rotationOffsetXMin = -3, _rotationOffsetXMax = 3;          // degrees
    float _movementOffsetYMin = 0, _movementOffsetYMax = 0.05f;       // units
    float _movementOffsetZMin = -0.05f, _movementOffsetZMax = 0.05f;  // units
    float _bumpTimeMin = 0.1f, _bumpTimeMax = 0.5f;                   // seconds between bumps
    float _drillTimeMin = 0, _drillTimeMax = 0.05f, _bumpSpeed = 8, _drillBumpSpeed = 18;
    Motion moving, drilling;
};

class BlueCircleCartDefence : public Component {
public:
    void SetPulse(bool isOn);  // while no player is near
    void Turn(float degrees);

protected:
    void OnFrame() override;

private:
    Ref<Figure> figure;
    float _alphaMin = 0.25f, _alphaMax = 0.8f;
    float _pulseSpeed = 2;  // fades per second
    bool Pulse = false;
    float time = 0;  // since the pulse was switched
};

class CartDestructed : public Component {
protected:
    void OnFirstFrame() override;

private:
    Routine ShowDeathScreen();
    static void Throw(const Ref<Body>& part, Vector3 impulse);

    std::vector<Ref<Body>> _crystals, _wheels;
    Ref<Body> _drill, _cart;
    float _crystalsForceMin = -3, _crystalsForceMax = 3;
    float _wheelsForceMin = 2, _wheelsForceMax = 4;
    float _drillForceMin = 2, _drillForceMax = 4;
    float _cartForceMin = 1, _cartForceMax = 2;
};

// Lays the cart's rails and registers the path along them. The corners are columns and rows of the
// room's plan.
class CartRoad : public Component {
protected:
    void OnCreate() override;

private:
    void LayRails(Vector3 from, Vector3 to) const;

    std::vector<Vector2> corners;
    Template<> rail, bend, end;
};

class CartWay : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Image> fill;
};
