// The shapes by which objects touch and are found by rays. As a trigger a shape only notices.
#pragma once

#include "engine/Component.h"
#include "engine/physics/Solid.h"

class Body;

class Collider : public Component {
public:
    bool isTrigger = false;
    bool blocksWays = true;  // without a body it is cut out of the walkable ground

    const Solid& World() const;                    // where it stands now
    const Solid& Placed() const { return shape; }  // the same while nothing moves
    float Bound() const { return bound; }          // of a sphere around it
    Body* GetBody() const { return body; }         // its own, or the nearest parent's

    Vector3 Center() const { return center; }  // below the object, as the sizes of derived classes
    void SetCenter(Vector3 newCenter) { Change(center, newCenter); }

protected:
    virtual Solid Local() const = 0;  // centred, in the object's own scale
    template <class Value>
    void Change(Value& field, const Value& value) {
        field = value;
        Reshape();
    }
    Vector3 center;

private:
    friend class ColliderGrid;
    friend class Contacts;
    friend class Motion;
    void OnEnable() override;
    void OnDisable() override;
    void Reshape();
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
    float Radius() const { return radius; }
    void SetRadius(float newRadius) { Change(radius, newRadius); }

private:
    Solid Local() const override { return {{}, {}, {}, radius}; }
    float radius = 0.5f;
};

class CapsuleCollider : public Collider {  // upright
public:
    float Radius() const { return radius; }
    float Height() const { return height; }
    void SetRadius(float newRadius) { Change(radius, newRadius); }
    void SetHeight(float newHeight) { Change(height, newHeight); }

private:
    Solid Local() const override {
        return {{}, {}, {0, std::max(height / 2 - radius, 0.0f), 0}, radius};
    }
    float radius = 0.5f;
    float height = 2;  // with both caps
};

class BoxCollider : public Collider {
public:
    Vector3 Size() const { return size; }
    void SetSize(Vector3 newSize) { Change(size, newSize); }

private:
    Solid Local() const override { return {{}, {}, size / 2, 0}; }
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
