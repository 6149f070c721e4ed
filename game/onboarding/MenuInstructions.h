// A menu lesson, one of its steps, or the lock that hides what hasn't been taught yet: defines what
// is shown, hidden and touchable while it is active.
#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"
#include "engine/canvas/Reaction.h"
#include "engine/canvas/Sprites.h"

class Component;
class Image;

struct ImageReplaceData {  // shows another image while active
    Ref<Image> image;
    Vector2 size;
    SpriteName replacedSprite, originalSprite;  // the original is recorded, and so is its size
    Vector2 originalSize;
};

struct ImageResetData {  // restored to its recorded state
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

    void RecordImages();  // in their initial state, including those of the steps
    void Activate(SceneObject& lessons);
    void Deactivate(SceneObject& lessons);
    void RaiseOnDeactivate(SceneObject& lessons) const;
};
