// Nothing does damage without a warning. Every kind of enemy, boss and trap attacks a hero, and
// each hit is checked against the past: a marker on the ground or the thing itself must have been
// visible for long enough. Only an enemy that the hero touches needs no warning.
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

class WarningChecker {
public:
    explicit WarningChecker(const Room& room)
        : hero(room.Hero()), log(*hero.object->Add<HitLog>()) {
        hero.Stats()->DamageControl = &log;
        hero.ResistanceTime = 0;
    }

    // Advances one frame. Returns false if the hero was hurt by something that had been visible for
    // less than `seconds`. For a boss's minions, minWarningTime is enough.
    bool AdvanceAndCheckWarnings(float seconds = minWarningTime) {
        RecordFrame();
        hero.CollisionResistance = false;
        log.hits.clear();
        AdvanceFrame();
        return std::ranges::all_of(log.hits, [&](auto& hit) {
            return WasAnnounced(hit,
                                frame + 1 - int((hit.isByBoss ? seconds : minWarningTime) * 60));
        });
    }

private:
    static constexpr float minWarningTime = 0.4f;

    struct Thing {  // something that hurts on contact
        const SceneObject* object;
        Vector3 position;
        int firstFrame;  // the first frame in which it was visible
        bool isEnemy, isShot;
        float distance;  // from the hero
    };
    struct Sign {
        Threat threat;
        int firstFrame;
    };

    void RecordFrame() {
        ++frame;
        RecordGestures();
        std::map<const SceneObject*, int> before = std::exchange(firstFrames, {});
        auto firstFrame = [&](const SceneObject& object, auto firstSeen) {
            auto old = before.find(&object);
            return firstFrames[&object] = old != before.end() ? old->second : firstSeen();
        };
        std::vector<Sign> visibleSigns;
        for (DangerSign* sign : Scenes::FindAll<DangerSign>())
            visibleSigns.push_back({ThreatOf(*sign), firstFrame(*sign->object, [&] {
                                        return FirstWarningFrame(*sign);
                                    })});
        signs.push_front(std::move(visibleSigns));
        if (signs.size() > 120) signs.pop_back();
        std::vector<Thing> last = std::exchange(things, {});
        Vector3 chest = hero.object->Position() + Vector3{0, 0.7f, 0};
        for (Collider* collider : Scenes::FindAll<Collider>()) {
            const SceneObject& object = *collider->object;
            if (!collider->isTrigger || &object == hero.object || !IsSeen(object)) continue;
            auto* shot = object.GetInParents<Projectile>();
            auto begin = [&] { return shot ? FirstWarningFrame(*shot, last) : frame; };
            things.push_back({&object, object.Position(), firstFrame(object, begin),
                              object.Get<EnemyBehavior>() != nullptr, shot != nullptr,
                              Distance(collider->ClosestPoint(chest), chest)});
        }
    }

    static bool IsSeen(const SceneObject& object) {
        constexpr float underGround = -0.6f;
        return std::ranges::any_of(object.GetAllInChildren<Drawable>(), [](Drawable* drawn) {
            auto* effect = drawn->As<ParticleEffect>();
            return drawn->object->Position().y > underGround && (!effect || effect->IsPlaying()) &&
                   !drawn->object->GetInParents<DangerSign>();
        });
    }

    // A beam's marker is timed from the line that announced it.
    int FirstWarningFrame(const DangerSign& sign) const {
        constexpr size_t maxFramesAgo = 10;
        int first = frame;
        for (size_t framesAgo = 0; framesAgo < std::min(signs.size(), maxFramesAgo); ++framesAgo)
            for (const Sign& old : signs[framesAgo])
                if (Distance(old.threat.position.Flat(), sign.object->Position().Flat()) < 0.1f)
                    first = std::min(first, old.firstFrame);
        return first;
    }
    // A shot is timed from its owner's wind-up, and pieces from the shot that burst.
    int FirstWarningFrame(const Projectile& shot, const std::vector<Thing>& last) const {
        int first = shot.GetOwner() ? GestureStart(*shot.GetOwner()->object) : frame;
        for (const Thing& thing : last)
            if (!thing.isEnemy && Distance(thing.position, shot.object->Position()) < 0.7f)
                first = std::min(first, thing.firstFrame);
        return first;
    }

    // Wind-ups, strikes and leaps. Clips that loop and have no events are for walking or resting.
    static bool IsGesture(const AnimatorState& state) {
        return state.clip && (!state.loops || !state.clip->events.empty());
    }
    void RecordGestures() {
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
    int GestureStart(const SceneObject& enemy) const {  // the latest one, if there are several
        int latest = 0;
        for (auto& [who, firstFrame] : gestures)
            if (who.first == &enemy) latest = std::max(latest, firstFrame);
        return latest > 0 ? latest : frame;
    }

    bool WasAnnounced(const HitLog::Hit& hit, int latest) const {
        constexpr float near = 1.2f, touch = 1;  // distances before the frame
        bool isTouched = false, isShot = false;
        for (const Thing& thing : things) {
            if (thing.distance > near) continue;
            if (!thing.isEnemy && thing.firstFrame <= latest) return true;
            isShot |= thing.isShot;
            isTouched |= thing.object == hit.dealer && thing.distance < touch;
        }
        if (isTouched && !(hit.isRanged && isShot)) return true;
        Vector3 position = hero.object->Position();
        for (const std::vector<Sign>& visibleSigns : signs)
            for (const Sign& sign : visibleSigns)
                if (sign.firstFrame <= latest && sign.threat.Hits(position, sign.threat.begins))
                    return true;
        return false;
    }

    Player& hero;
    HitLog& log;
    int frame = 0;
    std::map<const SceneObject*, int> firstFrames;  // the first frame in which each was visible
    std::vector<Thing> things;
    std::deque<std::vector<Sign>> signs;  // of the last two seconds, the newest first
    std::map<std::pair<const SceneObject*, size_t>, int> gestures;  // start, by enemy and layer
};

// Walks about at random, and often towards the given place.
class Stroll {
public:
    void Walk(SceneObject& hero, Vector3 goal) {
        Vector3 position = hero.Position();
        if (++frame % 40 == 0) {
            way = Quaternion::Euler(0, float(Chance().Range(0, 360)), 0) * Vector3::Forward();
            if (Chance().Range(0, 2) == 0) way = (goal - position).Flat().Normalized();
        }
        Vector3 next = Arena(1).Clamp(position + way * (4.5f / 60));
        if (!Physics::CheckSphere(next + Vector3{0, 0.5f, 0}, 0.3f, Obstacles))
            hero.SetPosition(next);
    }

private:
    int frame = 0;
    Vector3 way;
};
}  // namespace

static constexpr int MaxFrames = 60 * 60;  // one minute

static std::string CheckEnemy(const std::string& kind, int stroll) {
    Room room({TemplateNamed(kind)}, "Arena_Party");
    Chance().Seed(uint64_t(stroll));
    WarningChecker checker(room);
    Stroll walker;
    bool isBoss = Original(TemplateNamed(kind))->layer == Parameters::BossLayer;
    for (int frame = 0; frame < MaxFrames; ++frame) {
        Vector3 position;
        for (auto& [object, enemy] : room.Stage().EnemyDictionary) {
            if (!object) continue;
            bool mayDie = frame > MaxFrames * 0.8f;
            if (!mayDie) enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth;
            position = object->Position();
        }
        if (stroll > 0) walker.Walk(*room.Hero().object, position);
        if (!checker.AdvanceAndCheckWarnings(isBoss ? 0.6f : 0.4f))
            return Text(kind, " hurts without a sign, after ", frame / 60, " s of stroll ", stroll,
                        "\n");
    }
    return "";
}

static std::string CheckTrap(const std::string& kind) {
    Room room;
    Chance().Seed(1);
    EnemyBehavior* bystander = room.Put("Slime", {9.5f, 0, 8.5f}, false);  // carts need an enemy
    room.Stage().InitializeLevelParameters();
    Vector3 position{5.5f, 0, 1.5f};
    SceneObject* trap = Create(TemplateNamed(kind), position);
    if (auto* way = trap->Get<TileReceiver>())
        way->ReceiveTiles({position, position + Vector3{2, 0, 0}});
    WarningChecker checker(room);
    Stroll walker;
    for (int frame = 0; frame < MaxFrames; ++frame) {
        bystander->Stats()->CurrentHP = bystander->Stats()->MaxHealth;
        walker.Walk(*room.Hero().object, position);
        if (!checker.AdvanceAndCheckWarnings())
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
            all.Add([=] { return CheckEnemy(kind, stroll); });
    CHECK(all.Run() == "");
}

TEST_CASE("No kind of trap does damage without a warning") {
    ParallelRunner all;
    for (const std::string& kind : Traps()) all.Add([=] { return CheckTrap(kind); });
    CHECK(all.Run() == "");
}
