// The search for another player who wants the same run, until its first level takes both. Whatever
// has been made for it by then, a room, a match and a hero, goes when it is given up.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "engine/Value.h"
#include "engine/services/RealtimeService.h"

class MPRoom;

class PartnerSearch : public Component, public RealtimeListener {
public:
    float timeToGreet = 0;  // seconds between the partner's arrival and the run

    void Begin(Value wish, int players = 2);  // anew, whatever had been begun
    void GiveUp();
    std::string PuppetName() const;  // the template that the partner is made from; "" for none

protected:
    void OnFrame() override;
    void OnDestroy() override;
    void OnPlayerLeftRoom(const RealtimePlayer&) override;

private:
    void JoinedRoom();
    void RoomReadyStartMatch();
    Routine StartMatch();

    Value wish;
    int maxPlayers = 2;
    std::shared_ptr<MPRoom> _currentRoom;  // none while nobody searches
    RoutineHandle start;
    bool isStarting = false;
    double stuckSince = 0;
};
