// For developers: opens one page or popup of the menu by itself, with the signed-in player's data.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Object.h"

class PageTrial : public Component {
public:
    // The page is named after its template, or after its scene if it is a menu of its own. It opens
    // as soon as the player is signed in.
    static void Start(const std::string& name);

protected:
    void OnFirstFrame() override;

private:
    Ref<SceneObject> bars;  // shown only with pages of the menu
    static inline std::string page;
};
