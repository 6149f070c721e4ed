// The store in which the player pays with real money. It keeps what was paid for until the game has
// confirmed that the player has it.
#pragma once

#include <string>
#include <vector>

struct StoreProduct {
    std::string Id;         // as the store knows it
    std::string Price;      // an exact decimal number, "4.99"
    std::string PriceText;  // the same for the player, "€ 4.99"
    std::string Currency;   // its ISO 4217 code
};

struct StorePurchase {
    StoreProduct Product;
    std::string TransactionId;
    std::string Receipt;  // JSON, with the signed part in "Payload"
};

enum class PurchaseFailureReason { Cancelled, Declined, Unavailable };

// Everything is told in a later frame, never inside the call that asked for it.
class StoreListener {
public:
    virtual ~StoreListener() = default;
    virtual void OnInitialized() = 0;
    virtual void OnInitializeFailed(const std::string& reason) = 0;
    // Paid, by this purchase or by one that was never confirmed: those come after each start.
    virtual void ProcessPurchase(const StorePurchase& purchase) = 0;
    virtual void OnPurchaseFailed(const std::string& product, PurchaseFailureReason reason) = 0;
};

class StoreService {
public:
    static inline StoreService* Instance = nullptr;  // the program's start sets it

    virtual ~StoreService() = default;
    virtual void Initialize(std::vector<std::string> products, StoreListener* listener) = 0;
    virtual void Close() = 0;  // the listener hears no more
    virtual const StoreProduct* Find(const std::string& product) const = 0;  // null: not for sale
    // One at a time. Ends with ProcessPurchase or OnPurchaseFailed.
    virtual void Purchase(const std::string& product) = 0;
    virtual void Confirm(const std::string& transactionId) = 0;  // the player has it
};
