// Offers once, for real money, what helps beginners: first as a popup, and from then on in the
// shop, for a while.
#pragma once

#include <optional>

#include "engine/Template.h"
#include "game/services/Timer.h"

struct BackendReply;
class Label;
class LootUI;

class StarterPackPopup : public Component {
public:
    static bool CheckForStarterPackPopup();  // opens once, when beginners know what it is for
    static bool IsInShop();                  // it has been turned down, and still waits there
    static void PurchaseResponse(const BackendReply& reply);

    void Init();
    void Open();  // from the shop: what is in it
    void OnStarterPackClick();
    void OnXButtonClick();  // from now on the time runs

protected:
    void OnEnable() override { Init(); }
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void ShowContents();
    void ShowHero();
    Routine ShakeChest();

    std::string _vgShortCode = "VG_STARTER_PACK_1";
    Ref<SceneObject> _dizImage, _derovImage;  // whoever is chosen
    Ref<Label> _personalizedText, _priceText;
    std::string _previousCharacterName;
    Ref<SceneObject> chest;
    Template<LootUI> tile;      // for each thing in the pack
    Ref<SceneObject> contents;  // where they stand
};

// How long the offer still stands.
class StarterPackTimer : public Component {
public:
    void Init();

protected:
    void OnEnable() override { Init(); }
    void OnFrame() override;

private:
    void End();

    Ref<Label> _timerText;
    Ref<SceneObject> sign;    // around the text; only while there is one
    Ref<SceneObject> _offer;  // goes when the time is over
    std::optional<Timer> _timer;
};
