#include "game/onboarding/MenuInstructions.h"

#include "engine/Describe.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rect.h"

DESCRIBE(ImageReplaceData, void, image, size, replacedSprite)
DESCRIBE(ImageResetData, void, image)
DESCRIBE(MenuUITutorialInstructionData, void, ID, imageReplaceList, imageResetList,
         objectsToDeactivate, objectsToActivate, clickableImagesToDisableRaycast,
         clickableImagesToEnableRaycast, componentsToDisable, componentsToEnable, OnActivate,
         OnDeactivate, tutorialInstructions)

static Rect& RectOf(const Ref<Image>& image) {
    return *Rect::Of(*image->object);
}

// Skips anything that is missing or has been destroyed.
static void SetActive(const std::vector<Ref<SceneObject>>& objects, bool isActive) {
    for (auto& each : objects)
        if (each) each->SetActive(isActive);
}
static void SetTouchable(const std::vector<Ref<Image>>& images, bool isTouchable) {
    for (auto& image : images)
        if (image) image->takesTouches = isTouchable;
}
static void SetEnabled(const std::vector<Ref<Component>>& components, bool isEnabled) {
    for (auto& component : components)
        if (component) component->SetEnabled(isEnabled);
}
static void Raise(const std::vector<Reaction>& event, SceneObject& lessons) {
    for (const Reaction& reaction : event) reaction.Run(lessons);
}

void MenuUITutorialInstructionData::RecordImages() {
    for (ImageReplaceData& each : imageReplaceList) {
        if (!each.image) continue;
        each.originalSize = RectOf(each.image).Size();
        each.originalSprite = each.image->sprite;
    }
    for (ImageResetData& each : imageResetList) {
        if (!each.image) continue;
        const Rect& rect = RectOf(each.image);
        each.maxAncor = rect.GetAnchors().max;
        each.minAncor = rect.GetAnchors().min;
        each.ancorPosition = rect.Offset();
        each.size = rect.Size();
        each.originalSprite = each.image->sprite;
    }
    for (auto& step : tutorialInstructions) step.RecordImages();
}

void MenuUITutorialInstructionData::Activate(SceneObject& lessons) {
    for (ImageReplaceData& each : imageReplaceList) {
        if (!each.image) continue;
        if (each.image->sprite != each.replacedSprite) each.originalSprite = each.image->sprite;
        each.image->sprite = each.replacedSprite;
        RectOf(each.image).SetSize(each.size);
    }
    for (const ImageResetData& each : imageResetList) {
        if (!each.image) continue;
        Rect& rect = RectOf(each.image);
        rect.SetAnchors({each.minAncor, each.maxAncor});
        rect.SetOffset(each.ancorPosition);
        rect.SetSize(each.size);
        each.image->sprite = each.originalSprite;
    }
    SetActive(objectsToDeactivate, false);
    SetActive(objectsToActivate, true);
    SetTouchable(clickableImagesToDisableRaycast, false);
    SetTouchable(clickableImagesToEnableRaycast, true);
    SetEnabled(componentsToDisable, false);
    SetEnabled(componentsToEnable, true);
    Raise(OnActivate, lessons);
}

void MenuUITutorialInstructionData::Deactivate(SceneObject& lessons) {
    for (const ImageReplaceData& each : imageReplaceList) {
        if (!each.image || !each.originalSprite) continue;
        RectOf(each.image).SetSize(each.originalSize);
        each.image->sprite = each.originalSprite;
    }
    SetActive(objectsToDeactivate, true);
    SetActive(objectsToActivate, false);
    SetTouchable(clickableImagesToDisableRaycast, true);
    SetTouchable(clickableImagesToEnableRaycast, false);
    SetEnabled(componentsToDisable, true);
    SetEnabled(componentsToEnable, false);
    RaiseOnDeactivate(lessons);
}

void MenuUITutorialInstructionData::RaiseOnDeactivate(SceneObject& lessons) const {
    Raise(OnDeactivate, lessons);
}
