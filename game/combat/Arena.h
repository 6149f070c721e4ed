// Places in the arena, and how enemies choose them.
#pragma once

#include <optional>
#include <vector>

#include "engine/Math.h"

class EnemyBehavior;
class SceneObject;

struct Area {
    Vector3 from, to;  // the corner with the lower x and z, and the one opposite
    bool Has(Vector3 place) const;
    Vector3 Clamp(Vector3 place) const;                    // the height stays
    float WayOut(Vector3 place, Vector3 direction) const;  // how far the border is; 0 from outside
};
bool HasArena();               // films have none
Area Arena(float margin = 0);  // a negative one reaches beyond the walls
Area Arena(float left, float right, float near, float far);

// Chooses a place by chance:
//     Spot(Arena(1)).AwayFrom(object->Position(), 3).OnFreeGround().Choose()
// Where no place keeps all rules, it is the one that misses them by least.
class Spot {
public:
    explicit Spot(Area area) : area(area) {}
    Spot& AwayFrom(Vector3 place, float distance);  // farther than that
    Spot& AwayFrom(const std::vector<Vector3>& places, float distance);
    Spot& AtLeast(Vector3 place, float distance);  // that far or farther
    Spot& Within(Vector3 place, float distance);   // nearer than that
    Spot& OnFreeGround();                          // of a tile where nothing stands
    Spot& OnFreeTile();                            // in its middle, and claimed by nobody
    Vector3 Choose() const;
    std::optional<Vector3> Find() const;  // none in place of the nearest miss
    // For what comes down from the sky, so far apart: the first for somebody, who could else wait.
    std::vector<Vector3> ChooseRain(const SceneObject* target, int count, float apart);

private:
    struct Rule {
        Vector3 place;
        float distance;
        enum { Away, AtLeast, Within } kind;
    };
    float Missed(Vector3 place) const;
    std::pair<Vector3, float> Best() const;

    Area area;
    std::vector<Rule> rules;
    bool isOnFreeGround = false, isOnFreeTile = false;
};

// Where somebody stands or is about to land. The last claim counts, until he dies.
void Claim(SceneObject& who, Vector3 place);
bool IsClaimed(Vector3 place);

// Takes health from flyers that have left the arena, so that no fight goes on for ever. True when
// that has killed this one.
bool DrainOutside(EnemyBehavior& flyer);
