#include "game/economy/gifts/MapRewardUI.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "game/backend/GamesparksManager.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/backend/PlayerPrefsManager.h"
#include "game/economy/gifts/ChapterRewards.h"
#include "game/economy/rewards/CoinAndDiamondScreen.h"
#include "game/equipment/NotificationManager.h"
#include "game/services/ExtensionMethods.h"
#include "game/services/LocalizationController.h"
#include "game/services/MenuCover.h"
#include "game/services/PopupManager.h"

DESCRIBE(MapRewardUI, Component, reachText, rewardCountText, image, activeSprite, pickedUpSprite,
         unavailableSprite, _Glow, _FlashFlare, OnClick)

void MapRewardUI::OnEnable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Add(this, &MapRewardUI::Translate);
}
void MapRewardUI::OnDisable() {
    TranslateOnLanguageChangeControl::OnLanguageChanged.Remove(this, &MapRewardUI::Translate);
}

void MapRewardUI::SetAvailability(bool isAvailable) {
    available = isAvailable;
    Refresh();
}

void MapRewardUI::Refresh() {
    if (PlayerPrefsManager::Instance.ContainsReward(reward.RewardID)) {
        available = false;
        return object->SetActive(false);
    }
    bool isReady = available && !reward.taken;
    image->sprite = isReady ? activeSprite : available ? pickedUpSprite : unavailableSprite;
    _Glow->SetActive(isReady);
    _FlashFlare->SetActive(isReady);
    reachText->object->SetActive(!available);
    rewardCountText->object->SetActive(!reward.taken);
    size_t count = 0;
    for (auto& content : reward.mapRewards) count += content->GetUIInfo().size();
    rewardCountText->SetText(Text("x", count));
}

void MapRewardUI::SetTextData(int reachStage, const std::string& chapterOrderNum) {
    _reachStage = reachStage;
    _chapterOrderNum = chapterOrderNum;
    Translate();
}

void MapRewardUI::Translate() {
    std::string text = LocalizationController::GetSingleText("World_Reward_Reach");
    text = StringExtension::Replace(text, "#NUMBER1#", "\n" + _chapterOrderNum);
    reachText->SetText(StringExtension::Replace(text, "#NUMBER2#", Text(_reachStage)));
}

// The contents are credited first: if the game is closed in between, the gift is still there, and
// nothing in it is given twice.
void MapRewardUI::OnClick() {
    if (reward.taken) return;
    if (!available) return CanvasMotion::Shake(*object);
    if (!GamesparksManager::CanSend())
        return PopupManager::Instance->ShowConnectionLostNotification();
    reward.taken = true;
    Refresh();
    std::vector<FlipRewards> cards;
    for (size_t i = 0; i < reward.mapRewards.size(); ++i) {
        reward.mapRewards[i]->Take(Text(reward.RewardID, "/", i));
        std::ranges::copy(reward.mapRewards[i]->GetUIInfo(), std::back_inserter(cards));
    }
    GamesparksManager::Instance.LogEventRequest(GamesparksShortCodes::S_DT_SAVE_MAP_REWARD,
                                                GamesparksShortCodes::E_DATA, reward.RewardID);
    PlayerPrefsManager::Instance.AddReward(reward.RewardID);
    Sound::Play("ButtonClick");
    NotificationManager::RefreshAllNotifications();
    CoinAndDiamondScreen::Instance->Open(cards);
    StartRoutine(Vanish());
}

Routine MapRewardUI::Vanish() {
    CanvasMotion::Pop(*object);
    co_await Until([] { return !MenuCover::IsMenuCovered; });
    co_await Seconds(0.5f);
    CanvasGroup& group = *object->Get<CanvasGroup>();
    while (group.opacity > 0) {
        group.opacity -= 4 * FrameTime();
        co_await NextFrame();
    }
    object->SetActive(false);
}
