#include "game/skills/perks/BlastStepsPerk.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/Player.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/skills/PlayerMine.h"
#include "game/stage/GameControl.h"

DESCRIBE(BlastStepsPerk, Component, Damage, Mine, MineInstantiationTimer, MineRadius, MineLifetime)

void BlastStepsPerk::OnEnable() {
    if (HasStarted()) Start();
}

// The partner's own client lays the partner's mines.
void BlastStepsPerk::Start() {
    bool isPlane = Target && DerivesDirectlyFrom<Player>(*Target);
    if (Target && !isPlane && Target->IsMine()) StartRoutine(LayMines());
}

Routine BlastStepsPerk::LayMines() {
    Ref<Animator> animator = Target->object->Get<Animator>();
    while (Target && animator) {
        co_await Seconds(MineInstantiationTimer);
        while (Target && animator && !IsTimeForMine(*animator)) co_await NextFrame();
        if (Target) LayMine();
    }
}

bool BlastStepsPerk::IsTimeForMine(const Animator& target) const {
    GameControl* stage = GameControl::Instance.Get();
    return stage && !stage->IsPaused() && !stage->EnemyDictionary.IsEmpty() &&
           target.GetBool("Run");
}

void BlastStepsPerk::LayMine() {
    Sound::Play("BlastSteps");
    PlayerMine* mine = Create(Mine, Target->object->Position());
    if (!mine) return;
    mine->Damage = Damage;
    mine->Lifetime = MineLifetime;
    mine->Radius = MineRadius;
    if (!GameSettings::IsSinglePlayer() && GameManagerForMultiplayer::Instance)
        PhotonNetworkExtension::RPC("SyncBlastStepSkill", RpcTarget::Others,
                                    {MineLifetime, Target->photonView->ViewID},
                                    GameManagerForMultiplayer::Instance->photonView);
}
