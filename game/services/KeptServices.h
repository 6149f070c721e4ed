// Creates the services that last as long as the game, if they are missing. Start-up scenes have one
// of these, since a restart destroys almost everything.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class KeptServices : public Component {
public:
    std::vector<Template<>> services;

protected:
    void OnCreate() override;

private:
    int Order() const override { return -1000; }  // early, so that others find the services
};
