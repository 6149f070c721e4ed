// Pours out coins where a boss has died. They stay on the floor until the last one has landed, and
// then all fly to the players.
#pragma once

#include "engine/Template.h"
#include "game/economy/pickups/ThrownPiece.h"
#include "game/services/MonoAwakeSingleton.h"

class CoinFountain : public MonoAwakeSingleton<CoinFountain> {
public:
    void ActivateEffect(Vector3 position);  // if still running, restarts there

protected:
    void CheckContent(ContentReport& report) const override;

private:
    Routine Coroutine_CoinFountain(Vector3 center);
    void Pour(Vector3 center);
    Vector3 ChooseRestingPoint(Vector3 center) const;

    Template<ThrownPiece> _CoinPrefab;
    float _Duration = 2;  // seconds, rounded up
    int _CoinsPerSecond = 20;
    int _CoinCount = 40;  // how many can exist at once
    float _Speed = 1.8f;  // arcs per second
    float _Heigth = 3.2f;
    float _DistanceMin = 0.9f, _DistanceMax = 3;  // from the centre to where they come to rest
    float _EmmiterRadiusMin = 0, _EmmiterRadiusMax = 0.3f;  // from the centre to where they appear
    Bounces _bounces;

    std::vector<Ref<ThrownPiece>> _coins;
    size_t _next = 0;
};
