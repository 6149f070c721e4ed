// The common base of the screens after a won and a lost run: shows what the run has brought,
// reports it to the backend and returns to the menu.
#pragma once

#include "engine/Component.h"
#include "engine/Json.h"
#include "engine/Template.h"

class Animator;
class CanvasGroup;
class Image;
class Label;
class LootDisplay;

class EndScreen : public Component {
public:
    static inline Ref<EndScreen> EndScreenInstance;  // the one that was opened last

    Ref<Image> LevelBarFill;
    Ref<Label> LevelText, StageText, chapterText;
    bool canTap = false;
    Ref<Animator> animator;
    Ref<CanvasGroup> LevelBarCanvasGroup;
    bool IsInitialized = false;
    std::vector<Ref<SceneObject>> ChapterUIElements;  // switched by ActivateChapterUIElements

    static bool IsShown() { return EndScreenInstance && EndScreenInstance->_screenActive; }
    virtual void InitializeScreen();
    virtual void TapToClose();
    virtual void CanClose();  // called at the end of the opening animation
    virtual void OnEventAdButtonStartAnim();
    void Leave();    // pays the coins and goes back to the menu
    void FillBar();  // called once the backend has added the run's experience
    void ActivateChapterUIElements(bool isActive);
    static Json DefeatResult(int room);          // the result of a chapter's run lost in this room
    void SaveInterimResult(int coinsDue) const;  // saves the result as if the screen opened now

    // Called after the video that doubles the coins.
    void UpdateLootDisplay();
    void WatchAdButtonOFF();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationQuit() override;

    virtual bool IsWon() const { return false; }
    virtual std::string GetJsonChapterProgress() const;  // JSON as text
    virtual int GetEloRating() const { return 0; }
    static std::string StageReached();  // empty for the first room, which has no number
    void OfferDoubleReward();
    static void CountPlayedRun();  // counted for a hint in the menu

private:
    void CreateHeroView();
    void DoubleRewardButtonONOFF();
    static void Report(const Json& result);
    Routine AnimateLevelBar();
    void ShowAndReport();
    void AddPendingCoins();

    bool _screenActive = false;
    int savedCoins = 0;  // already saved, in case the game ends before the result is closed
    Ref<LootDisplay> lootDisplay;
    float barFillDelay = 0.5f;  // seconds
    Ref<SceneObject> _watchAdDoubleRewardButton;
    Ref<CanvasGroup> _doubleRewardCanvasGroup;
    Template<> heroView;  // its camera renders the hero for the screen
};
