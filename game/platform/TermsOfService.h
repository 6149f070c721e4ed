// Keeps players out of the game until they accept its terms.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class TermsOfService : public Component {
public:
    static inline bool TermsOfServiceAccepted = false;

    void ShowPopup();
    void OnButtonClick(MessageResponse response);

protected:
    void OnFirstFrame() override;

private:
    Routine CheckIfAllRequirementsAreAccepted();
};
