#include "engine/physics/Contacts.h"

#include "engine/Layers.h"
#include "engine/physics/ColliderGrid.h"
#include "engine/physics/Motion.h"

// Resting shapes touch until there is this much room, or they would flicker.
static constexpr float Clinging = 0.01f;

bool Contacts::CanTouch(const Collider& a, const Collider& b) {
    if (a.object == b.object || (a.body && a.body == b.body)) return false;
    return a.IsAlive() && b.IsAlive() && LayersTouch(a.object->layer, b.object->layer);
}

std::vector<Contacts::Pair> Contacts::FindNear() {
    std::vector<Pair> near;
    Vector3 room = Vector3::One() * Clinging;
    for (Collider* mover : ColliderGrid::All()) {
        if (!mover->body) continue;
        ColliderGrid::ForEachNear(mover->low - room, mover->high + room, [&](Collider& other) {
            if (other.body && other.number <= mover->number) return;  // found from its own side
            if (!CanTouch(*mover, other)) return;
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

std::vector<Contacts::Pair> Contacts::FindTouching() {
    std::vector<Pair> pairs = FindNear();
    std::erase_if(pairs, [](Pair& pair) {
        pair.gap = GapBetween(pair.a->shape, pair.b->shape);
        return !(pair.gap.distance <= 0 || (pair.gap.distance <= Clinging && HaveTouched(pair)));
    });
    return pairs;
}

// What was switched off ends without a word, and begins anew when it comes back.
void Contacts::ForgetRemoved() {
    std::vector<uint32_t> removed = ColliderGrid::TakeRemoved();
    if (removed.empty()) return;
    std::sort(removed.begin(), removed.end());
    auto isOff = [&](uint32_t number) {
        return std::binary_search(removed.begin(), removed.end(), number);
    };
    std::erase_if(touching,
                  [&](const Pair& pair) { return isOff(pair.first) || isOff(pair.second); });
}

void Contacts::Update() {
    ColliderGrid::Refresh();
    ForgetRemoved();
    std::vector<Pair> now = FindTouching();
    for (int pass = 0; pass < 4; ++pass)
        for (const Pair& pair : now)
            if (pair.isSolid) Motion::PushApart(*pair.a, *pair.b);

    // The list is complete before anybody hears of it: who is told may change everything.
    using enum Steps::ContactMoment;
    std::vector<Pair> before = std::exchange(touching, now);
    auto old = before.begin();
    for (const Pair& pair : now) {
        for (; old != before.end() && old->IsBefore(pair); ++old) Tell(*old, End);
        bool isKnown = old != before.end() && old->IsSame(pair);
        // Whoever has become a trigger meanwhile, or solid, is met anew.
        Tell(pair, isKnown && old->isSolid == pair.isSolid ? Stay : Begin);
        if (isKnown) ++old;
    }
    for (; old != before.end(); ++old) Tell(*old, End);
}

void Contacts::Tell(const Pair& pair, Steps::ContactMoment moment) {
    auto isThere = [](const Collider* collider, uint32_t number) {
        return collider->IsAlive() && collider->IsActiveAndEnabled() && collider->number == number;
    };
    if (!isThere(pair.a, pair.first) || !isThere(pair.b, pair.second)) return;
    // A touch has two sides: the second one hears of it whatever the first one does about it.
    TellSide(pair, moment, false);
    TellSide(pair, moment, true);
}

void Contacts::TellSide(const Pair& pair, Steps::ContactMoment moment, bool isSecond) {
    Collider *own = isSecond ? pair.b : pair.a, *other = isSecond ? pair.a : pair.b;
    Contact contact{own, other, pair.gap.point, isSecond ? -pair.gap.normal : pair.gap.normal,
                    Motion::ArrivedWith(*own)};
    auto tell = [&](SceneObject* hearer) {
        if (pair.isSolid)
            Steps::TellContact(hearer, moment, contact);
        else
            Steps::TellTrigger(hearer, moment, other);
    };
    SceneObject* bodyObject = own->body ? own->body->object : own->object;
    tell(own->object);
    if (bodyObject != own->object) tell(bodyObject);
}
