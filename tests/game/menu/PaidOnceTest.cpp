// However fast the player taps, and whenever the game closes, nothing is paid for twice or without
// being delivered.
#include "game/economy/gifts/FreeEnergyPopup.h"
#include "game/economy/shop/MissingCurrency.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/equipment/FuseScreen.h"
#include "tests/NotifyingDisk.h"
#include "tests/ParallelRunner.h"
#include "tests/game/menu/Walker.h"

using GamesparksData::PlayerData;

namespace {
using Wealth = std::map<std::string, int>;

Json Player(const std::string& folder) {
    Json player = Json::Parse(*ReadFile(folder + "/backend/player.json"), folder);
    player.Remove("Checksum");
    return player;
}
void Store(const Json& player, const std::string& folder) {
    REQUIRE(WriteFile(folder + "/backend/player.json", player.Write()));
}

int Sum(const Json& list, const char* field) {
    int sum = 0;
    for (const Json& item : list.Items()) sum += item[field].Int();
    return sum;
}

Wealth WealthIn(const std::string& folder) {
    Json player = Player(folder);
    const Json& profile = player["Profile"];
    Wealth wealth{{"experience", int(profile["CurrentXP"].Int())},
                  {"items", int(profile["Inventory"].Size())},
                  {"levels of items", Sum(profile["Inventory"], "Level")},
                  {"blueprints", Sum(profile["Scrolls"], "Count")},
                  {"keys", Sum(profile["CrateKeys"], "Amount")},
                  {"talents", Sum(profile["AcquiredTalents"], "Level")},
                  {"challenges", Sum(profile["DailyChallengeStatus"], "RemainingAmount")}};
    for (auto& [currency, amount] : player["Balances"].Members()) wealth[currency] = amount.Int();
    return wealth;
}

std::string Change(const Wealth& before, const Wealth& after) {
    std::string text;
    for (auto& [what, amount] : after)
        if (int change = amount - before.at(what)) text += Text(" ", change, " ", what);
    return text.empty() ? " nothing" : text;
}

void Copy(const std::string& from, const std::string& to) {
    std::filesystem::remove_all(to);
    std::filesystem::copy(from, to, std::filesystem::copy_options::recursive);
}

// A player who can afford everything, with a gift and all of the day's quests ready to collect.
class Payer : public Walker {
public:
    Payer() {
        Json player = Player(folder);
        player["Balances"] = {{"currency1", 9000},
                              {"currency2", 90000},
                              {"currency3", 16},
                              {"currency4", 3},
                              {"currency5", 3}};
        Json& profile = player["Profile"];
        profile["AccountCreated"] = 1'700'000'000'000;
        profile["DailyGiftData"]["RewardUnlockStatus"].Items()[2] = 1;
        Json& quests = profile["DailyQuestProgress"];
        for (Json& quest : quests["DailyQuestStatus"].Items()) quest["DailyQuestStatus"] = 1;
        for (Json& chest : quests["ProgressBarStatus"].Items()) chest["Status"] = 1;
        Store(player, folder);
        REQUIRE(RestartGame(folder) == "");
    }

    // Tries a button that is on the screen. Runs in other processes, so this menu stays as it is.
    void Try(Button& button) {
        std::string name = PathOf(*button.object);
        if (paying.contains(name) || ++tries[name] > 2) return;
        std::filesystem::remove_all(sandboxFolder);
        std::filesystem::create_directory(sandboxFolder);
        ParallelRunner once;
        once.Add([&] { return PressInSandbox(button, "once", 1); });
        std::string found = once.Run();
        int snapshots = 0;
        while (std::filesystem::exists(Snapshot(snapshots))) ++snapshots;
        if (found.empty() && WealthIn(Snapshot(0)) != WealthIn(Snapshot(snapshots - 1))) {
            paying.insert(name);
            found = FaultsOf(button, snapshots);
        }
        if (!found.empty()) faults += name + ":\n" + found;
    }

    std::string faults;
    std::set<std::string> paying;  // buttons that cost or give something

private:
    std::string FaultsOf(Button& button, int snapshots) {
        Wealth before = WealthIn(Snapshot(0)), after = WealthIn(Snapshot(snapshots - 1));
        Wealth tooLittle = before;
        for (auto& [what, amount] : tooLittle)
            if (what.starts_with("currency") && after[what] < amount) amount -= after[what] + 1;

        ParallelRunner others;
        others.Add([&] { return PressInSandbox(button, "twice", 2); });
        others.Add([&] { return PressInSandbox(button, "poor", 1, tooLittle); });
        for (int snapshot = 0; snapshot < snapshots; ++snapshot)
            others.Add([this, snapshot] { return RestartGame(Snapshot(snapshot)); });
        std::string found = others.Run();
        if (!found.empty()) return found;

        Wealth twice = WealthIn(sandboxFolder + "/twice"), poor = WealthIn(sandboxFolder + "/poor");
        if (twice != after)
            found += Text("once it brings", Change(before, after), ", twice", Change(before, twice),
                          "\n");
        if (tooLittle != before && poor != tooLittle)
            found += Text("with too little it brings", Change(tooLittle, poor), "\n");
        before = WealthIn(Snapshot(0)), after = WealthIn(Snapshot(snapshots - 1));
        for (int snapshot = 0; snapshot < snapshots; ++snapshot) {
            Wealth kept = WealthIn(Snapshot(snapshot));
            if (kept != before && kept != after)
                found += Text("it brings", Change(before, after), ", but", Change(before, kept),
                              " when the game ends meanwhile\n");
        }
        return found;
    }

    // Copies of the player's files: one from before the press, and one for each time a file
    // changed.
    std::string Snapshot(int number) const { return Text(sandboxFolder, "/moment", number); }

    // Presses the button with a copy of the player's files and a separate backend.
    std::string PressInSandbox(Button& button, const char* name, int times,
                               const Wealth& balances = {}) {
        Copy(folder, Text(sandboxFolder, "/", name));
        folder = Text(sandboxFolder, "/", name);
        SetDataFolder(folder);
        Json player = Player(folder);
        for (auto& [currency, amount] : player["Balances"].Members())
            if (!balances.empty()) amount = balances.at(currency);
        Store(player, folder);
        GamesparksData::UserData::CopyCurrencies(player["Balances"]);
        StartBackend();
        backend->SignInDevice({}, [](const BackendReply&) {});
        AdvanceFrames(2);

        int snapshots = 0;
        auto takeSnapshot = [&] {
            if (times == 1 && balances.empty()) Copy(folder, Snapshot(snapshots++));
        };
        takeSnapshot();
        {
            NotifyingDisk disk(takeSnapshot);
            for (int i = 0; i < times; ++i) button.Click();
            AdvanceFrames(300);
        }
        // If the game closes while a run is starting, it resumes that run, without any unpaid
        // power-ups. So the states in between are not checked.
        if (Scenes::ActiveName() != "MenuScene")
            while (snapshots > 2) {
                std::filesystem::remove_all(Snapshot(snapshots - 2));
                std::filesystem::rename(Snapshot(snapshots - 1), Snapshot(snapshots - 2));
                --snapshots;
            }
        return "";
    }

    std::string RestartGame(const std::string& files) {
        folder = files;
        Restart();
        if (!ReachMenu()) return "the menu is not reached again\n";
        AdvanceFrames(60);
        return "";
    }

    std::map<std::string, int> tries;
    const std::string sandboxFolder = TestFolder() + "/tries";
};

void PrepareFuse() {
    ScreenScroll::Instance->SwipeOnButtonClickInstant(1);
    EquipmentScreen::Instance->ShowFuseScreen(true);
    for (int i = 0; i < 3; ++i)
        for (auto* tile :
             FuseScreen::Instance->object->FindChild("Bag")->GetAllInChildren<FuseItemSlot>())
            if (tile->item->ID == 110) {
                tile->object->Get<Button>()->Click();
                break;
            }
}
}  // namespace

TEST_CASE_FIXTURE(Payer,
                  "Every button that costs or gives something does so exactly once or not at all") {
    // Screens that random presses rarely reach.
    for (void (*open)() : std::initializer_list<void (*)()>{
             [] { Scenes::FindFirst<FreeEnergyPopup>(true)->ShowPopup(); },
             [] { EnsureCanPay(CurrencyType::Coins, PlayerData.Coins + 100); },
             [] { EnsureCanPay(CurrencyType::Ticket, PlayerData.Tickets + 1); },
             [] { PopupManager::Instance->ShowPopup("StarterPackPopup"); }, PrepareFuse}) {
        PopupManager::Instance->HideAllPopups();
        AdvanceFrames(60);
        open();
        AdvanceFrames(60);
        for (Button* button : FindPressableButtons()) Try(*button);
    }
    for (int i = 0; i < 500; ++i) {
        Button& button = Choose();
        Try(button);
        Press(button);
        if (paying.contains(pressed)) AdvanceFrames(300);  // some take a while
    }
    CHECK(faults == "");
    CHECK(paying.size() > 35);
}
