// The shop page: crates, coin packs and revive runes for gems. Crates can also be opened with keys
// or for a video.
#pragma once

#include <functional>

#include "engine/Component.h"
#include "engine/canvas/Sprites.h"
#include "game/Enumerations.h"
#include "game/backend/GamesparksManager.h"

class CrateCard;
class ManualScroll;
class PriceTag;

class ShopScreenController : public Component {
public:
    static inline Ref<ShopScreenController> Instance;
    SpriteName CoinPackIcon = "Coin", DiamondIcons = "Gem";

    void UpdateCrateButtonInterface();  // to match the player's keys and free crates
    void ScrollToDiamonds();
    void InitializeStarterPackPopup();  // shows or hides the starter pack's panel
    static void OpenDiamondOffers();    // from anywhere in the menu

    // Called by the page's buttons.
    void OnCommonCrateBuyClick();
    void OnEpicCrateBuyClick();
    void OnEpicCratePackBuyClick();
    void OnCoinPackClick(int index);
    void OnCoinPackAdClick();
    void OnReviveRuneClick(int amount);

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    // A crate opened right after another of its kind is cheaper.
    void OpenCrate(CrateType type, size_t openedInRow);
    void OfferNextCrate(CrateType type, size_t openedInRow);
    bool BuyCrates(Json good, std::function<void()> offerNext,
                   GamesparksManager::ResponseHandler onReply);
    void StopWaiting();
    static void BuyCoinPack(int index);

    Ref<ManualScroll> ShopManualScroll;
    Ref<SceneObject> DiamondPointRectTransform;  // top of the gem section
    Ref<CrateCard> commonCrate, epicCrate;
    Ref<PriceTag> epicCratePack;
    Ref<SceneObject> _starterPack;
    RoutineHandle replyTimeout;  // timeout of the latest purchase
};
