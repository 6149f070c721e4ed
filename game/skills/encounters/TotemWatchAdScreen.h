// Offers more health or a stronger weapon for a video; which of them is decided at random, once. If
// there is no video, the player is healed or gets the stronger weapon for free.
#pragma once

#include <memory>
#include <optional>

#include "engine/Component.h"
#include "engine/Object.h"

class Label;
class MaxHP;
class WeaponPower;

class TotemWatchAdScreen : public Component {
public:
    static inline Ref<TotemWatchAdScreen> Instance;
    std::optional<int> ChanseForSkill;  // 1 health, 0 attack

    void OnAdWatchButtonClick();
    void OnClosePopupButtonClick();
    void OnMaxHPButtonClick();
    void OnAttackButtonClick();

    // Shows the gain, after the video has been watched.
    void PlayAnimAfterReward() const;
    static void DestroyWatchAdPrefab();
    void OfferGift(bool isOffered);  // for free, without a video

protected:
    void OnCreate() override;

private:
    void ShowOffer();
    float Increase() const;
    bool Close();

    Ref<SceneObject> _maxHPIcon, _attackIcon;
    Ref<SceneObject> freeHealth, freeAttack;  // buttons
    Ref<Label> _amountText, _nameText;

    std::shared_ptr<WeaponPower> _weaponPower;
    std::shared_ptr<MaxHP> _maxHP;
};
