// How a mode's HUD differs from a chapter's: a line that explains the mode, on the screen shown
// before the fight begins, and different parts at the top of the HUD.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class ModeHud : public Component {
protected:
    void OnFirstFrame() override;

private:
    void AddLine(SceneObject& holder) const;

    std::string line;                    // localisation key
    bool isAdvice = false;               // the death screen repeats the line
    std::string icon;                    // sprite name
    std::string screen;                  // the screen that shows the line
    float height = 856;                  // of the line, above the centre of the screen
    std::vector<std::string> leavesOut;  // parts of "GameHUD" to hide
    Template<> brings;                   // added to "GameHUD"
};
