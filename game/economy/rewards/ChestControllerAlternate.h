// The screen on which a chest waits, opens, and shows what was in it. Whoever sells the chest first
// tells what it looks like and what the next one costs; the answer to the purchase brings the
// items.
#pragma once

#include <functional>

#include "game/economy/rewards/ChestCards.h"
#include "game/services/MonoAwakeSingleton.h"

class Animator;
class CanvasGroup;

struct ChestTypeStruct {
    Enumerations::ChestType ChestType{};
    Template<Animator> chestAnimator;  // the chest, with the camera that pictures it
};

class ChestControllerAlternate : public MonoAwakeSingleton<ChestControllerAlternate> {
public:
    // Buys the next chest, or calls OnPurchaseFailed.
    static inline std::function<void()> OnOpenButtonClick;  // none: no button
    static inline std::function<void()> OnClose;            // each time
    bool IsScreenOpen = false;

    void SetChestType(ChestType chestType, bool isPack = false);  // the next one, too
    // What the next one costs.
    void SetCost(const std::string& newCost, const std::string& oldCost, bool hasOldCost);
    void SetKeyCost(int numOfKeys);

    // The chest waits for a tap. One that was bought on this screen opens by itself.
    void ShowScreen(const std::vector<ChestItem>& items);
    void CloseScreen();
    void OnPurchaseFailed();  // no items will come

protected:
    void OnCreate() override;

private:
    friend class ChestAnimationEvents;

    // Buttons
    void OpenChest();
    void OpenChest_Button();  // the next one
    void Hurry();

    // Moments of the clips
    void ShowChestItems();
    void InstantiateSprites_AnimationCall();
    void ShowTopBar_AnimationCall();
    void DeactivateScreen_AnimationCall();

    void CheckContent(ContentReport& report) const override;
    void PlaceChest();
    void Pace(float speed);
    void ResetOpen();
    void Await(bool isWaiting);
    void TellNoAnswer();
    Routine FadeButtonsIn();

    Ref<Animator> _screenAnimator;
    Ref<SceneObject> _screenObject;
    std::vector<ChestTypeStruct> _chestTypes;
    Ref<SceneObject> _hiddenOpenButton;
    Ref<ChestCards> cards;

    // The button layer, and what of it costs something
    Ref<CanvasGroup> _screenUICanvasGroup;
    float _topBarLerpSpeed = 5;     // fades a second
    Ref<SceneObject> waitingPlace;  // where something turns while the answer takes its time
    Ref<SceneObject> _openAgainButton;
    Ref<Label> _openAgainTextNewCost, _openAgainTextOldCost, _openAgainTextKeyCost;
    Ref<SceneObject> _gemsCostObject, _keyCostObject;
    Ref<Image> keyIcon;

    ChestType type{};
    Ref<Animator> _chestAnimator;
    std::vector<ChestItem> _items;
    std::vector<ChestItem> lateItems;  // came while the screen was closing
    bool _canOpen = true;              // false while it closes
    RoutineHandle buttonFade;
    RoutineHandle patience;  // while an answer is awaited
};

// Passes on what the chest's clips tell.
class ChestAnimationEvents : public Component {
public:
    void ShowItems_AnimationCall();
    void IdleSound_AnimationCall();
};
