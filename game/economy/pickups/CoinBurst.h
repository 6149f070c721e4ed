// Throws a handful of coins or gems onto the ground. They are only to be seen: whoever lets them
// burst has paid already.
#pragma once

#include "engine/Template.h"
#include "game/economy/pickups/ThrownPiece.h"

class CoinBurst : public Component {
public:
    void ActivateEffect();  // coins, as many as the picture's quality allows
    void ActivateEffect(int coinAmmount, bool coinSpon);  // coins, or else gems

    void MoveCoins(Vector3 position);  // to lie with others
    void DestroyCoinBurst() { object->Destroy(); }
    bool IsReadyToMerge() const;  // all have landed
    bool IsMerged() const;        // and arrived where they were sent

protected:
    void CheckContent(ContentReport& report) const override;

private:
    void Throw(const Template<ThrownPiece>& piece);
    Routine Coroutine_GaterCoins();

    Template<ThrownPiece> _CoinPrefab, _GemPrefab;
    float _RadiusMin = 0.7f, _RadiusMax = 1.6f;  // around the centre
    float _Speed = 5;                            // units a second
    Ref<SceneObject> _TargetCenter;
    float _HeightFactor = 0.9f;  // of an arc, by its length
    Bounces _bounces;

    std::vector<Ref<ThrownPiece>> _coins;
};
