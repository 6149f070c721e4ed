// For the game's makers: a button for each event and for all rooms of the challenges, which are
// played at once and for nothing.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Template.h"

class CheatsButtonsForAllEvents : public Component {
public:
    void OnEventButtonClick(int eventID);
    void OnChallengeButtonClick(int row);

protected:
    void OnFirstFrame() override;

private:
    void AddButton(const std::string& name, bool isThere, const char* operation, int value);

    Template<> button;
    Ref<SceneObject> buttons;
};
