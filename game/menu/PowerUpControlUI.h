// The popup before a run: three power-ups for gems, and the button that starts the run.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "game/skills/PowerUpConverter.h"

class CustomScreen;
class DescriptionController;
class Image;
class PriceTag;

// One of the offers. A tap selects it, another tap deselects it.
class PowerUpUI : public Component {
public:
    void SetData(const PowerUpInfo& powerUp, int price);

private:
    void OnPowerUpButtonClick();
    void Select(bool isSelected);

    Ref<Image> _powerUpImage;
    Ref<PriceTag> _price;
    std::vector<Ref<SceneObject>> _shownWhenSelected;

    PowerUps PowerUpEnum{};
    int _powerupPrice = 0;
    bool IsAlreadySelected = false;
};

class PowerUpControlUI : public Component {
public:
    static void ResetPowerups();  // after a run has started; the next opening offers others
    void ShowShop();              // when the player has too few gems

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;
    void CheckContent(ContentReport& report) const override;

private:
    void InitializeUI();
    static void PickOffers();
    Routine GoToShop();

    std::vector<Ref<PowerUpUI>> _powerUpsUI;
    Ref<DescriptionController> descriptions;
    Ref<CustomScreen> screen;

    static inline std::vector<int> _powerUpsToOffer;  // IDs, one from each tier
};
