#include "game/menu/StagePlate.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/services/LocalizationController.h"
#include "game/stage/GameSettings.h"

DESCRIBE(StagePlate, Component, chapter, best, bar)

void StagePlate::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &StagePlate::Show);
}
void StagePlate::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &StagePlate::Show);
}

static int BestRoom(int chapter) {
    auto& known = GamesparksData::PlayerData.LevelProgress;
    auto found = std::ranges::find(known, chapter, &GamesparksData::TopStageProgress::ChapterIndex);
    return found == known.end() ? 0 : found->Level;
}

void StagePlate::Show() {
    auto found = GamesparksData::ChapterDataGS.find(GameSettings::ChapterToPlayID);
    object->SetActive(found != GamesparksData::ChapterDataGS.end());
    if (!object->IsActive()) return;
    int rooms = int(found->second.Levels.size()), reached = BestRoom(found->first);
    auto text = LocalizationController::GetSingleText;
    chapter->SetText(Text(text("Victory_Chapter"), " ", found->first));
    best->SetText(Text(text("World_Top_Stage"), " ", reached, "/", rooms));
    bar->fill = rooms > 0 ? float(reached) / float(rooms) : 0;
}
