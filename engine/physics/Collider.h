// Shapes for contacts and ray casts. A trigger detects contacts but blocks nothing.
#pragma once

#include "engine/Component.h"
#include "engine/physics/Solid.h"

class Body;

class Collider : public Component {
public:
    bool isTrigger = false;  // may change at any time; contacts then begin again
    bool blocksWays = true;  // leaves a hole in the navmesh, unless it has a body

    const Solid& WorldShape() const;                    // its current shape in the world
    const Solid& CachedShape() const { return shape; }  // outdated once something has moved
    Body* GetBody() const;                              // its own, or the nearest parent's
    Vector3 ClosestPoint(Vector3 place) const;          // the point itself if it is inside
    uint32_t Number() const { return number; }          // in the order of being enabled

    Vector3 Center() const { return center; }  // in the object's space, like radius and size

protected:
    virtual Solid LocalShape(Vector3 scale) const = 0;  // unrotated, at the origin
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
    Vector3 low, high;         // axis-aligned bounding box
    float boundingRadius = 0;  // radius of the bounding sphere
    Body* body = nullptr;
    uint32_t number = 0;
    struct Cells {
        int fromX, toX, fromZ, toZ;
        bool operator==(const Cells&) const = default;
    };
    Cells cells{};  // in the grid
    bool isInGrid = false;
    uint32_t lastVisit = 0;
};

class SphereCollider : public Collider {
public:
    float Radius() const { return radius; }
    void SetRadius(float newRadius) { Change(radius, newRadius); }

private:
    Solid LocalShape(Vector3 scale) const override;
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
    Solid LocalShape(Vector3 scale) const override;
    void CheckContent(ContentReport& report) const override;
    float radius = 0.5f;
    float height = 2;  // including both caps
};

class BoxCollider : public Collider {
public:
    Vector3 Size() const { return size; }
    void SetSize(Vector3 newSize) { Change(size, newSize); }

private:
    Solid LocalShape(Vector3 scale) const override;
    void CheckContent(ContentReport& report) const override;
    Vector3 size = Vector3::One();
};

// Passed to the objects of solid colliders when they touch.
struct Contact {
    Collider* collider = nullptr;  // the receiver's own
    Collider* other = nullptr;
    Vector3 point;
    Vector3 normal;    // away from the other one
    Vector3 velocity;  // of the receiver's body, before the contact stopped it
};
