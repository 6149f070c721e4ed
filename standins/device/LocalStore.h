// The store of a phone, without anybody who could take money: each purchase is a DeviceStore. What
// was bought waits on the disk until the game has confirmed it.
#pragma once

#include <functional>

#include "engine/services/StoreService.h"

class LocalDevice;

class LocalStore : public StoreService {
public:
    explicit LocalStore(LocalDevice& device);

    void Initialize(std::vector<std::string> products, StoreListener* listener) override;
    void Close() override { listener = nullptr; }
    const StoreProduct* Find(const std::string& product) const override;
    void Purchase(const std::string& product) override;
    void Confirm(const std::string& transactionId) override;

    // For the backend: whether this store has written a receipt.
    std::function<bool(const std::string& signedData, const std::string& signature)> ReceiptCheck()
        const;

    struct Order {
        std::string Id, Product;
    };

private:
    void Tell(std::function<void(StoreListener&)> news);
    void Deliver(const Order& order);
    bool Keep(const Order& order);
    bool Write() const;
    std::string Sign(const std::string& text) const;

    LocalDevice& device;
    StoreListener* listener = nullptr;
    std::vector<StoreProduct> products;
    std::vector<Order> waiting;  // paid, not confirmed
    const std::string key;       // receipts are written anew each time, so it needs no safe place
};
