#include "game/economy/pickups/CoinBurst.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/economy/pickups/XP.h"

DESCRIBE(CoinBurst, Component, _CoinPrefab, _GemPrefab, _RadiusMin, _RadiusMax, _Speed,
         _TargetCenter, _HeightFactor, _bounces)

void CoinBurst::CheckContent(ContentReport& report) const {
    report.Check(_Speed > 0, "_Speed must be above 0");
    report.Check(_CoinPrefab && _GemPrefab && _TargetCenter,
                 "needs a _CoinPrefab, a _GemPrefab and a _TargetCenter");
}

static int CoinCount() {
    switch (GameSettings::SelectedGraphicsQuality) {
        case GraphicsQuality::Ultra:
        case GraphicsQuality::High:
            return 4;
        case GraphicsQuality::Medium:
        case GraphicsQuality::Custom:
            return 3;
        case GraphicsQuality::Low:
            return 2;
        case GraphicsQuality::VeryLow:
            return 1;
    }
    return 1;
}

void CoinBurst::ActivateEffect() {
    ActivateEffect(CoinCount(), true);
}

void CoinBurst::ActivateEffect(int coinAmmount, bool coinSpon) {
    StopAllRoutines();
    for (int i = 0; i < coinAmmount; ++i) Throw(coinSpon ? _CoinPrefab : _GemPrefab);
    StartRoutine(Coroutine_GaterCoins());
}

static Vector3 RandomDirection() {
    return Quaternion::Euler(0, Chance().Range(0.0f, 360.0f), 0) * Vector3::Forward();
}

void CoinBurst::Throw(const Template<ThrownPiece>& piece) {
    Vector3 from = object->Position();
    Vector3 to =
        _TargetCenter->Position() + RandomDirection() * Chance().Range(_RadiusMin, _RadiusMax);
    to.y = ThrownPiece::RestingHeight;
    float length = Distance(from, to);
    ThrownPiece* coin = Create(piece, from, Quaternion::Look(RandomDirection()), object);
    coin->Throw({from, to, length * _HeightFactor, _Speed * Chance().Range(1.0f, 1.3f) / length},
                _bounces);
    _coins.push_back(coin);
}

// Waits until all have landed before any of them flies on.
Routine CoinBurst::Coroutine_GaterCoins() {
    do co_await Seconds(0.1f);
    while (!IsReadyToMerge());
    for (auto& coin : _coins)
        if (coin) coin->LetGo();
}

void CoinBurst::MoveCoins(Vector3 position) {
    for (auto& coin : _coins) {
        if (!coin) continue;
        coin->LetGo();
        coin->piece->StartCoinMove(position);
    }
}

bool CoinBurst::IsReadyToMerge() const {
    return std::ranges::all_of(_coins, [](auto& coin) { return !coin || coin->HasLanded(); });
}

bool CoinBurst::IsMerged() const {
    return std::ranges::all_of(_coins,
                               [](auto& coin) { return !coin || coin->piece->IsAtPosition; });
}
