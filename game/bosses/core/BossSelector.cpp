#include "game/bosses/core/BossSelector.h"

#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/StartOver.h"
#include "game/enemies/core/EnemyBehavior.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/stage/GameControl.h"
#include "game/stage/GameSettings.h"

DESCRIBE(BossSelector, Component, AllBosses)
STARTS_OVER(BossSelector, _previousBoss)

void BossSelector::CheckContent(ContentReport& report) const {
    report.Check(!AllBosses.empty(), "AllBosses needs at least one boss");
}

const Template<EnemyBehavior>& BossSelector::GetRandomBoss() const {
    int bosses = int(AllBosses.size()), chosen = Chance().Range(0, bosses);
    if (chosen == _previousBoss) chosen = (chosen + 1) % bosses;
    _previousBoss = chosen;
    return AllBosses[size_t(chosen)];
}

SceneObject* BossSelector::InstantiateBoss(Vector3 position, Quaternion rotation,
                                           SceneObject* parent, bool reinstantiate) {
    bool isKnown = _previousBoss >= 0 && size_t(_previousBoss) < AllBosses.size();
    const Template<EnemyBehavior>& boss =
        reinstantiate && isKnown ? AllBosses[size_t(_previousBoss)] : GetRandomBoss();
    return CreateCopy(boss.entry, position, rotation, parent);
}

SceneObject* BossSelector::InstantiateBossMultiplayer(Vector3 position, Quaternion rotation,
                                                      SceneObject* parent) {
    SceneObject* boss = SharedObjects::Create(NameOf(GetRandomBoss().entry), position, rotation);
    if (boss) boss->SetParent(parent);
    if (!GameSettings::IsSinglePlayer() && GameManagerForMultiplayer::Instance)
        PhotonNetworkExtension::RPC("SyncBossRandomIndex", RpcTarget::OthersBuffered,
                                    {_previousBoss},
                                    GameManagerForMultiplayer::Instance->photonView);
    return boss;
}

// Whoever joins sees which boss it is.
void BossSelector::OnFrame() {
    if (GameSettings::IsSinglePlayer() || PhotonNetworkExtension::IsMasterClient()) return;
    if (!GameControl::Instance) return;
    for (auto& [enemy, behavior] : GameControl::Instance->EnemyDictionary) {
        if (!behavior) continue;
        auto isSame = [id = behavior->Stats()->ID](const Template<EnemyBehavior>& boss) {
            return Original(boss)->object->Get<EnemyParameters>()->ID == id;
        };
        auto found = std::ranges::find_if(AllBosses, isSame);
        if (found != AllBosses.end()) _previousBoss = int(found - AllBosses.begin());
    }
}
