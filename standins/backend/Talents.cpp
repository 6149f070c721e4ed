// Talents. Each level costs more than the one before, whichever talent it is for.
#include <algorithm>

#include "engine/Describe.h"
#include "standins/backend/Events.h"
#include "standins/backend/Wallet.h"

namespace backend {

// IDs in the talent table, by the talent's number in the client's enumeration.
static constexpr int talentIds[] = {3, 2, 1, 4, 5, 6, 7, 8, 9, 12, 13, 14};

static int TalentOf(const Fields& data) {
    int talent = data.Int("TALENT_ENUM");
    if (talent < 0 || talent >= int(std::size(talentIds))) throw Refusal("UNKNOWN TALENT");
    return talent;
}

static void Pay(Call& call) {
    int levels = call.profile.TalentLevels();
    if (levels >= call.profile.Level) throw Refusal("ACCOUNT LEVEL TOO LOW");
    const TalentCostRow* cost = Find(call.tables.talentCosts, &TalentCostRow::Level, levels + 1);
    if (!cost) throw Refusal("ALL TALENTS BOUGHT");
    Take(call, Currency::Coins, cost->Price);
}

static Json Reply(Call& call) {
    return {{"AcquiredTalents", WriteField(call.profile.AcquiredTalents)},
            {"Coins", call.Balance(Currency::Coins)}};
}

Json AddTalent(Call& call) {
    Fields data = call.attribute.Map("TALENT_DATA");
    int talent = TalentOf(data);
    if (data.Int("TALENT_ID") != talentIds[talent]) throw Refusal("UNKNOWN TALENT");
    std::vector<OwnedTalent>& owned = call.profile.AcquiredTalents;
    if (std::ranges::find(owned, talent, &OwnedTalent::TalentEnum) != owned.end())
        return Reply(call);
    Pay(call);
    owned.push_back(
        {.TalentUI = {}, .TalentID = talentIds[talent], .TalentEnum = talent, .Level = 1});
    return Reply(call);
}

Json LevelUpTalent(Call& call) {
    int talent = TalentOf(call.attribute.Map("TALENT_DATA"));
    std::vector<OwnedTalent>& owned = call.profile.AcquiredTalents;
    auto found = std::ranges::find(owned, talent, &OwnedTalent::TalentEnum);
    if (found == owned.end()) throw Refusal("TALENT NOT OWNED");
    Pay(call);
    ++found->Level;
    return Reply(call);
}

Json SaveTalentLayout(Call& call) {
    std::vector<TalentPlace> layout;
    for (const Json& entry : call.attribute.List("LAYOUT_DATA")) {
        Fields place(entry);
        layout.push_back({place.Int("TalentEnum"), place.Int("TalentUIID")});
    }
    call.profile.TalentLayout = std::move(layout);
    return {};
}

}  // namespace backend
