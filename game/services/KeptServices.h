// Brings the services that live as long as the game: whichever of them is missing. A start-up scene
// has one, since a new start clears almost everything away.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class KeptServices : public Component {
public:
    std::vector<Template<>> services;

protected:
    void OnCreate() override;

private:
    int Order() const override { return -1000; }  // others find them
};
