// The screen on which a chest waits, opens, and shows its contents. The shop first sets the chest's
// look and the price of the next one; the reply to the purchase brings the items.
#pragma once

#include <functional>

#include "game/economy/rewards/ChestCards.h"
#include "game/services/MonoAwakeSingleton.h"

class Animator;
class CanvasGroup;

struct ChestTypeStruct {
    Enumerations::ChestType ChestType{};
    Template<Animator> chestAnimator;  // the chest, and the camera that renders it
};

class ChestControllerAlternate : public MonoAwakeSingleton<ChestControllerAlternate> {
public:
    // Must buy the next chest or call OnPurchaseFailed.
    static inline std::function<void()> OnOpenButtonClick;  // if empty, there is no button
    static inline std::function<void()> OnClose;            // called every time the screen closes
    bool IsScreenOpen = false;

    void SetChestType(ChestType chestType, bool isPack = false);  // for this chest and the next one
    // The price of the next chest.
    void SetCost(const std::string& newCost, const std::string& oldCost, bool hasOldCost);
    void SetKeyCost(int numOfKeys);

    // The chest waits for a tap, unless it was bought on this screen: then it opens by itself.
    void ShowScreen(const std::vector<ChestItem>& items);
    void CloseScreen();
    void OnPurchaseFailed();  // closes the screen, as no items will come

protected:
    void OnCreate() override;

private:
    friend class ChestAnimationEvents;

    // Called by buttons
    void OpenChest();
    void OpenChest_Button();  // buys the next chest
    void Hurry();

    // Called by animations
    void ShowChestItems();
    void InstantiateSprites_AnimationCall();
    void ShowTopBar_AnimationCall();
    void DeactivateScreen_AnimationCall();

    void CheckContent(ContentReport& report) const override;
    void PlaceChest();
    void SetAnimationSpeed(float speed);
    void ResetOpen();
    void SetWaiting(bool isWaiting);
    void ReportConnectionLost();
    Routine FadeButtonsIn();

    Ref<Animator> _screenAnimator;
    Ref<SceneObject> _screenObject;
    std::vector<ChestTypeStruct> _chestTypes;
    Ref<SceneObject> _hiddenOpenButton;
    Ref<ChestCards> cards;

    // The button layer, including the price labels
    Ref<CanvasGroup> _screenUICanvasGroup;
    float _topBarLerpSpeed = 5;     // fade speed, per second
    Ref<SceneObject> waitingPlace;  // where the waiting indicator appears
    Ref<SceneObject> _openAgainButton;
    Ref<Label> _openAgainTextNewCost, _openAgainTextOldCost, _openAgainTextKeyCost;
    Ref<SceneObject> _gemsCostObject, _keyCostObject;
    Ref<Image> keyIcon;

    ChestType type{};
    Ref<Animator> _chestAnimator;
    std::vector<ChestItem> _items;
    std::vector<ChestItem> lateItems;  // arrived while the screen was closing
    bool _canOpen = true;              // false while it closes
    RoutineHandle buttonFade;
    RoutineHandle replyTimeout;  // runs while waiting for a reply
};

// Forwards the animation events of the chest.
class ChestAnimationEvents : public Component {
public:
    void ShowItems_AnimationCall();
    void IdleSound_AnimationCall();
};
