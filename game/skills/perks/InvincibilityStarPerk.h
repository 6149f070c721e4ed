// A bubble that makes its owner invincible. It switches on and off by itself; a revived hero has
// one for a moment.
#pragma once

#include "game/skills/perks/CloseCombatPerk.h"

class InvincibilityStarPerk : public ActivatedOnTimePerk {
public:
    static InvincibilityStarPerk* PlaceOn(PlayerBehavior& target);

    Ref<SceneObject> InvincibilityStar;  // the visible bubble; its animator warns of the end

    void EnablePerk() override;
    void DisablePerk() override;
    void ExtendDuration(float seconds);  // of the current activation and all later ones

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(Collider* other) override;
    void DoOnTrigger(Collider* other) override;

private:
    void Switch(bool isOn);

    float _durationReset = 2, _activationTimeReset = 10;
    float _extraDuration = 0;  // seconds
    Ref<Collider> _collider;
    bool _isActive = false;
};
