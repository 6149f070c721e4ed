// Daily offers and purchases for real money.
#include <algorithm>

#include "engine/Describe.h"
#include "standins/backend/Events.h"
#include "standins/backend/Inventory.h"
#include "standins/backend/Rotation.h"
#include "standins/backend/Wallet.h"

namespace backend {

static constexpr int64_t StarterPackTime = 25 * Hour;

static void BeginShopDay(Call& call) {
    Profile& profile = call.profile;
    if (!call.IsNewDay(profile.DailyShopTimer)) return;
    profile.DailyShopPurchase.clear();
    profile.DailyShopTimer = call.Today();
}

// Also returns the current offers and today's purchases, for players who have played past midnight.
Json ResetDailyShop(Call& call) {
    BeginShopDay(call);
    call.extraReplyData["ActiveOffer"] = DailyProduct(call).ProductID;
    call.extraReplyData["DailyShopPurchase"] = WriteField(call.profile.DailyShopPurchase);
    return call.profile.DailyShopTimer;
}

static const char* DeliveryKind(Reward reward) {
    if (CurrencyOf(reward)) return held::Coins;
    return reward == Reward::Blueprint ? held::Blueprints : held::Item;
}

static bool IsPaidBy(const OfferRow& offer, const HeldPayment& payment) {
    return offer.Price == payment.Amount && offer.CurrencyType == payment.Currency;
}

// Right after midnight the client still shows yesterday's offers; players get what they paid for.
static const OfferRow& PaidOffer(const Call& call, int number, const HeldPayment& payment) {
    const std::vector<OfferRow>& today = DailyProduct(call).Offers;
    if (number < 0 || number >= int(today.size())) throw Refusal("UNKNOWN OFFER");
    const OfferRow* paid = &today[size_t(number)];
    for (const ProductRow& product : call.tables.products)
        if (!IsPaidBy(*paid, payment) && number < int(product.Offers.size()) &&
            IsPaidBy(product.Offers[size_t(number)], payment))
            paid = &product.Offers[size_t(number)];
    return *paid;
}

// The price has already been charged by a separate debit.
Json BuyDailyOffer(Call& call) {
    int number = call.attribute.Int("OFFER");
    HeldPayment payment = Release(call, {held::DailyOffer});
    const OfferRow& offer = PaidOffer(call, number, payment);

    BeginShopDay(call);
    std::vector<OfferPurchases>& bought = call.profile.DailyShopPurchase;
    auto purchases = std::ranges::find(bought, number, &OfferPurchases::Offer);
    if (purchases == bought.end()) purchases = bought.insert(bought.end(), {number, 0});
    if (purchases->Amount >= offer.DailyAvailableAmount) throw Refusal("SOLD OUT");
    ++purchases->Amount;
    payment.For = DeliveryKind(Reward(offer.RewardType));
    payment.Offer = number;
    Hold(call, std::move(payment));
    if (Reward(offer.RewardType) == Reward::CommonCrate) ++call.memory.PaidCommonItems;
    return WriteField(bought);
}

Json SetStarterPackTimer(Call& call) {
    int64_t& end = call.profile.StarterPackTimer;
    if (end == None) end = call.now + StarterPackTime;
    call.extraReplyData["TIMER"] = end;
    return {};
}

Json MarkStarterPackBought(Call& call) {
    call.profile.HasPurchasedStarterPack = true;
    return {};
}

Json ContentsOf(const GoodsRow& pack) {
    if (!pack.IsPack()) return {};
    return {{"Items", WriteField(pack.Items)},
            {"Blueprints", WriteField(pack.Blueprints)},
            {"Diamonds", pack.Diamonds},
            {"Coins", pack.Coins},
            {"Energy", pack.Energy}};
}

static Json GivePack(Call& call, const GoodsRow& pack) {
    call.profile.HasPurchasedStarterPack = true;
    for (int id : pack.Items) AddItem(call, NewItem(RequireItem(call, id)));
    for (const StoredBlueprints& stack : pack.Blueprints)
        AddBlueprints(call, stack.ItemType, stack.Count);
    Give(call, Currency::Diamond, pack.Diamonds);
    Give(call, Currency::Coins, pack.Coins);
    Give(call, Currency::Energy, pack.Energy);
    call.extraReplyData["PROPERTY_SET"] = ContentsOf(pack);
    call.extraReplyData["PLAYERDATA"] = WriteRecord(call.profile);
    call.extraReplyData["CURRENCIES"] = call.Balances();
    return {};
}

static Refusal RefusePurchase(int reason) {
    return Refusal(Json({{"ERROR", Json({{"verificationError", reason}})}}));
}

Json ConfirmPurchase(Call& call) {
    static constexpr int NotGenuine = 1, AlreadyProcessed = 5;
    Fields purchase = call.attribute.Map("DATA").Map("PRODUCT_METADATA");
    std::string signedData = purchase.Text("signedData");
    if (!call.isReceiptGenuine || !call.isReceiptGenuine(signedData, purchase.Text("signature")))
        throw RefusePurchase(NotGenuine);

    Fields receipt{Json(signedData)};
    std::string order = receipt.Text("orderId");
    std::string product = receipt.Text("productId");
    if (product.ends_with("_live")) product.resize(product.size() - 5);
    auto good = std::ranges::find(call.tables.goods, product, &GoodsRow::ProductId);
    if (good == call.tables.goods.end()) throw RefusePurchase(NotGenuine);

    std::vector<std::string>& orders = call.memory.Orders;
    if (std::ranges::find(orders, order) != orders.end()) throw RefusePurchase(AlreadyProcessed);
    orders.push_back(order);
    call.profile.IsPaying = 1;
    if (good->IsPack()) return GivePack(call, *good);
    Give(call, Currency::Diamond, good->Diamonds);
    return call.Balance(Currency::Diamond);
}

}  // namespace backend
