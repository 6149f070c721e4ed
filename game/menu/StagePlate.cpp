#include "game/menu/StagePlate.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/services/LocalizationController.h"
#include "game/stage/Chapters.h"

DESCRIBE(StagePlate, Component, chapter, best, bar, showsRunChapter)

void StagePlate::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &StagePlate::Show);
}
void StagePlate::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &StagePlate::Show);
}

void StagePlate::OnFrame() {
    int current = showsRunChapter ? shown : GameSettings::ChapterToPlayID;
    if (shown == current && shownBest == GamesparksData::UserData::GetTopStage(current)) return;
    Show();
    CanvasMotion::Pop(*object);
}

void StagePlate::Show() {
    if (!showsRunChapter || shown == 0) shown = GameSettings::ChapterToPlayID;
    shownBest = GamesparksData::UserData::GetTopStage(shown);
    auto found = GamesparksData::ChapterDataGS.find(shown);
    object->SetActive(found != GamesparksData::ChapterDataGS.end());
    if (!object->IsActive()) return;
    int rooms = RoomCount(found->second.Levels.size());
    chapter->SetText(ChapterTitle(shown));
    best->SetText(BestRoomText(shown, rooms));
    bar->fill = rooms > 0 ? float(shownBest) / float(rooms) : 0;
}
