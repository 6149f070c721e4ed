#include "game/enemies/desert/StormEnemySc.h"

#include "engine/sound/Sound.h"
#include "game/multiplayer/RemoteCalls.h"

DESCRIBE(StormEnemySc, StrikingEnemy, Chant)
MASTER_CALLS(StormEnemySc, SyncInstantiationOfBombDrops, SyncRotationgBody,
             SyncTerraPriestPedestalIndikatorSound)

void StormEnemySc::StartRotateTowardsTarget() {
    if (!_rotating) Share("SyncRotationgBody", {true});
}

void StormEnemySc::StopRotatingTowardsTarget() {
    if (_rotating) Share("SyncRotationgBody", {false});
}

void StormEnemySc::SyncRotationgBody(bool isRotating) {
    if (!IsOwner()) _target = FindClosestPlayer();
    _rotating = isRotating;
}

void StormEnemySc::Attack() {
    StopAttack();
    BeginStrikes();
}

void StormEnemySc::Chant() {
    Sound::PlayOn("Vuzavuvivi_Attack", object);
}

void StormEnemySc::SyncTerraPriestPedestalIndikatorSound() {
    Sound::Play("Pedestal_Indicator");
}

void StormEnemySc::Strike(Vector3 position) {
    if (CounterOfLightings > 1) Share("SyncTerraPriestPedestalIndikatorSound");
    Share("SyncInstantiationOfBombDrops", {position});
}
