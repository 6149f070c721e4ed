// The shapes by which objects touch and are found by rays. As a trigger a shape only notices.
#pragma once

#include "engine/Component.h"
#include "engine/physics/Solid.h"

class Body;

class Collider : public Component {
public:
    bool isTrigger = false;  // may change at any time: then the two meet anew
    bool blocksWays = true;  // without a body it is cut out of the walkable ground

    const Solid& World() const;                    // where it stands now
    const Solid& Placed() const { return shape; }  // the same while nothing moves
    Body* GetBody() const;                         // its own, or the nearest parent's
    Vector3 ClosestPoint(Vector3 place) const;     // the place itself when it lies inside
    uint32_t Number() const { return number; }     // in the order of switching on

    Vector3 Center() const { return center; }  // below the object, as the sizes of derived classes

protected:
    virtual Solid Local(Vector3 scale) const = 0;  // only its size
    template <class Value>
    void Change(Value& field, const Value& value) {
        field = value;
        Reshape();
    }
    Vector3 center;

private:
    friend class ColliderGrid;
    friend class Contacts;
    void OnEnable() override;
    void OnDisable() override;
    void Reshape();
    void Measure();

    Solid shape;
    Vector3 low, high;  // the upright box around it
    float bound = 0;    // radius of the ball around it
    Body* body = nullptr;
    uint32_t number = 0;
    struct Cells {
        int fromX, toX, fromZ, toZ;
        bool operator==(const Cells&) const = default;
    };
    Cells cells{};  // of the grid
    bool isInGrid = false;
    uint32_t lastVisit = 0;
};

class SphereCollider : public Collider {
public:
    float Radius() const { return radius; }
    void SetRadius(float newRadius) { Change(radius, newRadius); }

private:
    Solid Local(Vector3 scale) const override;
    void CheckContent(ContentReport& report) const override;
    float radius = 0.5f;
};

class CapsuleCollider : public Collider {  // upright
public:
    float Radius() const { return radius; }
    float Height() const { return height; }
    void SetRadius(float newRadius) { Change(radius, newRadius); }
    void SetHeight(float newHeight) { Change(height, newHeight); }

private:
    Solid Local(Vector3 scale) const override;
    void CheckContent(ContentReport& report) const override;
    float radius = 0.5f;
    float height = 2;  // with both caps
};

class BoxCollider : public Collider {
public:
    Vector3 Size() const { return size; }
    void SetSize(Vector3 newSize) { Change(size, newSize); }

private:
    Solid Local(Vector3 scale) const override;
    void CheckContent(ContentReport& report) const override;
    Vector3 size = Vector3::One();
};

// What a solid collider is told when another one touches it.
struct Contact {
    Collider* collider = nullptr;  // its own
    Collider* other = nullptr;
    Vector3 point;
    Vector3 normal;    // away from the other one
    Vector3 velocity;  // of its own body, before the touch stopped it
};
