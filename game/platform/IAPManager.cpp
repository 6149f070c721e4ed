#include "game/platform/IAPManager.h"

#include <charconv>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Files.h"
#include "game/backend/DataLoader.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/GamesparksShortCodes.h"
#include "game/platform/AnalyticsManager.h"
#include "game/platform/TorvaneNative.h"
#include "game/services/GenericPopup.h"
#include "game/services/Loader.h"
#include "game/services/PopupManager.h"

DESCRIBE(IAPManager, Component)
DESCRIBE_ENUM(PurchaseFailureReason, Cancelled, Declined, Unavailable)

using Codes = GamesparksShortCodes;
using TorvaneNative::Native;

static void HideLoader() {
    if (Loader::Instance) Loader::Instance->DisableLoader();
}

// ---- Currencies ----

static int NumberIn(std::string_view digits) {
    int number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return number;
}

static std::string_view FindElement(std::string_view xml, const std::string& name) {
    size_t start = xml.find("<" + name + ">"), end = xml.find("</" + name + ">");
    if (start == xml.npos || end == xml.npos) return {};
    start += name.size() + 2;
    return xml.substr(start, end - start);
}

// Reads the official currency list in its published format.
static std::map<std::string, int> ReadCurrencies() {
    std::map<std::string, int> decimals;
    std::string xml = ReadFile(Content::Folder() + "/texts/iso_4217.xml").value_or("");
    for (std::string_view rest = xml; !rest.empty();) {
        size_t end = std::min(rest.find("</CcyNtry>"), rest.size() - 1) + 1;
        std::string_view code = FindElement(rest.substr(0, end), "Ccy");
        std::string_view units = FindElement(rest.substr(0, end), "CcyMnrUnts");
        if (!code.empty() && !units.empty()) decimals[std::string(code)] = NumberIn(units);
        rest.remove_prefix(end);
    }
    return decimals;
}

int IAPManager::ConvertCurrency(const std::string& isoCode, const std::string& price) const {
    auto decimals = ISO4217.find(isoCode);
    if (decimals == ISO4217.end()) {
        LogWarning("Failed to find currency for: ", isoCode);
        return 0;
    }
    size_t point = std::min(price.find('.'), price.size());
    std::string fraction = price.substr(std::min(point + 1, price.size()));
    fraction.resize(size_t(decimals->second), '0');
    return NumberIn(price.substr(0, point) + fraction);
}

// ---- Products ----

void IAPManager::OnCreate() {
    ISO4217 = ReadCurrencies();
    StartRoutine(InitEachSession());
}

void IAPManager::OnDestroy() {
    if (StoreService::Instance) StoreService::Instance->Close();
}

static bool IsPlayerReady() {
    return IsSignedIn() && DataLoader::DataLoadedSucessfully;
}

// The store starts over in each session, which also completes purchases left open in the last one.
Routine IAPManager::InitEachSession() {
    while (true) {
        co_await Until(&IsPlayerReady);
        Instance = this;
        Init();
        co_await Until([] { return !IsPlayerReady(); });
    }
}

void IAPManager::Init() {
    StopRoutine(retryRoutine);
    _productInitialized = false;
    _productData.clear();
    BackendService::Instance->ListGoods(
        [self = Ref(this)](const BackendReply& reply, const std::vector<VirtualGood>& goods) {
            if (reply.HasErrors) return LogError("<color=red>", reply.Errors.Write(), "</color>");
            if (self) self->OnGoodsListed(goods);
        });
}

void IAPManager::OnGoodsListed(const std::vector<VirtualGood>& goods) {
    bool isLive = Native::GetConfiguration("gamesparks_project") == "live";
    std::vector<std::string> products;
    for (const VirtualGood& good : goods) {
        if (!Find(good.ShortCode)) _productData.push_back(good);
        bool isForLive = good.ShortCode.find("LIVE") != std::string::npos;
        if (good.GooglePlayProductId.empty() || isForLive != isLive) continue;
        products.push_back(good.GooglePlayProductId);
        LogInfo("<color=green>Product with id: ", good.GooglePlayProductId, " added</color>");
    }
    if (StoreService::Instance) StoreService::Instance->Initialize(std::move(products), this);
}

void IAPManager::OnInitialized() {
    _productInitialized = true;
    retryDelay = 0;
    LogInfo("<color=green>IAPManager Shop Initialized");
}

void IAPManager::OnInitializeFailed(const std::string& reason) {
    LogError("<color=red>IAPManager Initilization FAILED ", reason, " </color>");
    _productInitialized = false;
    retryRoutine = StartRoutine(RetryInit());
}

Routine IAPManager::RetryInit() {
    retryDelay = std::clamp(2 * retryDelay, 1.0f, 60.0f);
    co_await RealSeconds(retryDelay);
    Init();
}

bool IAPManager::IsInitialized() {
    return Instance && Instance->_productInitialized && BackendService::Instance->IsSignedIn();
}

std::string IAPManager::ShortCodeOf(const std::string& pack) {
    return Native::GetPackageName() == TorvaneNative::LiveApplication ? pack + "_LIVE" : pack;
}

const VirtualGood* IAPManager::Find(const std::string& shortCode) const {
    auto good = std::ranges::find(_productData, shortCode, &VirtualGood::ShortCode);
    return good != _productData.end() ? &*good : nullptr;
}

const Json& IAPManager::GetPropertySet(const std::string& shortCode) const {
    static const Json none;
    const VirtualGood* good = Find(shortCode);
    if (!good) LogInfo("PRODUCT DATA DOES NOT CONTAIN KEY ", shortCode);
    return good ? good->PropertySet : none;
}

std::vector<ProductShopData> IAPManager::GenerateProductShopData() const {
    std::vector<ProductShopData> rows;
    for (const VirtualGood& good : _productData) {
        if (good.Type == "CURRENCY" && good.Currency1Cost && !good.Description.empty()) {
            if (!_productInitialized) continue;
            const StoreProduct* product = StoreService::Instance->Find(good.GooglePlayProductId);
            rows.push_back({good.ShortCode, int(*good.Currency1Cost), good.Description,
                            product ? product->PriceText : ""});
        } else if (!good.PropertySet.IsNull()) {
            rows.push_back({good.ShortCode, good.PropertySet[good.ShortCode]["Quantity"].Int(),
                            good.Description, good.Currency1Cost ? Text(*good.Currency1Cost) : ""});
        }
    }
    return rows;
}

std::optional<ProductShopData> IAPManager::FindProduct(const std::string& pack) {
    if (!Instance) return {};
    std::string shortCode = ShortCodeOf(pack);
    for (ProductShopData& row : Instance->GenerateProductShopData())
        if (row.Name == shortCode) return std::move(row);
    return {};
}

// ---- Buying ----

static void Refuse(const char* reason) {
    HideLoader();
    LogError(reason);
    if (PopupManager::Instance) return PopupManager::Instance->ShowConnectionLostNotification();
    InsufficientTextInGame::ShowMessage("Connection_Lost");
}

void IAPManager::PurchaseVirtualGood(const std::string& shortCode, ResponseHandler callback) {
    static constexpr const char* kind = "STORE";
    if (GamesparksCommonRequests::IsBuying(kind)) return;
    if (!IsInitialized() || !GamesparksManager::CanSend())
        return Refuse("BuyProductID FAIL. Not initialized.");
    const VirtualGood* good = Find(shortCode);
    if (!good || !StoreService::Instance->Find(good->GooglePlayProductId))
        return Refuse(
            "BuyProductID: FAIL. Not purchasing product, either is not found or is not "
            "available for purchase");
    LogInfo("Purchasing product asychronously: '", good->GooglePlayProductId, "'");
    _request = {good->GooglePlayProductId,
                GamesparksCommonRequests::BeginPurchase(kind, std::move(callback))};
    StoreService::Instance->Purchase(good->GooglePlayProductId);
}

void IAPManager::OnPurchaseFailed(const std::string&, PurchaseFailureReason reason) {
    _request.reset();
    HideLoader();
    LogInfo("<color=red>PURCHASE FAILED ", NameOf(reason), " </color>");
}

void IAPManager::ProcessPurchase(const StorePurchase& purchase) {
    LogInfo("Processing purchase");
    ResponseHandler callback = [](const BackendReply& reply) { OnLatePurchase.Raise(reply); };
    if (_request && _request->product == purchase.Product.Id) {
        callback = std::move(_request->callback);
        _request.reset();
    }
    GamesparksManager::RunWhenOnline([self = Ref(this), purchase, callback] {
        if (self) self->Validate(purchase, callback);
    });
}

// ---- Receipts ----

static Json ParseOrNull(const std::string& text) {
    try {
        return Json::Parse(text);
    } catch (const JsonError&) {
        return {};
    }
}

GooglePurchaseData::GooglePurchaseData(const std::string& receipt) {
    Json payload = ParseOrNull(ParseOrNull(receipt)["Payload"].Text());
    inAppPurchaseData = payload["json"].Text();
    inAppDataSignature = payload["signature"].Text();
}

static Json ReceiptOf(const StorePurchase& purchase, int subUnitPrice) {
    GooglePurchaseData data(purchase.Receipt);
    Json receipt = ParseOrNull(purchase.Receipt);
    Json metadata{{"currencyCode", purchase.Product.Currency},
                  {"receiptPayload", receipt.Has("Payload") ? receipt["Payload"] : "No Payload"},
                  {"signature", data.inAppDataSignature},
                  {"signedData", data.inAppPurchaseData},
                  {"subUnitPrice", subUnitPrice},
                  {"TransactionID", purchase.TransactionId}};
    return {{"PRODUCT_METADATA", metadata.Write()}, {"PLATFORM", Native::GetPlatformName()}};
}

void IAPManager::Validate(const StorePurchase& purchase, const ResponseHandler& callback) {
    auto answered = [self = Ref(this), purchase, callback](const BackendReply& reply) {
        callback(reply);
        if (self) self->TransactionResponse(reply, purchase);
    };
    ResponseHandler handler =
        GamesparksCommonRequests::BeginPurchase(purchase.TransactionId, answered);
    if (!handler) return;  // the store has reported it twice
    int price = ConvertCurrency(purchase.Product.Currency, purchase.Product.Price);
    GamesparksManager::Instance.LogEventRequest("TRANSACTION", Codes::E_DATA,
                                                ReceiptOf(purchase, price), handler);
}

void IAPManager::TransactionResponse(const BackendReply& reply, const StorePurchase& purchase) {
    constexpr int alreadyProcessed = 5;
    if (!reply.HasErrors) return Confirm(purchase);
    LogError("<color=red>TransactionError ", reply.Errors.Write(), "</color>");
    HideLoader();
    if (reply.Errors["ERROR"]["verificationError"].Int() == alreadyProcessed) Confirm(purchase);
}

void IAPManager::Confirm(const StorePurchase& purchase) {
    using SinkSources = std::vector<AnalyticsHelperClasses::SinkSource>;
    StoreService::Instance->Confirm(purchase.TransactionId);
    const auto& [id, price, priceText, currency] = purchase.Product;
    std::string name = "iap_" + id;
    std::ranges::replace(name, '.', '_');
    SinkSources sink{{"money", id, price, currency}}, source{{"gem_pack", id, "", "unit"}};
    AnalyticsManager::LogEvent(name,
                               {{"af_currency", currency},
                                {"af_revenue", price},
                                {"revenue", price},
                                {"currency", currency},
                                {"product_id", id},
                                {"product_type", "Consumable"},
                                {"sink", WriteField(sink).Write()},
                                {"source", WriteField(source).Write()}},
                               false);
}
