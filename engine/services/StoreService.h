// The store where the player pays with real money. It remembers a purchase until the game confirms
// that the player has received the goods.
#pragma once

#include <string>
#include <vector>

struct StoreProduct {
    std::string Id;         // as the store knows it
    std::string Price;      // an exact decimal number, "4.99"
    std::string PriceText;  // formatted for the player, "€ 4.99"
    std::string Currency;   // its ISO 4217 code
};

struct StorePurchase {
    StoreProduct Product;
    std::string TransactionId;
    std::string Receipt;  // JSON, with the signed part in "Payload"
};

enum class PurchaseFailureReason { Cancelled, Declined, Unavailable };

// All callbacks come in a later frame, never from within the call that caused them.
class StoreListener {
public:
    virtual ~StoreListener() = default;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(const std::string& reason) = 0;
    // Called when a purchase has been paid for, and again after each start until it is confirmed.
    virtual void ProcessPurchase(const StorePurchase& purchase) = 0;
    virtual void OnPurchaseFailed(const std::string& product, PurchaseFailureReason reason) = 0;
};

class StoreService {
public:
    static inline StoreService* Instance = nullptr;  // set at startup

    virtual ~StoreService() = default;
    virtual void Initialize(std::vector<std::string> products, StoreListener* listener) = 0;
    virtual void Close() = 0;  // the listener is no longer called
    virtual const StoreProduct* Find(const std::string& product) const = 0;  // null: not for sale
    // One at a time. Ends with ProcessPurchase or OnPurchaseFailed.
    virtual void Purchase(const std::string& product) = 0;
    virtual void Confirm(const std::string& transactionId) = 0;  // the player has the goods
};
