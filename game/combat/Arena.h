// Places in the arena, and how enemies choose them.
#pragma once

#include <optional>
#include <vector>

#include "engine/Math.h"

class EnemyBehavior;
class SceneObject;

struct Area {
    Vector3 from, to;  // the corner with the lower x and z, and the opposite one
    bool Has(Vector3 place) const;
    Vector3 Clamp(Vector3 place) const;                              // keeps the height
    float DistanceToBorder(Vector3 place, Vector3 direction) const;  // 0 from outside
};
bool HasArena();               // cutscenes have none
Area Arena(float margin = 0);  // a negative margin reaches beyond the walls
Area Arena(float left, float right, float near, float far);

// Picks a random place:
//     Spot(Arena(1)).AwayFrom(object->Position(), 3).OnFreeGround().Choose()
// If no place meets all rules, it picks the one that misses them by the least.
class Spot {
public:
    explicit Spot(Area area) : area(area) {}
    Spot& AwayFrom(Vector3 place, float distance);  // farther than that
    Spot& AwayFrom(const std::vector<Vector3>& places, float distance);
    Spot& AtLeast(Vector3 place, float distance);  // that far or farther
    Spot& Within(Vector3 place, float distance);   // nearer than that
    Spot& OnFreeGround();                          // on a tile with nothing on it
    Spot& OnFreeTile();                            // at the centre of such a tile, if unclaimed
    Vector3 Choose() const;
    std::optional<Vector3> Find() const;  // none if no place meets all rules
    // For things that fall from the sky, this far apart. The first is aimed at the target, so that
    // standing still is never safe.
    std::vector<Vector3> ChooseBarrage(const SceneObject* target, int count, float apart);

private:
    struct Rule {
        Vector3 place;
        float distance;
        enum { Away, AtLeast, Within } kind;
    };
    float Penalty(Vector3 place) const;
    std::pair<Vector3, float> Best() const;

    Area area;
    std::vector<Rule> rules;
    bool isOnFreeGround = false, isOnFreeTile = false;
};

// Claims the place where a character stands or will land. Its latest claim counts until it dies.
void Claim(SceneObject& who, Vector3 place);
bool IsClaimed(Vector3 place);

// Drains the health of a flyer that has left the arena, so that no fight goes on forever. Returns
// true if this has killed it.
bool DrainIfOutside(EnemyBehavior& flyer);
