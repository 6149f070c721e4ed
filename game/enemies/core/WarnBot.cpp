#include "game/enemies/core/WarnBot.h"

#include "engine/navigation/Agent.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "game/stage/Roster.h"

void WarnBot(SceneObject& danger, const std::string& key, SceneObject* target, Vector3 impact) {
    if (FakeCoopPlayer::Instance)
        FakeCoopPlayer::Instance->AddThreatToDictionary(&danger, key.c_str(), target, impact);
}

void WarnBotOfSpikes(bool areRising) {
    constexpr int spikes = 3;  // navigation area of the spikes
    if (!BotPartner::Instance || !Roster::Present) return;
    Agent* agent = BotPartner::Instance->object->Get<Agent>();
    if (!agent) return;
    float cost = areRising ? 10 : 1;
    if (std::exchange(agent->areaCosts[spikes], cost) == cost) return;
    if (agent->HasDestination() && Roster::Present->EnemyDictionary.IsEmpty())
        agent->SetDestination(agent->Destination());
}
