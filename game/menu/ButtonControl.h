// Handlers for the menu's buttons. The largest button starts a run.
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
    void OnContinuePlayButtonClick(bool loadProgress);  // resumes an unfinished run, or ends it

    // Shared by all ways to start a chapter's run.
    static void ChooseChapterRun();  // deselects any event
    void PrepareChapterRun();        // from the chapter's record
    static void RequestLoot();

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

    // Purchases with gems and coins
    void OnBuyEnergyButtonClick(bool buy);
    void OnTicketDailyShopClick();
    void OnReviveRuneDailyShopClick();
    void OnCommonItemRewardClick();
    void OnTalentLevelUpClick();

    // Rewards for watching a video
    void OnEnergyAdButtonClick();
    void OnShowGemAdButtonClick();
    void FreeMaterialsRewarded();
    void FreeGemsRewarded();
    static void UpdateGemAdButton();  // pulses while gem videos are left today

    void OnFacebookLoginClick();
    void OnGoogleLoginClick();

    // For developers. The backend refuses these in the live project.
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
    void ReloadMenu();
    static void FinishMenuTutorial();
    static void EnergyBuyResponseCallback(const BackendReply& reply);
    static void ItemRewardResponse(const BackendReply& reply);
    static void UnlockItemsResponse(const BackendReply& reply);

    // Starting a run.
    void FadeOut(std::function<void()> then);
    void SendPlayRequest();
    void SendRequestForBossHunt();
    void PlayResponseCallback(const BackendReply& reply);
    Routine GiveUp(int launch);             // if the backend doesn't reply
    void ReturnToMenu(bool lacksCurrency);  // without a run, and tells the player why
    void StartRun();

    bool _onPlayButtonClicked = false;  // a run is being started
    bool _onShowPoerupClick = false;    // ignores further taps for a moment
    int launches = 0;

    GamesparksData::ChapterData offlineChapter;  // played by those who aren't signed in
};
