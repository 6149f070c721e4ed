// Each player-side character's link to the other clients, and the mark by which enemies find whom
// to fight. What a hero's link sends arrives at that of its puppet.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "game/multiplayer/Observed.h"

class FakePlayer;
class HealthUI;
class NetworkView;
class PlayerBehavior;
class PlayerParameters;

class PlayerObservable : public Component, public Observed {
public:
    Ref<NetworkView> photonView;  // calls about the player go through it
    bool Shoot = false;           // the partner is shooting

    static void TellPartner(const char* call, const Values& values = {});  // about the own hero
    HealthUI* HealthBar() const { return _healthUI.Get(); }

    void WriteState(Values& state) const override;
    void ReadState(const Values& state) override;

    // Told by the other client, about the player whose puppet this is.
    void SetPlayerPosition(Vector3 position);
    void SendAttackSpeed(float attackSpeed, std::string weaponSound);
    void SetShoot(const Values& values);  // shooting, when, and the muzzle's angles with each shot
    void SendSkillEnum(int skill, int front, int diagonal, int side, int rear);
    void SendNameAndColorMultiplayerData(std::string name, int colorID);
    void MaxHPInstantiante(int viewId, Vector3 scale, float red, float green, float blue,
                           float alpha, std::string text, float animationSpeed);
    void SpinnerWheelRewardSkillEffect();
    void DoOnDeathRPC();
    void OnReviveRPC();
    // Its player is away, and back: enemies fight the puppet meanwhile, and that counts.
    void EnableFakePlayerTakeDamage();
    void DisableFakePlayerTakeDamage();
    void SendFakePlayerCurrentHP(int health);

    // Told by the other client, about the run.
    void InitializeLevelParameters();
    void SyncLittleGrasshopperCount();
    void ShowReviveScreen(int revives);  // the sender's hero is down, or it can help with so many
    void SendRequestForRevive();
    void SyncBothClickOnRevive();
    void RPCForReviveAFriend();
    void HideReviveScreen();
    void ShowDeathScreen();
    void EnableInvincibilityShield();
    void InstantiateInvincibilityStarFake();
    void ShowVictoryScreen();

protected:
    void OnCreate() override;
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Routine RegisterEnemies();
    void ShowName();

    Ref<PlayerParameters> _playerParameters;
    Ref<PlayerBehavior> _owner;
    Ref<FakePlayer> _fakePlayer;  // none on a hero
    bool _fakePlayerAlreadyDead = false;
    Ref<HealthUI> _healthUI;
    std::string _name;  // the partner's, once it has arrived
    int _colorID = 0;
    bool _nameSet = false;
};
