// Offers, for a video, more health or a stronger weapon: chance decides once which of them. Whoever
// has no video is healed, or gets the attack for nothing.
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

    // The video has been watched: tells what follows. The totem is done with its work.
    void PlayAnimAfterReward() const;
    static void DestroyWatchAdPrefab();
    void OfferGift(bool isOffered);  // without a video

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
