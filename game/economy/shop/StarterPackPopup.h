// A one-time offer for beginners, for real money: shown first as a popup, then available in the
// shop for a limited time.
#pragma once

#include <optional>

#include "engine/Component.h"
#include "engine/Template.h"
#include "game/services/Timer.h"

struct BackendReply;
class Label;
class LootUI;

class StarterPackPopup : public Component {
public:
    static bool CheckForStarterPackPopup();  // opens it once, after a beginner's first few runs
    static bool IsInShop();  // the popup has been shown, and the offer is still open
    static void PurchaseResponse(const BackendReply& reply);

    void Init();
    void Open();  // from the shop, to show the contents
    void OnStarterPackClick();
    void OnXButtonClick();  // closes the popup and starts the countdown

protected:
    void OnEnable() override { Init(); }
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ShowContents();
    void ShowHero();
    Routine ShakeChest();

    std::string _vgShortCode = "VG_STARTER_PACK_1";
    Ref<SceneObject> _dizImage, _derovImage;  // the selected hero is shown
    Ref<Label> _personalizedText, _priceText;
    std::string _previousCharacterName;
    Ref<SceneObject> chest;
    Template<LootUI> tile;      // one for each item in the pack
    Ref<SceneObject> contents;  // holds the tiles
};

// Shows how long the offer is still available.
class StarterPackTimer : public Component {
public:
    void Init();

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFrame() override;

private:
    void End();

    Ref<Label> _timerText;
    Ref<SceneObject> sign;    // around the text; hidden while no countdown runs
    Ref<SceneObject> _offer;  // hidden when the time is up
    std::optional<Timer> _timer;
};
