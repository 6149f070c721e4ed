#include "game/menu/map/ChapterPoint.h"

#include "engine/Describe.h"
#include "engine/Scenes.h"
#include "engine/Text.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/economy/gifts/MapRewardUI.h"
#include "game/menu/WorldScreenScrollControl.h"
#include "game/menu/map/ChapterMenuInfo.h"
#include "game/menu/map/MapCharacterPicture.h"
#include "game/menu/map/MapPathDot.h"
#include "game/menu/map/RTSCameraControll.h"
#include "game/menu/map/SplineController.h"
#include "game/menu/map/StageOnMap.h"
#include "game/services/LocalizationController.h"
#include "game/stage/Chapters.h"

DESCRIBE(ChapterPoint, Component, MainChapterID, PreviousChapterID, AvailableAlways, AvailableNever,
         Chapter, PreviousChapter, splineController, rewardPrefab, activeSprite, unlockedSprite,
         lockedSprite, _pointImage)
DESCRIBE_MORE(ChapterPoint, _RewardContainer, giftOffsets, number)

using GamesparksData::ChapterDataGS;
using GamesparksData::UserData;

static const std::string TutorialChapter = "Campo Tuto";  // has no number

void ChapterPoint::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &ChapterPoint::Translate);
}
void ChapterPoint::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &ChapterPoint::Translate);
}
void ChapterPoint::Translate() {
    if (CurrentActivePoint == this) ShowInfo();
}

void ChapterPoint::Start() {
    CopyChapterData();
    Available = CheckAvailability();
    if (number) number->SetText(Available ? Chapter.OrderNumText : "");
    ConfigurePoint();
    if (splineController) splineController->CreatePath();
    ConfigurePath();
    ConfigureMapRewards();
}

void ChapterPoint::CopyChapterData() {
    for (GamesparksData::Chapter* chapter : {&Chapter, &PreviousChapter}) {
        auto known = ChapterDataGS.find(chapter->ChapterID);
        if (known == ChapterDataGS.end()) continue;
        chapter->SceneDatas = known->second.Levels;
        chapter->RewardItems = known->second.RewardItems;
    }
    Chapter.OrderNumText = std::to_string(ChapterNumber(Chapter.ChapterID));
    mainChapterTotalScenes = RoomCount(Chapter.SceneDatas.size());
}

void ChapterPoint::ConfigurePoint() {
    Show(Available ? unlockedSprite : lockedSprite);
    if (!Available || PlayerPrefsManager::Instance.GetLastActiveChapterIndex() != MainChapterID)
        return;
    ActivatePoint();
    if (WorldScreenScrollControl::Instance) WorldScreenScrollControl::Instance->SetScroll();
}

// As a fraction of the whole chapter.
float ChapterPoint::Progress(int stage) const {
    return mainChapterTotalScenes > 0 ? float(stage) / float(mainChapterTotalScenes) : 0;
}

void ChapterPoint::ConfigurePath() {
    if (!splineController) return;
    auto& dots = splineController->dots;
    int lit =
        TruncateToInt(Progress(UserData::GetTopStage(Chapter.ChapterID)) * float(dots.size()));
    for (int i = 0; i < int(dots.size()); ++i) {
        i < lit ? dots[size_t(i)]->Unlock() : dots[size_t(i)]->Lock();
        dots[size_t(i)]->image->SetNativeSize();
    }
}

void ChapterPoint::ConfigureMapRewards() {
    if (!rewardPrefab || !splineController) return;
    if (!_RewardContainer) _RewardContainer = object;
    for (const ChapterRewards& reward : Chapter.RewardItems) {
        MapRewardUI* gift = Create(rewardPrefab, _RewardContainer.Get());
        gift->reward = reward;
        gift->SetAvailability(UserData::GetTopStage(Chapter.ChapterID) >= reward.stage);
        gift->object->SetPosition(
            splineController->GetLocationOnSplineByPercentage(Progress(reward.stage)));
        if (pathObjects.size() < giftOffsets.size())
            gift->object->SetLocalPosition(gift->object->LocalPosition() +
                                           giftOffsets[pathObjects.size()]);
        gift->SetTextData(reward.stage, Chapter.OrderNumText);
        pathObjects.push_back(gift->object);
    }
}

void ChapterPoint::DestroyPath() {
    for (auto& gift : std::exchange(pathObjects, {}))
        if (gift) gift->Destroy();
}

bool ChapterPoint::CheckAvailability() const {
    if (AvailableNever) return false;
    if (AvailableAlways || PreviousChapterID < 0) return true;
    int last = int(PreviousChapter.SceneDatas.size()) - 1;
    return UserData::GetTopStage(PreviousChapter.ChapterID) >= last;
}

void ChapterPoint::Show(const SpriteName& picture) {
    _pointImage->sprite = picture;
    _pointImage->SetNativeSize();
}

void ChapterPoint::ActivatePoint() {
    if (!Available) return;
    if (CurrentActivePoint) CurrentActivePoint->DeactivatePoint();
    Show(activeSprite);
    CurrentActivePoint = this;
    PlayerPrefsManager::Instance.SetLastActiveChapter(MainChapterID);
    if (MapCharacterPicture::Instance) MapCharacterPicture::Instance->SetPosition(*object);
    ShowInfo();
    ActivateChapter();
}

void ChapterPoint::ShowInfo() {
    if (!ChapterMenuInfo::Instance) return;
    const std::string& name = Chapter.ChapterName;
    std::string numbered =
        Text(Chapter.OrderNumText, ".", LocalizationController::GetSingleText(name));
    ChapterMenuInfo::Instance->chapterName->SetText(name == TutorialChapter ? name : numbered);
    DisplayMainChapterHighscore();
}

void ChapterPoint::DisplayMainChapterHighscore() {
    if (!ChapterMenuInfo::Instance) return;
    ChapterMenuInfo::Instance->chapterProgress->SetText(
        BestRoomText(Chapter.ChapterID, mainChapterTotalScenes));
}

void ChapterPoint::DeactivatePoint() {
    _pointImage->sprite = Available ? unlockedSprite : lockedSprite;
}

// The chapter selected here is the one that Play starts, and that the map behind shows.
void ChapterPoint::OnPointerClick(const PointerEvent&) {
    if (!Available) return CanvasMotion::Shake(*object);
    ActivatePoint();
    if (StageOnMap* stage = StageOnMap::Of(Chapter.ChapterID)) stage->OnStageClicked();
    if (auto* map = Scenes::FindFirst<RTSCameraControll>()) map->LocateCharacterOnMap();
}
