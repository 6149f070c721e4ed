// Nothing does damage without a warning. Every kind of enemy, boss and trap attacks a hero, and
// each hit is checked against the past: a marker on the ground or the thing itself must have been
// visible for long enough. Only enemies that he touches need none.
#include <doctest/doctest.h>

#include <deque>

#include "engine/Random.h"
#include "engine/Text.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/rendering/ParticleEffect.h"
#include "game/combat/Arena.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Walls.h"
#include "game/stage/TileReceiver.h"
#include "tests/ParallelRunner.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/Room.h"
#include "tests/game/Threats.h"

namespace {
// Records the hits on the hero instead of applying them.
class HitLog : public DamageControl {
public:
    struct Hit {
        bool isRanged;
        const SceneObject* dealer;  // may already be destroyed
        bool isByBoss;              // or the dealer is unknown
    };
    std::vector<Hit> hits;

    bool AddDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> dealer) override {
        bool isRanged = dynamic_cast<RangedDamage*>(damage.get());
        const SceneObject* who = dealer ? dealer->object : nullptr;
        hits.push_back({isRanged, who, !who || who->layer == Parameters::BossLayer});
        return false;
    }
};

class Witness {
public:
    explicit Witness(const Room& room) : hero(room.Hero()), log(*hero.object->Add<HitLog>()) {
        hero.Stats()->DamageControl = &log;
        hero.ResistanceTime = 0;
    }

    // Advances one frame. Returns false if the hero was hurt by something visible for less than
    // `seconds`, or less than usual if a boss's minion did it.
    bool AdvanceAndCheckWarnings(float seconds = usual) {
        Look();
        hero.CollisionResistance = false;
        log.hits.clear();
        AdvanceFrame();
        return std::ranges::all_of(log.hits, [&](auto& hit) {
            return Knows(hit, frame + 1 - int((hit.isByBoss ? seconds : usual) * 60));
        });
    }

private:
    static constexpr float usual = 0.4f;

    struct Thing {  // something that hurts on contact
        const SceneObject* object;
        Vector3 place;
        int since;  // the first frame in which it was visible
        bool isEnemy, isShot;
        float distance;  // from the hero
    };
    struct Sign {
        Threat threat;
        int since;
    };

    void Look() {
        ++frame;
        WatchGestures();
        std::map<const SceneObject*, int> before = std::exchange(known, {});
        auto since = [&](const SceneObject& object, auto firstSeen) {
            auto old = before.find(&object);
            return known[&object] = old != before.end() ? old->second : firstSeen();
        };
        std::vector<Sign> lying;
        for (DangerSign* sign : Scenes::FindAll<DangerSign>())
            lying.push_back(
                {ThreatOf(*sign), since(*sign->object, [&] { return Beginning(*sign); })});
        signs.push_front(std::move(lying));
        if (signs.size() > 120) signs.pop_back();
        std::vector<Thing> last = std::exchange(things, {});
        Vector3 chest = hero.object->Position() + Vector3{0, 0.7f, 0};
        for (Collider* collider : Scenes::FindAll<Collider>()) {
            const SceneObject& object = *collider->object;
            if (!collider->isTrigger || &object == hero.object || !IsSeen(object)) continue;
            auto* shot = object.GetInParents<Projectile>();
            auto begin = [&] { return shot ? Beginning(*shot, last) : frame; };
            things.push_back({&object, object.Position(), since(object, begin),
                              object.Get<EnemyBehavior>() != nullptr, shot != nullptr,
                              Distance(collider->ClosestPoint(chest), chest)});
        }
    }

    static bool IsSeen(const SceneObject& object) {
        constexpr float underGround = -0.6f;
        return std::ranges::any_of(object.GetAllInChildren<Drawn>(), [](Drawn* drawn) {
            auto* effect = drawn->As<ParticleEffect>();
            return drawn->object->Position().y > underGround && (!effect || effect->IsPlaying()) &&
                   !drawn->object->GetInParents<DangerSign>();
        });
    }

    // A beam's marker is timed from the line that announced it.
    int Beginning(const DangerSign& sign) const {
        constexpr size_t moment = 10;
        int first = frame;
        for (size_t ago = 0; ago < std::min(signs.size(), moment); ++ago)
            for (const Sign& old : signs[ago])
                if (Distance(old.threat.place.Flat(), sign.object->Position().Flat()) < 0.1f)
                    first = std::min(first, old.since);
        return first;
    }
    // A shot is timed from its owner's wind-up, and pieces from the shot that burst.
    int Beginning(const Projectile& shot, const std::vector<Thing>& last) const {
        int first = shot.GetOwner() ? GestureOf(*shot.GetOwner()->object) : frame;
        for (const Thing& thing : last)
            if (!thing.isEnemy && Distance(thing.place, shot.object->Position()) < 0.7f)
                first = std::min(first, thing.since);
        return first;
    }

    // Wind-ups, strikes and leaps. Clips that loop and have no events are for walking or resting.
    static bool IsGesture(const AnimatorState& state) {
        return state.clip && (!state.loops || !state.clip->events.empty());
    }
    void WatchGestures() {
        auto before = std::exchange(gestures, {});
        for (EnemyBehavior* enemy : Scenes::FindAll<EnemyBehavior>()) {
            auto* animator = enemy->object->Get<Animator>();
            auto file = animator ? AnimatorFile::Get(animator->file) : nullptr;
            for (size_t layer = 0; file && layer < file->layers.size(); ++layer)
                for (const AnimatorState& state : file->layers[layer].states) {
                    if (state.name != animator->State(int(layer)) || !IsGesture(state)) continue;
                    std::pair who{static_cast<const SceneObject*>(enemy->object), layer};
                    gestures[who] = before.contains(who) ? before[who] : frame;
                }
        }
    }
    int GestureOf(const SceneObject& enemy) const {  // the latest one, if there are several
        int latest = 0;
        for (auto& [who, since] : gestures)
            if (who.first == &enemy) latest = std::max(latest, since);
        return latest > 0 ? latest : frame;
    }

    bool Knows(const HitLog::Hit& hit, int latest) const {
        constexpr float near = 1.2f, touch = 1;  // distances before the frame
        bool isTouched = false, isShot = false;
        for (const Thing& thing : things) {
            if (thing.distance > near) continue;
            if (!thing.isEnemy && thing.since <= latest) return true;
            isShot |= thing.isShot;
            isTouched |= thing.object == hit.dealer && thing.distance < touch;
        }
        if (isTouched && !(hit.isRanged && isShot)) return true;
        Vector3 place = hero.object->Position();
        for (const std::vector<Sign>& lying : signs)
            for (const Sign& sign : lying)
                if (sign.since <= latest && sign.threat.Hits(place, sign.threat.begins))
                    return true;
        return false;
    }

    Player& hero;
    HitLog& log;
    int frame = 0;
    std::map<const SceneObject*, int> known;  // the first frame in which each was visible
    std::vector<Thing> things;
    std::deque<std::vector<Sign>> signs;  // of the last two seconds, the newest first
    std::map<std::pair<const SceneObject*, size_t>, int> gestures;  // start, by enemy and layer
};

// Walks back and forth, and often towards the given place.
class Stroll {
public:
    void Walk(SceneObject& hero, Vector3 goal) {
        Vector3 place = hero.Position();
        if (++frame % 40 == 0) {
            way = Quaternion::Euler(0, float(Chance().Range(0, 360)), 0) * Vector3::Forward();
            if (Chance().Range(0, 2) == 0) way = (goal - place).Flat().Normalized();
        }
        Vector3 next = Arena(1).Clamp(place + way * (4.5f / 60));
        if (!Physics::CheckSphere(next + Vector3{0, 0.5f, 0}, 0.3f, Obstacles))
            hero.SetPosition(next);
    }

private:
    int frame = 0;
    Vector3 way;
};
}  // namespace

static constexpr int LongEnough = 60 * 60;  // frames

static std::string MeetEnemy(const std::string& kind, int stroll) {
    Room room({TemplateNamed(kind)}, "Arena_Party");
    Chance().Seed(uint64_t(stroll));
    Witness witness(room);
    Stroll feet;
    bool isBoss = Original(TemplateNamed(kind))->layer == Parameters::BossLayer;
    for (int frame = 0; frame < LongEnough; ++frame) {
        Vector3 place;
        for (auto& [object, enemy] : room.Stage().EnemyDictionary) {
            if (!object) continue;
            bool mayDie = frame > LongEnough * 0.8f;
            if (!mayDie) enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth;
            place = object->Position();
        }
        if (stroll > 0) feet.Walk(*room.Hero().object, place);
        if (!witness.AdvanceAndCheckWarnings(isBoss ? 0.6f : 0.4f))
            return Text(kind, " hurts without a sign, after ", frame / 60, " s of stroll ", stroll,
                        "\n");
    }
    return "";
}

static std::string MeetTrap(const std::string& kind) {
    Room room;
    Chance().Seed(1);
    EnemyBehavior* bystander = room.Put("Slime", {9.5f, 0, 8.5f}, false);  // or carts would wait
    room.Stage().InitializeLevelParameters();
    Vector3 place{5.5f, 0, 1.5f};
    SceneObject* trap = Create(TemplateNamed(kind), place);
    if (auto* way = trap->Get<TileReceiver>()) way->ReceiveTiles({place, place + Vector3{2, 0, 0}});
    Witness witness(room);
    Stroll feet;
    for (int frame = 0; frame < LongEnough; ++frame) {
        bystander->Stats()->CurrentHP = bystander->Stats()->MaxHealth;
        feet.Walk(*room.Hero().object, place);
        if (!witness.AdvanceAndCheckWarnings())
            return Text(kind, " hurts without a sign, after ", frame / 60, " s\n");
    }
    return "";
}

static std::vector<std::string> Traps() {
    std::vector<std::string> traps = Content::Names("templates");
    std::erase_if(traps, [](const std::string& name) {
        const std::string* file = Content::FindFile("templates", name);
        return !(file->find("/traps/") != std::string::npos) ||
               file->find("/parts/") != std::string::npos;
    });
    return traps;
}

TEST_CASE("No kind of enemy does damage without a warning") {
    ParallelRunner all;
    for (const std::string& kind : FilterEnemyKinds([](auto&) { return true; }))
        for (int stroll : {0, 1, 2, 3})  // 0: he stands still
            all.Add([=] { return MeetEnemy(kind, stroll); });
    CHECK(all.Run() == "");
}

TEST_CASE("No kind of trap does damage without a warning") {
    ParallelRunner all;
    for (const std::string& kind : Traps()) all.Add([=] { return MeetTrap(kind); });
    CHECK(all.Run() == "");
}
