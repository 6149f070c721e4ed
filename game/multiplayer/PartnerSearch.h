// The search for another player who wants the same run, until the run's first level loads. Giving
// up removes whatever has been created for it: a room, a match and a hero.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Value.h"
#include "engine/services/RealtimeService.h"

class MPRoom;

class PartnerSearch : public Component, public RealtimeListener {
public:
    float matchStartDelay = 0;  // seconds from the partner's arrival to the run

    void Begin(Value wantedRun, int players = 2);  // gives up any earlier search first
    void GiveUp();
    std::string PuppetName() const;  // the template of the partner's puppet; "" for none

protected:
    void OnFrame() override;
    void OnDestroy() override;
    void OnPlayerLeftRoom(const RealtimePlayer&) override;

private:
    void JoinedRoom();
    void RoomReadyStartMatch();
    Routine StartMatch();

    Value wantedRun;
    int maxPlayers = 2;
    std::shared_ptr<MPRoom> _currentRoom;  // null when not searching
    RoutineHandle start;
    bool isStarting = false;
    double stuckSince = 0;
};
