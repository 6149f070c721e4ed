#include "game/progression/events/EventScreenController.h"

#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"

DESCRIBE(EventScreenController, Component, _ticketCountText)

void EventScreenController::OnFrame() {
    int tickets = GamesparksData::PlayerData.Tickets;
    if (IsSignedIn() && std::exchange(_ticketCount, tickets) != tickets)
        _ticketCountText->SetText(Text("x", tickets));
}
