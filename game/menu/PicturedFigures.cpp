#include "game/menu/PicturedFigures.h"

#include "engine/Describe.h"
#include "engine/canvas/CanvasGroup.h"

DESCRIBE(PicturedFigures, Component, prefab)

void PicturedFigures::OnFrame() {
    bool isSeen = object->GetInParents<CanvasGroup>()->opacity > 0;
    if (isSeen && !figures) figures = Create(prefab);
    if (!isSeen && figures) figures->Destroy();
}

void PicturedFigures::OnDisable() {
    if (figures) figures->Destroy();
}
