// Throws a handful of coins or gems onto the ground. Visuals only: the caller has already credited
// them.
#pragma once

#include "engine/SceneObject.h"
#include "engine/Template.h"
#include "game/economy/pickups/ThrownPiece.h"

class CoinBurst : public Component {
public:
    void ActivateEffect();  // coins, as many as the graphics quality allows
    void ActivateEffect(int coinAmmount, bool coinSpon);  // coins if true, else gems

    void MoveCoins(Vector3 position);  // to merge them with others
    void DestroyCoinBurst() { object->Destroy(); }
    bool IsReadyToMerge() const;  // all have landed
    bool IsMerged() const;        // all have arrived where they were sent

protected:
    void CheckContent(ContentReport& report) const override;

private:
    void Throw(const Template<ThrownPiece>& piece);
    Routine Coroutine_GaterCoins();

    Template<ThrownPiece> _CoinPrefab, _GemPrefab;
    float _RadiusMin = 0.7f, _RadiusMax = 1.6f;  // around the centre
    float _Speed = 5;                            // units per second
    Ref<SceneObject> _TargetCenter;
    float _HeightFactor = 0.9f;  // height of an arc, relative to its length
    Bounces _bounces;

    std::vector<Ref<ThrownPiece>> _coins;
};
