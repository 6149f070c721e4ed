// A lesson of the menu, one of its steps, or the lock that hides what is still to be learned: what
// shows, what hides and what can be touched for as long as it is active.
#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"
#include "engine/canvas/Reaction.h"
#include "engine/canvas/Sprites.h"

class Component;
class Image;

struct ImageReplaceData {  // shows another picture meanwhile
    Ref<Image> image;
    Vector2 size;
    SpriteName replacedSprite, originalSprite;  // the second one is recorded, like its size
    Vector2 originalSize;
};

struct ImageResetData {  // goes back to how it was recorded
    Ref<Image> image;
    Vector2 size, minAncor, maxAncor, ancorPosition;
    SpriteName originalSprite;
};

struct MenuUITutorialInstructionData {
    std::string ID;
    std::vector<ImageReplaceData> imageReplaceList;
    std::vector<ImageResetData> imageResetList;
    std::vector<Ref<SceneObject>> objectsToDeactivate, objectsToActivate;
    std::vector<Ref<Image>> clickableImagesToDisableRaycast, clickableImagesToEnableRaycast;
    std::vector<Ref<Component>> componentsToDisable, componentsToEnable;
    std::vector<Reaction> OnActivate, OnDeactivate;
    std::vector<MenuUITutorialInstructionData> tutorialInstructions;  // the steps of a lesson

    void RecordImages();  // as they are before anything is active; those of its steps, too
    void Activate(SceneObject& lessons);
    void Deactivate(SceneObject& lessons);
    void TellDeactivated(SceneObject& lessons) const;
};
