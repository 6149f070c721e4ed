#include "game/stage/ModeHud.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Rect.h"
#include "game/services/LocalizationController.h"
#include "game/services/ScreenControl.h"

DESCRIBE(ModeHud, Component, line, isAdvice, icon, screen, height, leavesOut, brings)

static void SetText(const SceneObject& place, const std::string& key) {
    auto* text = place.Get<LocalizationText>();
    text->Key = key;
    text->OnLanguageChanged();
}

void ModeHud::OnFirstFrame() {
    const SceneObject& canvas = *ScreenControl::Instance->object;
    AddLine(*canvas.FindChild("Screens/" + screen));
    if (isAdvice) SetText(*canvas.FindChild("Screens/DeathScreen/Loot/Comfort"), line);
    SceneObject* head = canvas.FindChild("GameHUD");
    for (const std::string& part : leavesOut) head->FindChild(part)->SetActive(false);
    if (brings) Create(brings, head);
}

void ModeHud::AddLine(SceneObject& holder) const {
    SceneObject& made = *Create(TemplateNamed("ModeLine"), &holder);
    Rect::Of(made)->SetOffset({0, height});
    made.FindChild("Icon")->Get<Image>()->sprite = icon;
    SetText(*made.FindChild("Text"), line);
}
