#include "game/stage/waves/BossSelector.h"

#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "game/GameSettings.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PhotonPool.h"
#include "game/stage/Roster.h"
#include "game/stage/RunLuck.h"

DESCRIBE(BossSelector, Component, AllBosses)

static int& _previousBoss = RunRandom::Luck.PreviousBoss;

void BossSelector::CheckContent(ContentReport& report) const {
    for (const std::string& name : AllBosses)
        report.Check(Content::FindFile("templates", name),
                     Text("there is no character called ", name));
    report.Check(!AllBosses.empty(), "AllBosses needs at least one entry");
}

std::vector<Template<EnemyBehavior>> BossSelector::Bosses() const {
    std::vector<Template<EnemyBehavior>> bosses;
    for (const std::string& name : AllBosses) bosses.push_back(TemplateNamed<EnemyBehavior>(name));
    return bosses;
}

void BossSelector::OnCreate() {
    for (const Template<EnemyBehavior>& boss : Bosses()) PhotonPool::RegisterTemplate(boss);
}

void BossSelector::SetPrevIndex(int index) {
    _previousBoss = index;
}

Template<EnemyBehavior> BossSelector::GetRandomBoss() const {
    RunRandom draw("Boss");
    std::vector<Template<EnemyBehavior>> bosses = Bosses();
    int count = int(bosses.size()), chosen = Chance().Range(0, count);
    if (chosen == _previousBoss) chosen = (chosen + 1) % count;
    _previousBoss = chosen;
    return bosses[size_t(chosen)];
}

SceneObject* BossSelector::InstantiateBoss(Vector3 position, Quaternion rotation,
                                           SceneObject* parent, bool reinstantiate) {
    std::vector<Template<EnemyBehavior>> bosses = Bosses();
    bool isKnown = _previousBoss >= 0 && size_t(_previousBoss) < bosses.size();
    Template<> boss = reinstantiate && isKnown ? bosses[size_t(_previousBoss)] : GetRandomBoss();
    return Create(boss, position, rotation, parent);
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

// The other clients tell from the enemies which boss the master client has chosen.
void BossSelector::OnFrame() {
    if (PhotonNetworkExtension::ControlsEnemies()) return;
    if (!Roster::Present) return;
    std::vector<Template<EnemyBehavior>> bosses = Bosses();
    for (auto& [enemy, behavior] : Roster::Present->EnemyDictionary) {
        if (!behavior) continue;
        auto isSame = [id = behavior->Stats()->ID](const Template<EnemyBehavior>& boss) {
            return Original(boss)->object->Get<EnemyParameters>()->ID == id;
        };
        auto found = std::ranges::find_if(bosses, isSame);
        if (found != bosses.end()) _previousBoss = int(found - bosses.begin());
    }
}
