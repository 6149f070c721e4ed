// Pours coins out where a boss has died. They lie there until the last one has come down, and then
// fly to the players together.
#pragma once

#include "engine/Template.h"
#include "game/economy/pickups/ThrownPiece.h"
#include "game/services/MonoAwakeSingleton.h"

class CoinFountain : public MonoAwakeSingleton<CoinFountain> {
public:
    void ActivateEffect(Vector3 position);  // one that still pours goes on there, from the start

protected:
    void CheckContent(ContentReport& report) const override;

private:
    Routine Coroutine_CoinFountain(Vector3 place);
    void Pour(Vector3 place);
    Vector3 ChooseRest(Vector3 place) const;

    Template<ThrownPiece> _CoinPrefab;
    float _Duration = 2;  // seconds, rounded up
    int _CoinsPerSecond = 20;
    int _CoinCount = 40;  // exist at a time
    float _Speed = 1.8f;  // arcs a second
    float _Heigth = 3.2f;
    float _DistanceMin = 0.9f, _DistanceMax = 3;            // where they come to rest
    float _EmmiterRadiusMin = 0, _EmmiterRadiusMax = 0.3f;  // where they come out
    Bounces _bounces;

    std::vector<Ref<ThrownPiece>> _coins;
    size_t _next = 0;
};
