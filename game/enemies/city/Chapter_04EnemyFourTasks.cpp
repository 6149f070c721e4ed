#include "game/combat/Arena.h"
#include "game/combat/Steering.h"
#include "game/enemies/city/Chapter_04EnemyFour.h"
#include "game/enemies/core/EnemyTask.h"

// Wanders endlessly from place to place.
class Ch_04EnemyFourMoveAction : public EnemyTask<Chapter_04EnemyFour> {
public:
    float Distance = 3;  // minimum distance to the next place

private:
    void OnStart() override { enemy->SetDestination(object->Position()); }
    TaskStatus OnTick() override {
        if (IsAt(*object, enemy->GetDestination(), 1)) ChoosePlace();
        return TaskStatus::Running;
    }
    void ChoosePlace() {
        Spot spot(Arena(1.5f, 1.5f, 2.5f, 3));
        auto place = spot.AwayFrom(object->Position(), Distance).OnFreeGround().Find();
        if (place) enemy->SetDestination(*place);
    }
};

DESCRIBE(Ch_04EnemyFourMoveAction, TreeTask, Distance)
