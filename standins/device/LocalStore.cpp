#include "standins/device/LocalStore.h"

#include <algorithm>

#include "engine/Content.h"
#include "engine/Crypto.h"
#include "engine/Describe.h"
#include "engine/Files.h"
#include "engine/Mailbox.h"
#include "engine/Saves.h"
#include "standins/device/DeviceStore.h"
#include "standins/device/LocalDevice.h"

DESCRIBE(LocalStore::Order, void, Id, Product)

static std::string File() {
    return DataFolder() + "/store/purchases.json";
}

// Returns the store's entry for a product. Live products share that of their development twin.
static const Json& ListingOf(std::string product) {
    static const Json none;
    if (product.ends_with("_live")) product.resize(product.size() - 5);
    const Json* list = Content::Read("store", "Products");
    return list ? (*list)["Products"][product] : none;
}

LocalStore::LocalStore(LocalDevice& device) : device(device), key(RandomBytes(32)) {}

void LocalStore::Initialize(std::vector<std::string> ids, StoreListener* newListener) {
    listener = newListener;
    products.clear();
    const Json* list = Content::Read("store", "Products");
    for (const std::string& id : ids)
        if (const std::string& price = ListingOf(id)["Price"].Text(); !price.empty())
            products.push_back(
                {id, price, (*list)["Sign"].Text() + price, (*list)["Currency"].Text()});
    try {
        unconfirmed.clear();
        LoadSave(File(), [&](const Json& json) {
            unconfirmed.clear();
            for (const Json& order : json["Purchases"].Items())
                ReadRecord(unconfirmed.emplace_back(), order);
        });
    } catch (const FileError& error) {
        return Notify([reason = std::string(error.what())](StoreListener& game) {
            game.OnInitializeFailed(reason);
        });
    }
    Notify([](StoreListener& game) { game.OnInitialized(); });
    for (const Order& order : unconfirmed) Deliver(order);
}

void LocalStore::Notify(std::function<void(StoreListener&)> callback) {
    Mailbox::Post([this, receiver = listener, callback = std::move(callback)] {
        if (receiver && receiver == listener) callback(*receiver);
    });
}

const StoreProduct* LocalStore::Find(const std::string& product) const {
    auto found = std::ranges::find(products, product, &StoreProduct::Id);
    return found != products.end() ? &*found : nullptr;
}

// ---- buying ----

void LocalStore::Purchase(const std::string& product) {
    using Answer = DeviceStore::Answer;
    const StoreProduct* offered = Find(product);
    std::string order = NewID();
    auto end = [=, this](Answer answer) {
        if (answer == Answer::Bought) return Deliver({order, product});
        auto reason = answer == Answer::Cancelled ? PurchaseFailureReason::Cancelled
                                                  : PurchaseFailureReason::Declined;
        Notify([=](StoreListener& game) { game.OnPurchaseFailed(product, reason); });
    };
    const Json& listing = ListingOf(product);
    DeviceStore* dialog = offered ? DeviceStore::Open({.picture = listing["Picture"].Text(),
                                                       .name = listing["Name"].Text(),
                                                       .price = offered->PriceText,
                                                       .pay =
                                                           [=, this] {
                                                               return SaveOrder({order, product});
                                                           },
                                                       .ended = end})
                                  : nullptr;
    if (!dialog)
        return Notify([=](StoreListener& game) {
            game.OnPurchaseFailed(product, PurchaseFailureReason::Unavailable);
        });
    std::optional<std::string> answer = device.ScriptedAnswer("OK");
    if (!answer) return;
    dialog->AutoAnswer(*answer == "OK"   ? Answer::Bought
                       : *answer == "NO" ? Answer::Failed
                                         : Answer::Cancelled,
                       device.options.answerTime);
}

bool LocalStore::SaveOrder(const Order& order) {
    unconfirmed.push_back(order);
    if (Write()) return true;
    unconfirmed.pop_back();
    return false;
}

// If the disk can't be written, the order is delivered again later, and the backend recognises it.
void LocalStore::Confirm(const std::string& transactionId) {
    if (std::erase_if(unconfirmed, [&](const Order& order) { return order.Id == transactionId; }))
        Write();
}

bool LocalStore::Write() const {
    return WriteSave(File(), {{"Purchases", WriteField(unconfirmed)}});
}

// ---- receipts ----

void LocalStore::Deliver(const Order& order) {
    const StoreProduct* product = Find(order.Product);
    if (!product) return;  // from the other build, live or development, which gets it later
    std::string data = Json{{"orderId", order.Id}, {"productId", order.Product}}.Write();
    Json payload{{"json", data}, {"signature", Sign(data)}};
    Json receipt{{"TransactionID", order.Id}, {"Payload", payload.Write()}};
    Notify([purchase = StorePurchase{*product, order.Id, receipt.Write()}](StoreListener& game) {
        game.ProcessPurchase(purchase);
    });
}

std::string LocalStore::Sign(const std::string& text) const {
    return ToBase64(DeriveKey(key, text, 1, 20));  // a single round is an HMAC
}

std::function<bool(const std::string&, const std::string&)> LocalStore::ReceiptCheck() const {
    return [this](const std::string& signedData, const std::string& signature) {
        return signature == Sign(signedData);
    };
}
