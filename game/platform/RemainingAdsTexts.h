// Labels that show how many videos can still be watched today.
#pragma once

#include <string>

#include "engine/Component.h"

class Label;

class RemainingAdsText : public Component {
public:
    virtual void UpdateText() = 0;

protected:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { OnSceneLoaded({}); }  // most appear after the scene has loaded
    void OnSceneLoaded(const std::string&) { UpdateText(); }
    void Show(const std::string& text);  // only if the player is signed in

    Ref<Label> _adText;
};

class RemainingAdsCoinShopText : public RemainingAdsText {
public:
    void UpdateText() override;
};

class RemainingAdsTextEnergy : public RemainingAdsText {
public:
    void UpdateText() override;
};

class RemainingAdsMaterialsText : public RemainingAdsText {
public:
    void UpdateText() override;
};

class RemainingAdsStageWheelText : public RemainingAdsText {
public:
    void UpdateText() override;
};

class RemainingAdsSpinningWheelText : public RemainingAdsText {
public:
    void UpdateText() override;
};
