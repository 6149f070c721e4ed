#include "engine/physics/Contacts.h"

#include "engine/Layers.h"
#include "engine/physics/ColliderGrid.h"
#include "engine/physics/Motion.h"

// Shapes at rest stay in contact until they are this far apart, or the contacts would flicker.
static constexpr float ContactMargin = 0.01f;

// A collider's data for the pair search, kept together because it is read many times.
struct Contacts::Extent {
    Vector3 low, high;
    uint32_t layer, touches;  // masks, checked first: most pairs are two shots, which never touch
    const Body* body;
    const SceneObject* object;
    Collider* collider;

    bool CanTouch(const Extent& other) const {
        return touches & other.layer && low.x <= other.high.x && other.low.x <= high.x &&
               low.y <= other.high.y && other.low.y <= high.y && body != other.body &&
               object != other.object;
    }
};

// Sorted by where they begin along the arena: each can only touch those that begin before it ends.
std::vector<Contacts::Extent> Contacts::SortedExtents() {
    std::vector<std::pair<float, Collider*>> starts;
    starts.reserve(ColliderGrid::All().size());
    for (Collider* collider : ColliderGrid::All())
        if (collider->IsAlive() && collider->low.z <= collider->high.z)  // false for NaN
            starts.emplace_back(collider->low.z, collider);
    std::sort(starts.begin(), starts.end(), [](auto& a, auto& b) { return a.first < b.first; });

    std::vector<Extent> extents;
    extents.reserve(starts.size());
    Vector3 margin = Vector3::One() * (ContactMargin / 2);
    for (auto& [start, collider] : starts) {
        int layer = collider->object->layer;
        extents.push_back({collider->low - margin, collider->high + margin, LayerMask(layer & 31),
                           LayersTouching(layer), collider->body, collider->object, collider});
    }
    return extents;
}

std::vector<Contacts::NearPair> Contacts::FindNear() {
    std::vector<NearPair> near;
    std::vector<Extent> extents = SortedExtents();
    for (auto own = extents.begin(); own != extents.end(); ++own) {
        for (auto next = own + 1; next != extents.end() && next->low.z <= own->high.z; ++next) {
            if (!own->CanTouch(*next)) continue;
            Collider *a = own->collider, *b = next->collider;
            if (a->number > b->number) std::swap(a, b);
            near.push_back({uint64_t(a->number) << 32 | b->number, a, b});
        }
    }
    std::sort(near.begin(), near.end(),
              [](const NearPair& a, const NearPair& b) { return a.order < b.order; });
    return near;
}

bool Contacts::WereTouching(const Pair& pair) {
    auto found = std::lower_bound(touching.begin(), touching.end(), pair,
                                  [](const Pair& a, const Pair& b) { return a.IsBefore(b); });
    return found != touching.end() && found->IsSame(pair);
}

std::vector<Contacts::Pair> Contacts::FindTouching() {
    std::vector<Pair> pairs;
    for (const auto& [order, a, b] : FindNear()) {
        bool isSolid = !a->isTrigger && !b->isTrigger;
        Pair pair{a->number, b->number, a, b, isSolid, GapBetween(a->shape, b->shape)};
        if (pair.gap.distance <= 0 || (pair.gap.distance <= ContactMargin && WereTouching(pair)))
            pairs.push_back(pair);
    }
    return pairs;
}

// Contacts of disabled colliders end silently, and begin again when they are re-enabled.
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

    // The list is complete before anyone is notified, since receivers may change anything.
    using enum Steps::ContactMoment;
    std::vector<Pair> before = std::exchange(touching, now);
    auto old = before.begin();
    for (const Pair& pair : now) {
        for (; old != before.end() && old->IsBefore(pair); ++old) Notify(*old, End);
        bool isKnown = old != before.end() && old->IsSame(pair);
        // If a collider has become a trigger or solid in the meantime, the contact begins again.
        Notify(pair, isKnown && old->isSolid == pair.isSolid ? Stay : Begin);
        if (isKnown) ++old;
    }
    for (; old != before.end(); ++old) Notify(*old, End);
}

void Contacts::Notify(const Pair& pair, Steps::ContactMoment moment) {
    auto isStillEnabled = [](const Collider* collider, uint32_t number) {
        return collider->IsAlive() && collider->IsActiveAndEnabled() && collider->number == number;
    };
    if (!isStillEnabled(pair.a, pair.first) || !isStillEnabled(pair.b, pair.second)) return;
    // Notifies both sides, whatever the first one does in response.
    NotifySide(pair, moment, false);
    NotifySide(pair, moment, true);
}

void Contacts::NotifySide(const Pair& pair, Steps::ContactMoment moment, bool isSecond) {
    Collider *own = isSecond ? pair.b : pair.a, *other = isSecond ? pair.a : pair.b;
    Contact contact{own, other, pair.gap.point, isSecond ? -pair.gap.normal : pair.gap.normal,
                    Motion::ApproachVelocity(*own)};
    auto notify = [&](SceneObject* receiver) {
        if (pair.isSolid)
            Steps::NotifyContact(receiver, moment, contact);
        else
            Steps::NotifyTrigger(receiver, moment, other);
    };
    SceneObject* bodyObject = own->body ? own->body->object : own->object;
    notify(own->object);
    if (bodyObject != own->object) notify(bodyObject);
}
