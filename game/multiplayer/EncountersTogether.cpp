// The choice of boss, and mines laid by one player: both players must see the same.
#include "engine/Scenes.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/skills/PlayerMine.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/waves/BossSelector.h"

void GameManagerForMultiplayer::SyncBossRandomIndex(int index) {
    StartRoutine(FindBossSelector(index));
}

Routine GameManagerForMultiplayer::FindBossSelector(int index) {
    BossSelector* selector = nullptr;
    while (!(selector = Scenes::FindFirst<BossSelector>())) co_await NextFrame();
    selector->SetPrevIndex(index);
}

void GameManagerForMultiplayer::SyncBlastStepSkill(float lifetime, int viewId) {
    constexpr float maxLifetime = 60;  // far more than any equipment gives
    FakePlayer* puppet = FindPuppetByViewId(viewId);
    if (!puppet || puppet->photonView->Owner() != RemoteCalls::Sender()) return;
    if (lifetime < 0 || lifetime > maxLifetime) return;
    SceneObject* laid = Create(ResourcesManager::Instance->PlayerMine, puppet->object->Position());
    PlayerMine* mine = laid ? laid->Get<PlayerMine>() : nullptr;
    if (!mine) return;
    mine->Lifetime = lifetime;
    mine->IsFakePlayer = true;
}
