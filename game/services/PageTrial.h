// One page or popup of the menu by itself, with the data of the player who is signed in: for the
// game's makers.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Object.h"

class PageTrial : public Component {
public:
    // The page is a template's name, or a scene's if it is a menu of its own. It opens as soon as
    // the player is signed in.
    static void Start(const std::string& name);

protected:
    void OnFirstFrame() override;

private:
    Ref<SceneObject> bars;  // belong to the pages of the menu only
    static inline std::string page;
};
