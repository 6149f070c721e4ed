// Crates and coins bought with diamonds, crate keys, and the free crates that come every few hours.
#include <algorithm>

#include "engine/Describe.h"
#include "standins/backend/Events.h"
#include "standins/backend/Inventory.h"
#include "standins/backend/Wallet.h"

namespace backend {

static Crate CrateOf(const Fields& fields, const char* key) {
    int number = fields.Int(key);
    if (number != int(Crate::Common) && number != int(Crate::Epic)) throw Refusal("UNKNOWN CRATE");
    return Crate(number);
}

// When the countdown to the next free crate started; None while a free crate is waiting.
static int64_t& TimerOf(Profile& profile, Crate crate) {
    return crate == Crate::Common ? profile.CommonCrateRewardTimerStarted
                                  : profile.EpicCrateRewardTimerStarted;
}
static int64_t& ReminderOf(Profile& profile, Crate crate) {
    return crate == Crate::Common ? profile.CommonCrateNotificationTime
                                  : profile.EpicCrateNotificationTime;
}

static int& KeysOf(Profile& profile, Crate crate) {
    auto keys = std::ranges::find(profile.CrateKeys, int(crate), &KeyCount::CrateType);
    return keys != profile.CrateKeys.end() ? keys->Amount
                                           : profile.CrateKeys.emplace_back(int(crate), 0).Amount;
}

static void SpendDiamonds(Call& call, int price) {
    int& diamonds = call.Balance(Currency::Diamond);
    // The client checks for an object with exactly this key.
    if (diamonds < price)
        throw Refusal(Json({{"ERROR", Json({{"currency1", "INSUFFICIENT_CURRENCY"}})}}));
    diamonds -= price;
}

static void SpendKey(Call& call, Crate crate) {
    int& keys = KeysOf(call.profile, crate);
    int64_t& timer = TimerOf(call.profile, crate);
    bool isFreeCrateWaiting = timer == None;
    if (keys == 0 && !isFreeCrateWaiting)
        throw Refusal(Json({{"ERROR", Json({{"key", "NO KEY"}})}}));
    if (keys > 0) --keys;
    if (!isFreeCrateWaiting) return;
    timer = call.now;
    ReminderOf(call.profile, crate) = None;
}

static Json BuyCrate(Call& call, Crate crate) {
    StoredItem item = AddItem(call, crate == Crate::Common ? RollCommon(call) : RollEpic(call));
    return {{"ITEM", WriteRecord(item)},
            {"CURRENCIES", call.Balances()},
            {"KEYS", WriteField(call.profile.CrateKeys)},
            {"CommonCrateRewardTimerStarted", call.profile.CommonCrateRewardTimerStarted},
            {"EpicCrateRewardTimerStarted", call.profile.EpicCrateRewardTimerStarted},
            {"ServerTime", call.now},
            {"CrateType", int(crate)}};
}

static Json BuyEpicCratePack(Call& call) {
    SpendDiamonds(call, call.tables.settings.EpicCratePackPrice);
    Json items = Json::NewList();
    for (int i = 0; i < 10; ++i) items.Add(WriteRecord(AddItem(call, RollEpic(call))));
    return {{"ITEMS", items}, {"CURRENCIES", call.Balances()}};
}

static Json BuyCoins(Call& call, int pack) {
    const CoinPackRow* row = Find(call.tables.settings.CoinPacks, &CoinPackRow::CoinPack, pack);
    if (!row) throw Refusal(Json({{"ERROR", Json({{"good", "UNKNOWN"}})}}));
    SpendDiamonds(call, row->Price);
    Give(call, Currency::Coins, row->Value);
    return {{"CURRENCIES", call.Balances()}, {"QUANTITY", row->Value}};
}

Json BuyVirtualGood(Call& call) {
    const SettingsTable& settings = call.tables.settings;
    struct CratePrice {
        std::string_view shortCode;
        Crate crate;
        int diamonds;
    };
    const CratePrice prices[] = {{"VG_COMMON_CRATE", Crate::Common, settings.CommonCratePrice},
                                 {"VG_COMMON_CRATE_2", Crate::Common, settings.CommonCratePrice_2},
                                 {"VG_EPIC_CRATE", Crate::Epic, settings.EpicCratePrice},
                                 {"VG_EPIC_CRATE_2", Crate::Epic, settings.EpicCratePrice_2},
                                 {"VG_EPIC_CRATE_3", Crate::Epic, settings.EpicCratePrice_3}};
    std::string good = call.attribute.Map("DATA").Text("VG_SHORT_CODE");
    for (const CratePrice& price : prices) {
        if (good != price.shortCode) continue;
        SpendDiamonds(call, price.diamonds);
        return BuyCrate(call, price.crate);
    }
    for (Crate crate : {Crate::Common, Crate::Epic}) {
        if (good != (crate == Crate::Common ? "VG_COMMON_CRATE_KEY" : "VG_EPIC_CRATE_KEY"))
            continue;
        SpendKey(call, crate);
        return BuyCrate(call, crate);
    }
    if (good == "VG_EPIC_CRATE_PACK") return BuyEpicCratePack(call);
    if (good.starts_with("VG_COIN_PACK_") && good.size() == 14)
        return BuyCoins(call, good.back() - '0');
    throw Refusal(Json({{"ERROR", Json({{"good", "UNKNOWN"}})}}));
}

static Json KeyReply(const Call& call) {
    return {{"CommonTimer", call.profile.CommonCrateRewardTimerStarted},
            {"EpicTimer", call.profile.EpicCrateRewardTimerStarted},
            {"CrateKeys", WriteField(call.profile.CrateKeys)}};
}

// Sent when the countdown to a free crate ends, but also for every other reward that is a key. Only
// a finished countdown is stopped here; left running, it would keep crediting keys.
Json CreditCrateKey(Call& call) {
    Crate crate = CrateOf(call.attribute, "CRATE_TYPE");
    const SettingsTable& settings = call.tables.settings;
    int hours = crate == Crate::Common ? settings.CommonCrateRewardInHours
                                       : settings.EpicCrateRewardInHours;
    int64_t& timer = TimerOf(call.profile, crate);
    if (timer != None && call.IsDue(timer + hours * Hour)) timer = None;
    return CreditCrateKeyOnly(call);
}

Json CreditCrateKeyOnly(Call& call) {
    int& keys = KeysOf(call.profile, CrateOf(call.attribute, "CRATE_TYPE"));
    keys = AddClamped(keys, 1);
    return KeyReply(call);
}

Json SetCrateNotification(Call& call) {
    Fields data = call.attribute.Map("DATA");
    ReminderOf(call.profile, CrateOf(data, "CrateType")) = data.Int64("NotificationTime");
    return {};
}

}  // namespace backend
