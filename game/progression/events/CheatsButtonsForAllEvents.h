// For developers: buttons that start any event or any set of challenge rooms, for free.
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
    void AddButton(const std::string& name, bool isAvailable, const char* operation, int value);

    Template<> button;
    Ref<SceneObject> buttons;
};
