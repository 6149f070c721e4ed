#include "game/enemies/core/WarnBot.h"

#include "game/multiplayer/FakeCoopPlayer.h"

void WarnBot(SceneObject& danger, const std::string& key, SceneObject* target, Vector3 impact) {
    if (FakeCoopPlayer::Instance)
        FakeCoopPlayer::Instance->AddThreatToDictionary(&danger, key.c_str(), target, impact);
}
