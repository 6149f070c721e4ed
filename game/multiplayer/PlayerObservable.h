// Links a character on the player's side to the other clients, and marks it as a target for
// enemies. Remote calls made on a hero run on his puppet.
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
    Ref<NetworkView> photonView;  // used for calls about the player
    bool Shoot = false;           // the partner is shooting

    static void NotifyPartner(const char* call, const Values& values = {});  // about the local hero
    HealthUI* HealthBar() const { return _healthUI.Get(); }

    void WriteState(Values& state) const override;
    void ReadState(const Values& state) override;

    // Called by the other client, about the player whose puppet this is.
    void SetPlayerPosition(Vector3 position);
    void SendAttackSpeed(float attackSpeed, std::string weaponSound);
    void SetShoot(const Values& values);  // whether shooting, the time, optionally muzzle angles
    void SendSkillEnum(int skill, int front, int diagonal, int side, int rear);
    void SendNameAndColorMultiplayerData(std::string name, int colorID);
    void MaxHPInstantiante(int viewId, Vector3 scale, float red, float green, float blue,
                           float alpha, std::string text, float animationSpeed);
    void SpinnerWheelRewardSkillEffect();
    void DoOnDeathRPC();
    void OnReviveRPC();
    // The player has minimised the game, or is back. Meanwhile enemies fight the puppet, and the
    // damage counts.
    void EnableFakePlayerTakeDamage();
    void DisableFakePlayerTakeDamage();
    void SendFakePlayerCurrentHP(int health);

    // Called by the other client, about the run.
    void InitializeLevelParameters();
    void SyncLittleGrasshopperCount();
    void ShowReviveScreen(int revives);  // 0: the sender's hero is down; else the sender can help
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
    Ref<FakePlayer> _fakePlayer;  // null on a hero
    bool _fakePlayerAlreadyDead = false;
    Ref<HealthUI> _healthUI;
    std::string _name;  // the partner's, once it has arrived
    int _colorID = 0;
    bool _nameSet = false;
};
