#include "game/stage/ModeHud.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rect.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"

DESCRIBE(ModeHud, Component, line, isAdvice, icon, screen, height, leavesOut, brings)

void ModeHud::OnFirstFrame() {
    const SceneObject& canvas = *ScreenControl::Instance->object;
    AddLine(*canvas.FindChild("Screens/" + screen));
    if (isAdvice)
        canvas.FindChild("Screens/DeathScreen/Loot/Comfort")->Get<LocalizationText>()->SetKey(line);
    SceneObject* head = canvas.FindChild("GameHUD");
    for (const std::string& part : leavesOut) head->FindChild(part)->SetActive(false);
    if (brings) Create(brings, head);
}

void ModeHud::AddLine(SceneObject& holder) const {
    SceneObject& made = *Create(TemplateNamed("ModeLine"), &holder);
    Rect::Of(made)->SetOffset({0, height});
    made.FindChild("Icon")->Get<Image>()->sprite = icon;
    made.FindChild("Text")->Get<LocalizationText>()->SetKey(line);
}
