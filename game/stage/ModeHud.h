// How a mode's screen differs from a chapter's: a line that explains the mode, on the screen that
// holds the game before it begins, and other parts in the head of the picture.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class ModeHud : public Component {
protected:
    void OnFirstFrame() override;

private:
    void AddLine(SceneObject& holder) const;

    std::string line;                    // its text's key
    bool isAdvice = false;               // whoever loses reads it once more
    std::string icon;                    // a sprite
    std::string screen;                  // which the line belongs to
    float height = 856;                  // of the line, above the middle of the picture
    std::vector<std::string> leavesOut;  // of "GameHUD"
    Template<> brings;                   // into "GameHUD"
};
