// The deals of the day. The backend knows what is on offer, and how much of it the player has
// bought since midnight.
#pragma once

#include "engine/Component.h"
#include "game/backend/records/Offers.h"

struct BackendReply;
class Button;
class Image;
class Label;
class PriceTag;

class DailyShopOffer : public Component {  // the card of a single deal
public:
    void InitializeDailyShopOffer(const GamesparksData::DailyShopOffer& offer);
    void OnDailyShopOfferClick();
    static int BoughtToday(int offerIndex);

protected:
    void OnLateFrame() override;

private:
    void ShowRemaining();

    int _offerIndex = 0;
    Ref<Image> _backgroundImage;
    Ref<Label> _amountText, _remainingText;
    Ref<PriceTag> price;
    Ref<Button> button;

    GamesparksData::DailyShopOffer _offer;
    bool _canMakePurchase = true;
};

class DailyShopControl : public Component {
public:
    void Initialize();
    void CheckForReset();

protected:
    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override;

private:
    void OnShown();
    Routine AwaitMidnight();

    Ref<SceneObject> deals;
    std::vector<Ref<DailyShopOffer>> _offers;
};
