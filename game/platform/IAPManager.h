// What is bought for real money. It gives nothing itself: the backend looks at the store's receipt,
// and credits what was paid.
#pragma once

#include "engine/Component.h"
#include "game/backend/GamesparksManager.h"

struct ProductShopData {  // one thing to sell
    std::string Name;     // its short code
    int CurrencyAmountToGet = 0;
    std::string Description, Price;  // "€ 4.99"
};

class IAPManager : public Component {
public:
    using ResponseHandler = GamesparksManager::ResponseHandler;
    static inline Ref<IAPManager> Instance;  // none before the player has signed in

    static bool IsInitialized() { return false; }  // the store answers
    // "VG_DIAMOND_PACK_1" as this build's store knows it.
    static std::string ShortCodeOf(const std::string& pack) { return pack; }

    std::vector<ProductShopData> GenerateProductShopData() const { return {}; }
    // The handler hears the backend's answer once the player has paid.
    void PurchaseVirtualGood(const std::string&, ResponseHandler) {}
    void Init() {}  // asks for the goods and the store anew
};
