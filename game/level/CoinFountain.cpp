#include "game/level/CoinFountain.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "game/combat/Arena.h"
#include "game/economy/pickups/XP.h"
#include "game/level/traps/Spikes.h"
#include "game/services/ParticleManager.h"
#include "game/stage/sound/OneTimeSound.h"

DESCRIBE(CoinFountain, Component, _CoinPrefab, _Duration, _CoinsPerSecond, _CoinCount, _Speed,
         _Heigth, _DistanceMin, _DistanceMax, _EmmiterRadiusMin, _EmmiterRadiusMax, _bounces)

void CoinFountain::CheckContent(ContentReport& report) const {
    report.Check(_CoinsPerSecond > 0 && _CoinCount > 0 && _Speed > 0,
                 "_CoinsPerSecond, _CoinCount and _Speed must be above 0");
    report.Check(bool(_CoinPrefab), "_CoinPrefab is missing");
}

void CoinFountain::ActivateEffect(Vector3 position) {
    StopAllRoutines();
    StartRoutine(Coroutine_CoinFountain(position.Flat()));
}

Routine CoinFountain::Coroutine_CoinFountain(Vector3 center) {
    SoundLoop sound = OneTimeSound::PlaySingleSound_Looped("CoinFountainSound");
    ParticleManager::ShowAt("CoinFountain", center);
    int count = _CoinsPerSecond * int(std::ceil(_Duration));
    for (int i = 0; i < count; ++i) {
        Pour(center);
        co_await Seconds(1 / float(_CoinsPerSecond));
    }
    co_await Seconds(1);
    // Doesn't wait for the end of the fight: this many coins would hide what attacks the hero.
    for (auto& coin : _coins) {
        if (!coin) continue;
        coin->LetGo();
        coin->piece->ManualCoinGather();
    }
}

// Picks where a coin comes to rest: away from spikes, which stay dangerous.
Vector3 CoinFountain::ChooseRestingPoint(Vector3 center) const {
    std::vector<Vector3> spikes;
    for (Spike* spike : Scenes::FindAll<Spike>()) spikes.push_back(spike->object->Position());
    return Spot(Arena(0.4f))
        .AtLeast(center, _DistanceMin)
        .Within(center, _DistanceMax)
        .AwayFrom(spikes, 0.8f)
        .OnFreeGround()
        .Choose();
}

// Reuses the oldest coin once there are enough, unless it is already flying to a player.
void CoinFountain::Pour(Vector3 center) {
    _coins.resize(size_t(_CoinCount));
    Ref<ThrownPiece>& coin = _coins[_next++ % _coins.size()];
    if (!coin || coin->piece->IsGathering()) coin = Create(_CoinPrefab, object);
    Quaternion rotation = Quaternion::Euler(0, Chance().Range(0.0f, 360.0f), 0);
    float radius = Chance().Range(_EmmiterRadiusMin, _EmmiterRadiusMax);
    Vector3 from = center + rotation * Vector3::Forward() * radius;
    Vector3 to = from + (ChooseRestingPoint(center) - from) / _bounces.Reach();
    from.y = to.y = ThrownPiece::RestingHeight;
    coin->object->SetRotation(rotation);
    coin->Throw({from, to, _Heigth, _Speed}, _bounces);
}
