// Names the same object on every client. Characters and what they create in a shared run carry one.
#pragma once

#include <vector>

#include "engine/Component.h"

class NetworkView : public Component {
public:
    // 0 for none. Up to 999 they are authored in scenes and equal on all clients; the others tell
    // whose they are.
    int ViewID = 0;
    int InstantiationId = 0;
    bool IsRoomObject = false;  // outlives the player who created it

    void SetViewID(int id);
    // The actor who decides about the object: for what belongs to no player, the room's master.
    int Owner() const;
    bool IsMine() const;  // also outside of a room

    static int CreatorOf(int id);  // the actor on whose client it was allocated, 0 for none
    static int AllocateViewID();   // for an object of the local player
    static NetworkView* Find(int id);
    static const std::vector<Ref<NetworkView>>& All();  // with an id, destroyed ones among them

protected:
    void OnCreate() override;
};
