// Marks a player-side character as somebody whom enemies can choose as their target.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class NetworkView;

class PlayerObservable : public Component {
public:
    Ref<NetworkView> photonView;  // calls about the player go through it

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
};
