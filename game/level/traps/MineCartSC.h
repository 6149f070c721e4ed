// Mine carts that cross the room in turns: the first and the second, then the third and the fourth.
// They run by a clip and stand still once the room is cleared. What hurts on them is a Spike.
#pragma once

#include <array>

#include "engine/Component.h"
#include "game/services/IPooledObject.h"
#include "game/stage/TakesTiles.h"

class Animator;

class MineCartSC : public Component, public IPooledObject {
public:
    float Timer = 1.5f;                // seconds until it starts, from its pair's turn on
    int Order = 1;                     // 1 to 4
    float DelayForSecondTrain = 1.2f;  // how much later the second and the fourth one start

    void Initialize() override;
    void SetArrived();  // told by the clip at the end of the run

protected:
    void OnFirstFrame() override { Initialize(); }
    void OnFrame() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;

private:
    bool IsSecond() const { return Order % 2 == 0; }
    bool& HasStarted() const { return hasStarted[size_t(Order - 1)]; }

    static inline bool Up = true;  // it is the first pair's turn
    static inline std::array<bool, 4> hasStarted{};
    Ref<Animator> _anim;
    float _timer = 0;
};

// A room's second track takes the second pair, which comes from the other side.
class CartTrack : public Component, public TakesTiles {
public:
    void TakeTiles(const std::vector<Vector3>& middles) override;  // from wall to wall

protected:
    void OnFirstFrame() override;

private:
    Ref<SceneObject> way;  // of its carts
};
