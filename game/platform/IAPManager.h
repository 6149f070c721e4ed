// What is bought for real money. It gives nothing itself: the backend looks at the store's receipt
// and credits the goods, and only then the store hears that the player has them. A purchase that
// this never reached, since the game ended before, comes again at the next start.
#pragma once

#include <map>
#include <optional>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/services/StoreService.h"
#include "game/backend/GamesparksManager.h"

struct ProductShopData {  // one thing to sell
    std::string Name;     // its short code
    int CurrencyAmountToGet = 0;
    std::string Description, Price;  // "€ 4.99"
};

struct GooglePurchaseData {  // the signed part of a receipt; texts are empty where it has none
    explicit GooglePurchaseData(const std::string& receipt);
    std::string inAppPurchaseData, inAppDataSignature;
};

class IAPManager : public Component, public StoreListener {
public:
    using ResponseHandler = GamesparksManager::ResponseHandler;
    static inline Ref<IAPManager> Instance;  // none before the player has signed in
    // An earlier run has paid for something, and ended before its goods were there.
    static inline Event<const BackendReply&> OnLatePurchase;

    static bool IsInitialized();  // the store answers
    // "VG_DIAMOND_PACK_1" as this build's store knows it.
    static std::string ShortCodeOf(const std::string& pack);

    void Init();  // asks for the goods and the store anew
    std::vector<ProductShopData> GenerateProductShopData() const;
    static std::optional<ProductShopData> FindProduct(const std::string& pack);
    const Json& GetPropertySet(const std::string& shortCode) const;  // null when there is none
    // The handler hears the backend's answer once the player has paid.
    void PurchaseVirtualGood(const std::string& shortCode, ResponseHandler callback);
    // A price in the smallest coins of its currency: 199 for "1.99". 0 for an unknown currency.
    int ConvertCurrency(const std::string& isoCode, const std::string& price) const;

    void OnInitialized() override;
    void OnInitializeFailed(const std::string& reason) override;
    void ProcessPurchase(const StorePurchase& purchase) override;
    void OnPurchaseFailed(const std::string& product, PurchaseFailureReason reason) override;

protected:
    void OnCreate() override;
    void OnDestroy() override;

private:
    struct Request {
        std::string product;
        ResponseHandler callback;
    };

    Routine Serve();
    Routine InitLater();
    void TakeGoods(const std::vector<VirtualGood>& goods);
    const VirtualGood* Find(const std::string& shortCode) const;
    void Validate(const StorePurchase& purchase, const ResponseHandler& callback);
    void TransactionResponse(const BackendReply& reply, const StorePurchase& purchase);
    void Confirm(const StorePurchase& purchase);

    std::vector<VirtualGood> _productData;
    std::map<std::string, int> ISO4217;  // the decimals of each currency
    bool _productInitialized = false;
    std::optional<Request> _request;  // for which the store's own dialog is open
    float pause = 0;                  // seconds before the store is asked once more
    RoutineHandle nextTry;
};
