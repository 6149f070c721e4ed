#include "game/services/PlayerIDText.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/ClientConfiguration.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/platform/TorvaneNative.h"

DESCRIBE(PlayerIDText, Component)

void PlayerIDText::OnFirstFrame() {
    if (!IsSignedIn()) return;
    object->Get<Label>()->SetText(Text("Player ID: ", GamesparksData::PlayerID, ", Project: ",
                                       ClientConfiguration::GamesparksProjectEnvironment,
                                       ", Stage: ", ClientConfiguration::GamesparksProjectStage,
                                       ", Version: ", TorvaneNative::Native::GetVersionName(),
                                       ", Build: ", TorvaneNative::Native::GetVersionCode()));
}
