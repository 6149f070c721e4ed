// What the menu's buttons do. The largest of them starts a run.
#pragma once

#include <functional>

#include "engine/Component.h"
#include "game/backend/records/Levels.h"

struct BackendReply;

class ButtonControl : public Component {
public:
    void ShowPowerupsPopup();  // before a run
    void OnPlayButtonClick();
    void OnBossHuntClick();
    void OnContinuePlayButtonClick(bool loadProgress);  // a run that was left

    // What the ways into a chapter's run share.
    static void ChooseChapterRun();  // and no event
    void PrepareChapterRun();        // as its record tells
    static void AskForLoot();

    // Popups and pages
    void OnChallengesButtonClick();
    void OnQuestsButtonClick();
    void OnDailyShopPopupButtonClick();
    void OnDailyShopCloseButtonClick();
    void OnDailyLoginButtonClick();
    void OnSpinningWheelButtonClick();
    void PlanetMapButtonClick();
    void OnHelpButtonClick();
    void OnSettingsButtonClick();
    void OnSettingsBackButtonClick();
    void OnLanguageButtonClick();
    void OnLanguageXButtonClick();
    void ChangeDisplayName();
    void OnPopupCloseClick();
    void OnTermsOfServiceButtonClick();
    void OnPrivacyButtonClick();

    // For gems and coins
    void OnBuyEnergyButtonClick(bool buy);
    void OnTicketDailyShopClick();
    void OnReviveRuneDailyShopClick();
    void OnCommonItemRewardClick();
    void OnTalentLevelUpClick();

    // For watching a video
    void OnEnergyAdButtonClick();
    void OnShowGemAdButtonClick();
    void FreeMaterialsRewarded();
    void FreeGemsRewarded();
    static void ShowWhetherGemsAreLeft();  // for videos, today

    void OnFacebookLoginClick();
    void OnGoogleLoginClick();

    // For the game's makers. The backend honours them only in their own project.
    void OnCheatButtonClick();
    void OnGetRich();
    void ResetHunt();
    void UnlockAllChapters();
    void OnUnlockItemsClick();
    void OnResetButtonClick();
    void DeletePlayerPrefs();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;
    void OnApplicationPause(bool isPaused) override;

private:
    void ShowMenuAnew();
    static void FinishMenuTutorial();
    static void EnergyBuyResponseCallback(const BackendReply& reply);
    static void ItemRewardResponse(const BackendReply& reply);
    static void UnlockItemsResponse(const BackendReply& reply);

    // The way into a run.
    void FadeOut(std::function<void()> then);
    void SendPlayRequest();
    void SendRequestForBossHunt();
    void PlayResponseCallback(const BackendReply& reply);
    Routine GiveUp(int launch);      // when no answer comes
    void ReturnToMenu(bool isPoor);  // without a run, and tells why
    void StartRun();

    bool _onPlayButtonClicked = false;  // a run is being started
    bool _onShowPoerupClick = false;    // until a second tap counts again
    int launches = 0;

    GamesparksData::ChapterData offlineChapter;  // played by who is not signed in
};
