// Whatever a button of the menu buys, takes or gives, a hasty finger gets it once.
#include "engine/canvas/Button.h"
#include "game/backend/GamesparksCommonRequests.h"
#include "game/economy/rewards/GenericRewardManager.h"
#include "game/menu/ScreenScroll.h"
#include "tests/game/menu/Menu.h"

using GamesparksData::PlayerData;

namespace {
class HastyMenu : public Menu {
public:
    explicit HastyMenu(bool isRich) : isRich(isRich) { FillPockets(); }

    // All pages and popups, but what is for the game's makers.
    static std::vector<std::string> Places() {
        std::vector<std::string> places;
        for (int page = 0; page < 5; ++page)
            if (ScreenScroll::Instance->IsOpen(page))
                places.push_back(ScreenScroll::Instance->Screen(page)->name);
        for (SceneObject* popup : Scenes::Find("Popups")->FindChild("All")->Children())
            if (popup->name != "CheatPopup") places.push_back(popup->name);
        return places;
    }
    // Its buttons as they are now: some come only when it opens.
    std::vector<Button*> Open(const std::string& place) {
        if (Scenes::ActiveName() != "MenuScene") StartAgain();  // a button has led away
        PopupManager::Instance->HideAllPopups();
        if (PopupManager::Instance->Has(place)) PopupManager::Instance->ShowPopup(place);
        for (int page = 0; page < 5; ++page)
            if (ScreenScroll::Instance->Screen(page)->name == place)
                ScreenScroll::Instance->SwipeOnButtonClickInstant(page);
        AdvanceFrames(5);
        return Scenes::Find(place)->GetAllInChildren<Button>();
    }
    // What two taps in one frame have asked the backend for twice.
    std::string PressTwice(Button& button) {
        std::string name = button.object->Parent()->name + "/" + button.object->name;
        backend->isSlow = true;
        size_t before = backend->exchanges.size();
        for (int tap = 0; tap < 2; ++tap) button.Click();
        AdvanceFrames(10);
        std::set<std::string> asked;
        std::string twice;
        for (size_t i = before; i < backend->exchanges.size(); ++i) {
            const std::string& event = backend->exchanges[i].event;
            if (!asked.insert(event).second && event != "CHANGE_DISPLAYNAME_COLOR")
                twice += name + ": " + event + "\n";
        }
        requests += asked.size();
        backend->isSlow = false;
        backend->LetAnswersGo();
        AdvanceFrames(100);
        return twice;
    }
    void StartAgain() {
        Restart();
        REQUIRE(ReachMenu());
        AdvanceFrames(40);
    }
    static std::vector<int> Wealth() {
        return {PlayerData.Diamonds, PlayerData.Coins, PlayerData.ReviveRunes, PlayerData.Tickets,
                int(PlayerData.Inventory.size())};
    }
    size_t requests = 0;

private:
    void FillPockets() {
        using Money = GamesparksCommonRequests;
        auto take = GamesparksData::UserData::CreditDebitCurrencyResponse;
        if (isRich) {
            backend->Connect("Preview", "");  // where one may cheat
            for (auto type : {GenericRewardType::CommonChestKey, GenericRewardType::EpicCrateKey})
                GenericRewardManager::Instance->GiveReward(type, 1, "CHEAT");
            Money::CreditCurrency(CurrencyType::Diamond, 90000, "CHEAT", take);
            Money::CreditCurrency(CurrencyType::Coins, 900000, "CHEAT", take);
        } else {
            Money::DebitCurrency(CurrencyType::Diamond, PlayerData.Diamonds, "", take);
            Money::DebitCurrency(CurrencyType::Coins, PlayerData.Coins, "", take);
        }
        AdvanceFrames(5);
    }

    const bool isRich;
};
}  // namespace

TEST_CASE("Two quick taps on a button of the menu ask for nothing twice, and lose nothing") {
    for (bool isRich : {true, false}) {
        HastyMenu menu(isRich);
        std::string faults;
        for (const std::string& place : menu.Places()) {
            for (size_t number = 0;; ++number) {
                auto buttons = menu.Open(place);
                if (number >= buttons.size()) break;
                if (buttons[number]->isInteractable) faults += menu.PressTwice(*buttons[number]);
            }
        }
        CHECK(faults == "");
        CHECK(menu.requests > 10);
        auto wealth = menu.Wealth();
        menu.StartAgain();
        CHECK(menu.Wealth() == wealth);  // what was seen is what he has
    }
}
