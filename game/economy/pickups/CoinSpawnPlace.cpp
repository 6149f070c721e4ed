#include "game/economy/pickups/CoinSpawnPlace.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "game/combat/Parameters.h"
#include "game/economy/pickups/CoinToCollect.h"
#include "game/stage/GameControl.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(CoinSpawnPlace::Throw, void, radius, secondJumpMin, secondJumpMax, heightMin, heightMax)
DESCRIBE(CoinSpawnPlace, Component, _coinCount, _coinCountForFountain, _throw, _fountainThrow,
         _randomRadiusForSpawnPosFount, _timeToSpawnCoinsForFountain, _delayForCoinsForFountain,
         _spawnHeight, _coinPrefab, _mergedCoin)

void CoinSpawnPlace::CheckContent(ContentReport& report) const {
    report.Check(_throw.heightMin > 0 && _fountainThrow.heightMin > 0,
                 "heightMin of _throw and _fountainThrow must be above 0");
}

void CoinSpawnPlace::OnFirstFrame() {
    if (_layer == Parameters::BossLayer) {
        StartRoutine(Fountain());
        return;
    }
    for (int i = 0; i < _coinCount; ++i)
        if (SceneObject* coin = SpawnCoin(_throw, object->Position()))
            CoinsInCluster.push_back(coin);
}

SceneObject* CoinSpawnPlace::SpawnCoin(const Throw& settings, Vector3 from) {
    Vector3 position = object->Position();
    Vector3 landing = (position + Chance().OnUnitSphere() * settings.radius).Flat();
    Vector3 direction = (landing - position).Normalized().Flat();
    float secondJump = Chance().Range(settings.secondJumpMin, settings.secondJumpMax);
    CoinToCollect* coin = Create(_coinPrefab, from + Vector3{0, _spawnHeight, 0});
    if (!coin) return nullptr;
    coin->_layer = _layer;
    coin->_coinSpawnPlace = this;
    coin->_destination = landing;
    coin->_destinationForSecondJump = landing + direction * secondJump;
    coin->_height = Chance().Range(settings.heightMin, settings.heightMax);
    return coin->object;
}

Routine CoinSpawnPlace::Fountain() {
    co_await Seconds(_delayForCoinsForFountain);
    SoundLoop sound = OneTimeSound::PlaySingleSound_Looped("CoinFountainSound");
    for (int i = 0; i < _coinCountForFountain; ++i) {
        Vector3 offset = Chance().OnUnitSphere() * _randomRadiusForSpawnPosFount;
        SpawnCoin(_fountainThrow, object->Position() + offset.Flat());
        co_await Seconds(_timeToSpawnCoinsForFountain);
    }
    FountainFinished = true;
}

void CoinSpawnPlace::MoveCoins(Vector3 pos, bool merged) {
    _spawnMergedCoin = merged;
    _posForCoinToMove = pos;
    StartRoutine(DelayForMovingCoins());
}

Routine CoinSpawnPlace::DelayForMovingCoins() {
    co_await Seconds(1.5f);
    for (auto& coin : CoinsInCluster)
        if (coin) coin->Get<CoinToCollect>()->SetMovingPos(_posForCoinToMove);
}

void CoinSpawnPlace::OnFrame() {
    if (!_spawnMergedCoin || !CoinsInCluster.empty()) return;
    _spawnMergedCoin = false;
    GameControl* stage = GameControl::Instance.Get();
    if (!stage || stage->IsStageFinished() || stage->EnemyDictionary.IsEmpty()) return;
    if (CoinToCollect* coin =
            Create(_mergedCoin, _posForCoinToMove.Flat() + Vector3{0, _spawnHeight, 0}))
        coin->_mergedCoin = true;
}
