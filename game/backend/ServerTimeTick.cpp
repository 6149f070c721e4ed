#include "game/backend/ServerTimeTick.h"

#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/Replies.h"
#include "game/services/InGameEvents.h"

DESCRIBE(ServerTimeTick, Component)

Routine ServerTimeTick::Tick() {
    while (true) {
        co_await Seconds(1);
        GamesparksData::ServerTime += 1000;
    }
}

void ServerTimeTick::OnApplicationPause(bool isPaused) {
    if (isPaused) return;
    GamesparksManager::RunWhenOnline([] {
        GamesparksManager::Instance.LogEventRequest(
            GamesparksShortCodes::S_GET_SERVER_TIME,
            GamesparksData::GameSettingsData::GetServerTimeResponse);
    });
}

void GamesparksData::GameSettingsData::GetServerTimeResponse(const BackendReply& reply) {
    if (IsError(reply, "Get Server Time: ")) return;
    if (int64_t time = reply.ScriptData["RESPONSE"].Int64()) ServerTime = time;
    InGameEvents::CrateTimesChanged();
}
