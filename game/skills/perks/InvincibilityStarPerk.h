// A bubble in which nothing hurts. It comes and goes by itself; whoever gets up again has one for a
// moment.
#pragma once

#include "game/skills/perks/CloseCombatPerk.h"

class InvincibilityStarPerk : public ActivatedOnTimePerk {
public:
    static InvincibilityStarPerk* PlaceOn(PlayerBehavior& target);

    Ref<SceneObject> InvincibilityStar;  // what is seen; its animator warns of the end

    void EnablePerk() override;
    void DisablePerk() override;
    void Lengthen(float seconds);  // this time and from then on

protected:
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroy() override;
    void OnTriggerEnter(Collider* other) override;
    void DoOnTrigger(Collider* other) override;

private:
    void Switch(bool isOn);

    float _durationReset = 2, _activationTimeReset = 10;
    float _lengthenedBy = 0;  // seconds
    Ref<Collider> _collider;
    bool _isActive = false;
};
