// Stands in for a phone's app store, without taking any money: each purchase opens a DeviceStore.
// Purchases stay on disk until the game has confirmed them.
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

    // For the backend: checks whether this store issued a receipt.
    std::function<bool(const std::string& signedData, const std::string& signature)> ReceiptCheck()
        const;

    struct Order {
        std::string Id, Product;
    };

private:
    void Notify(std::function<void(StoreListener&)> callback);
    void Deliver(const Order& order);
    bool SaveOrder(const Order& order);
    bool Write() const;
    std::string Sign(const std::string& text) const;

    LocalDevice& device;
    StoreListener* listener = nullptr;
    std::vector<StoreProduct> products;
    std::vector<Order> unconfirmed;  // paid, but not confirmed
    const std::string key;           // needn't be saved: receipts are signed again at each start
};
