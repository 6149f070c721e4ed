// Mine carts that cross the room in turns: the first and second, then the third and fourth. A clip
// moves them, and they stop once the room is cleared. The damage comes from a Spike on them.
#pragma once

#include <array>

#include "engine/Component.h"
#include "game/services/IPooledObject.h"
#include "game/stage/TileReceiver.h"

class Animator;

class MineCartSC : public Component, public IPooledObject {
public:
    float Timer = 1.5f;                // seconds from the start of its pair's turn until it moves
    int Order = 1;                     // 1 to 4
    float DelayForSecondTrain = 1.2f;  // extra delay of the second and fourth cart

    void Initialize() override;
    void SetArrived();  // called by an animation event at the end of the track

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

// A room's second track gets the second pair, which comes from the other side.
class CartTrack : public Component, public TileReceiver {
public:
    void ReceiveTiles(const std::vector<Vector3>& middles) override;  // from wall to wall

protected:
    void OnFirstFrame() override;

private:
    Ref<SceneObject> way;  // the parent of its carts
};
