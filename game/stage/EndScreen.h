// What the screens after a won and a lost run have in common: they show what the run has brought,
// tell the backend, and lead back to the menu.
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
    std::vector<Ref<SceneObject>> ChapterUIElements;  // which game modes hide

    static bool IsShown() { return EndScreenInstance && EndScreenInstance->_screenActive; }
    virtual void InitializeScreen();
    virtual void TapToClose();
    virtual void CanClose();  // the animation is over
    virtual void OnEventAdButtonStartAnim();
    void Leave();    // pays the coins and goes back to the menu
    void FillBar();  // the backend has added the run's experience
    void ActivateChapterUIElements(bool isActive);
    static Json ResultOfFall(int room);   // what a chapter's run brings to whoever loses it there
    void Foresee(int coinsToCome) const;  // what it would hear if the screen opened now

    // After the video that doubles the coins.
    void UpdateLootDisplay();
    void WatchAdButtonOFF();

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnApplicationQuit() override;

    virtual bool IsWon() const { return false; }
    virtual std::string GetJsonChapterProgress() const;  // as text
    virtual int GetEloRating() const { return 0; }
    static std::string StageReached();  // empty for the first room, which has no number
    void OfferDoubleReward();
    static void CountPlayedRun();  // for whoever wants to ask for something now and then

private:
    void PaintHero();
    void DoubleRewardButtonONOFF();
    static void Report(const Json& result);
    Routine FillingBar();
    void ShowAndReport();
    void KeepCoins();

    bool _screenActive = false;
    int keptCoins = 0;  // the player's, even if the game ends before the result is closed
    Ref<LootDisplay> lootDisplay;
    float barFillDelay = 0.5f;  // seconds
    Ref<SceneObject> _watchAdDoubleRewardButton;
    Ref<CanvasGroup> _doubleRewardCanvasGroup;
    Template<> heroView;  // whose camera paints the hero for the screen's picture
};
