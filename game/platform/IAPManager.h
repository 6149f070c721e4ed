// Purchases for real money. Grants nothing itself: the backend checks the store's receipt and
// credits the goods, and only then is the purchase confirmed to the store. If the game ends before
// that, the store reports the purchase again at the next start.
#pragma once

#include <map>
#include <optional>

#include "engine/Component.h"
#include "engine/Event.h"
#include "engine/services/StoreService.h"
#include "game/backend/GamesparksManager.h"

struct ProductShopData {  // one product for sale
    std::string Name;     // its short code
    int CurrencyAmountToGet = 0;
    std::string Description, Price;  // "€ 4.99"
};

struct GooglePurchaseData {  // the signed part of a receipt; strings are empty if it has none
    explicit GooglePurchaseData(const std::string& receipt);
    std::string inAppPurchaseData, inAppDataSignature;
};

class IAPManager : public Component, public StoreListener {
public:
    using ResponseHandler = GamesparksManager::ResponseHandler;
    static inline Ref<IAPManager> Instance;  // null until the player is signed in
    // Raised for a purchase paid in an earlier session, which ended before the goods were credited.
    static inline Event<const BackendReply&> OnLatePurchase;

    static bool IsInitialized();  // the store is ready
    // Returns what this build's store calls a pack such as "VG_DIAMOND_PACK_1".
    static std::string ShortCodeOf(const std::string& pack);

    void Init();  // queries the goods and the store again
    std::vector<ProductShopData> GenerateProductShopData() const;
    static std::optional<ProductShopData> FindProduct(const std::string& pack);
    const Json& GetPropertySet(const std::string& shortCode) const;  // null if there is none
    // The handler receives the backend's reply once the player has paid.
    void PurchaseVirtualGood(const std::string& shortCode, ResponseHandler callback);
    // Returns a price in the currency's smallest unit: 199 for "1.99", 0 for unknown currencies.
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

    Routine InitEachSession();
    Routine RetryInit();
    void OnGoodsListed(const std::vector<VirtualGood>& goods);
    const VirtualGood* Find(const std::string& shortCode) const;
    void Validate(const StorePurchase& purchase, const ResponseHandler& callback);
    void TransactionResponse(const BackendReply& reply, const StorePurchase& purchase);
    void Confirm(const StorePurchase& purchase);

    std::vector<VirtualGood> _productData;
    std::map<std::string, int> ISO4217;  // decimal places of each currency
    bool _productInitialized = false;
    std::optional<Request> _request;  // set while the store's own dialog is open
    float retryDelay = 0;             // seconds until the store is tried again
    RoutineHandle retryRoutine;
};
