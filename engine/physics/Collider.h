// The shapes by which objects touch and are found by rays. As a trigger a shape only notices.
#pragma once

#include "engine/Component.h"
#include "engine/physics/Solid.h"

class Body;

class Collider : public Component {
public:
    bool isTrigger = false;
    Vector3 center;  // below the object, as the sizes of the derived classes

    const Solid& World() const;                    // where it stands now
    const Solid& Placed() const { return shape; }  // the same while nothing moves
    float Bound() const { return bound; }          // of a sphere around it
    Body* GetBody() const { return body; }         // its own, or the nearest parent's

protected:
    virtual Solid Local() const = 0;  // centred, in the object's own scale

private:
    friend class ColliderGrid;
    friend class Contacts;
    friend class Motion;
    void OnEnable() override;
    void OnDisable() override;
    void Measure();

    Solid shape;
    float bound = 0;
    Body* body = nullptr;
    uint32_t number = 0;  // in the order of switching on
    int cells[4] = {};    // of the grid, x and z from and to
    bool isInGrid = false;
    uint32_t lastVisit = 0;
};

class SphereCollider : public Collider {
public:
    float radius = 0.5f;
    Solid Local() const override;
};

class CapsuleCollider : public Collider {  // upright
public:
    float radius = 0.5f;
    float height = 2;  // with both caps
    Solid Local() const override;
};

class BoxCollider : public Collider {
public:
    Vector3 size = Vector3::One();
    Solid Local() const override;
};

// What a solid collider is told when another one touches it.
struct Contact {
    Collider* collider = nullptr;  // its own
    Collider* other = nullptr;
    Vector3 point;
    Vector3 normal;    // away from the other one
    Vector3 velocity;  // of its own body, before the touch stopped it
};
