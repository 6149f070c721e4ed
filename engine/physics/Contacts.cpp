#include "engine/physics/Contacts.h"

#include "engine/Steps.h"
#include "engine/physics/ColliderGrid.h"
#include "engine/physics/Motion.h"
#include "engine/physics/Physics.h"

// Resting shapes touch until there is this much room, or they would flicker.
static constexpr float Clinging = 0.01f;

bool Contacts::CanTouch(const Collider& a, const Collider& b) {
    if (a.object == b.object || (a.body && a.body == b.body)) return false;
    return LayersTouch(a.object->layer, b.object->layer);
}

std::vector<Contacts::Pair> Contacts::FindNear() {
    std::vector<Pair> near;
    for (Collider* mover : ColliderGrid::All()) {
        if (!mover->body || !mover->IsAlive()) continue;
        Vector3 center = mover->Placed().center;
        Vector3 reach = mover->Placed().Reach() + Vector3::One() * Clinging;
        ColliderGrid::ForEachNear(center - reach, center + reach, [&](Collider& other) {
            if (other.body && other.number <= mover->number) return;  // found from its own side
            if (!other.IsAlive() || !CanTouch(*mover, other)) return;
            bool isFirst = mover->number < other.number;
            Collider *a = isFirst ? mover : &other, *b = isFirst ? &other : mover;
            near.push_back({a->number, b->number, a, b, !a->isTrigger && !b->isTrigger, {}});
        });
    }
    std::sort(near.begin(), near.end(), [](const Pair& a, const Pair& b) { return a.IsBefore(b); });
    return near;
}

bool Contacts::HaveTouched(const Pair& pair) {
    auto found = std::lower_bound(touching.begin(), touching.end(), pair,
                                  [](const Pair& a, const Pair& b) { return a.IsBefore(b); });
    return found != touching.end() && found->IsSame(pair);
}

void Contacts::Update() {
    ColliderGrid::Refresh();
    // What was switched off ends without a word, and begins anew when it comes back.
    std::vector<uint32_t> removed = ColliderGrid::TakeRemoved();
    std::sort(removed.begin(), removed.end());
    auto isOff = [&](uint32_t number) {
        return std::binary_search(removed.begin(), removed.end(), number);
    };
    if (!removed.empty())
        std::erase_if(touching,
                      [&](const Pair& pair) { return isOff(pair.first) || isOff(pair.second); });

    std::vector<Pair> now = FindNear();
    std::erase_if(now, [](Pair& pair) {
        pair.gap = GapBetween(pair.a->Placed(), pair.b->Placed());
        return pair.gap.distance > (HaveTouched(pair) ? Clinging : 0);
    });
    for (int pass = 0; pass < 4; ++pass)
        for (const Pair& pair : now)
            if (pair.isSolid && (Motion::CanBePushed(*pair.a) || Motion::CanBePushed(*pair.b)))
                Motion::PushApart(*pair.a, *pair.b);

    // The list is complete before anybody hears of it: who is told may change everything.
    std::vector<Pair> before = std::exchange(touching, now);
    auto old = before.begin();
    for (const Pair& pair : now) {
        for (; old != before.end() && old->IsBefore(pair); ++old) Tell(*old, 2);
        bool isKnown = old != before.end() && old->IsSame(pair);
        if (isKnown) ++old;
        Tell(pair, isKnown ? 1 : 0);
    }
    for (; old != before.end(); ++old) Tell(*old, 2);
}

void Contacts::Tell(const Pair& pair, int moment) {
    auto isThere = [](const Collider* collider, uint32_t number) {
        return collider->IsAlive() && collider->IsActiveAndEnabled() && collider->number == number;
    };
    auto when = static_cast<Steps::ContactMoment>(moment);
    auto tellSide = [&](Collider* own, Collider* other, Vector3 normal) {
        if (!isThere(pair.a, pair.first) || !isThere(pair.b, pair.second)) return;
        auto tell = [&](SceneObject* hearer) {
            if (pair.isSolid)
                Steps::TellContact(hearer, when,
                                   {own, other, pair.gap.point, normal, Motion::ArrivedWith(*own)});
            else
                Steps::TellTrigger(hearer, when, other);
        };
        SceneObject* bodyObject = own->body ? own->body->object : own->object;
        tell(own->object);
        if (bodyObject != own->object && own->IsAlive()) tell(bodyObject);
    };
    tellSide(pair.a, pair.b, pair.gap.normal);
    tellSide(pair.b, pair.a, -pair.gap.normal);
}

static Vector3 gravity = Physics::UsualGravity;

Vector3 Physics::Gravity() {
    return gravity;
}
void Physics::SetGravity(Vector3 newGravity) {
    gravity = newGravity;
}

void Physics::Step() {
    Motion::MoveAll(gravity);
    Contacts::Update();
}

void Physics::Reset() {
    gravity = UsualGravity;
    Contacts::Reset();
}
