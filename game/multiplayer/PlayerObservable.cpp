#include "game/multiplayer/PlayerObservable.h"

#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/DamageText.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpawnedEnemies.h"
#include "game/multiplayer/FakePlayer.h"
#include "game/multiplayer/GameManagerForMultiplayer.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerViews.h"
#include "game/multiplayer/RemoteCalls.h"
#include "game/services/NameColors.h"
#include "game/services/ParticleManager.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/SceneControl.h"
#include "game/stage/VictoryScreen.h"
#include "game/stage/waves/EnemyInstantiation.h"

DESCRIBE(PlayerObservable, Component)
ANYBODY_CALLS(PlayerObservable, DisableFakePlayerTakeDamage, DoOnDeathRPC,
              EnableFakePlayerTakeDamage, EnableInvincibilityShield, HideReviveScreen,
              InitializeLevelParameters, InstantiateInvincibilityStarFake, MaxHPInstantiante,
              OnReviveRPC, RPCForReviveAFriend, SendAttackSpeed, SendNameAndColorMultiplayerData,
              SendRequestForRevive, SendSkillEnum, SetPlayerPosition, SetShoot, ShowDeathScreen,
              ShowReviveScreen, ShowVictoryScreen, SpinnerWheelRewardSkillEffect,
              SyncBothClickOnRevive, SyncLittleGrasshopperCount)
MASTER_CALLS(PlayerObservable, SendFakePlayerCurrentHP)

void PlayerObservable::OnCreate() {
    photonView = object->Get<NetworkView>();
    _playerParameters = object->Get<PlayerParameters>();
    _owner = object->Get<PlayerBehavior>();
    _fakePlayer = object->Get<FakePlayer>();
}

void PlayerObservable::OnFirstFrame() {
    if (!_owner || !PrefabManager::Instance) return;
    SceneObject* bar = PrefabManager::Instance->InstantiateHealthBarGreen(*_owner);
    if (bar) _healthUI = bar->Get<HealthUI>();
    if (GameSettings::IsSinglePlayer() || _owner != Player::Instance) return;
    const GamesparksData::UserData& profile = GamesparksData::PlayerData;
    PhotonNetworkExtension::RPC("SendNameAndColorMultiplayerData", RpcTarget::OthersBuffered,
                                {profile.DisplayName, profile.DisplayNameColor}, photonView);
}

void PlayerObservable::OnFrame() {
    if (!_nameSet && !_name.empty() && _healthUI) ShowName();
}

void PlayerObservable::ShowName() {
    int own = GamesparksData::PlayerData.DisplayNameColor;
    _healthUI->SetNameAndColor(_name, NameColors::OfPartner(_colorID, own));
    _nameSet = true;
}

void PlayerObservable::WriteState(Values& state) const {
    if (_playerParameters) state = {_playerParameters->CurrentHP, _playerParameters->MaxHealth};
}

void PlayerObservable::ReadState(const Values& state) {
    constexpr int64_t highest = 20000;  // the most that a health bar can show
    PlayerParameters& stats = *_playerParameters;
    stats.CurrentHP = stats.CachedHP =
        int(std::clamp<int64_t>(*state[0].As<int64_t>(), -highest, highest));
    stats.MaxHealth = int(std::clamp<int64_t>(*state[1].As<int64_t>(), 0, highest));
    bool isDead = stats.CurrentHP < 1 && stats.MaxHealth > 0;
    if (isDead && !_fakePlayerAlreadyDead && _fakePlayer) _fakePlayer->FakePlayerDied = true;
    _fakePlayerAlreadyDead = isDead;
}

void PlayerObservable::NotifyPartner(const char* call, const Values& values) {
    if (Player::Instance)
        PhotonNetworkExtension::RPC(call, RpcTarget::Others, values, Player::Instance->photonView);
}

// ---- Remote calls about the player ----

void PlayerObservable::SetPlayerPosition(Vector3 position) {
    object->SetPosition(position);
}

void PlayerObservable::SendAttackSpeed(float attackSpeed, std::string weaponSound) {
    _playerParameters->AttackSpeed = attackSpeed;
    if (_fakePlayer) _fakePlayer->SetWeaponName(weaponSound);
}

void PlayerObservable::SetShoot(const Values& values) {
    auto* isShooting = values.empty() ? nullptr : values[0].As<bool>();
    auto* time = values.size() < 2 ? nullptr : values[1].As<int64_t>();
    auto* angles = values.size() < 3 ? nullptr : values[2].As<Vector3>();
    if (!isShooting || !time || values.size() > 3 || (values.size() == 3 && !angles))
        return LogError("SetShoot was called with invalid arguments");
    Shoot = *isShooting;
    if (!Shoot || !_fakePlayer) return;
    uint32_t elapsed = uint32_t(PhotonNetworkExtension::ServerTimestamp()) - uint32_t(*time);
    Values shot{float(int32_t(elapsed)) / 1000};
    if (angles) shot.push_back(*angles);
    _fakePlayer->CalcualteDelay(shot);
}

void PlayerObservable::SendSkillEnum(int skill, int front, int diagonal, int side, int rear) {
    constexpr int maxBullets = 20;  // far more than any run gives
    for (int count : {front, diagonal, side, rear})
        if (count < 0 || count > maxBullets) return LogError("no skill gives ", count, " bullets");
    if (NameOf(Skills(skill)).empty()) return LogError("there is no skill ", skill);
    std::shared_ptr<Skill> gained = EnumToSkillConverter::ConvertEnumToSkill(_owner, Skills(skill));
    if (!gained) return;
    gained->SkillEnum = Skills(skill);
    SkillControl& skills = *_owner->SkillControl;
    skills.AddSkill(gained);
    skills.FrontBulletCount = front;
    skills.DiagonalBulletCount = diagonal;
    skills.SideBulletCount = side;
    skills.RearBulletCount = rear;
}

void PlayerObservable::SendNameAndColorMultiplayerData(std::string name, int colorID) {
    if (!RemoteCalls::IsSafeText(name)) return;
    _name = name;
    _colorID = colorID;
    _nameSet = false;
}

void PlayerObservable::MaxHPInstantiante(int viewId, Vector3 scale, float red, float green,
                                         float blue, float alpha, std::string text,
                                         float animationSpeed) {
    FakePlayer* puppet = FindPuppetByViewId(viewId);
    if (!puppet || !PrefabManager::Instance || !RemoteCalls::IsSafeText(text)) return;
    DamageText* floating = PrefabManager::Instance->InstantiateMaxHPText(
        *puppet, scale, {red, green, blue, alpha}, text);
    Animator* animator = floating ? floating->object->Get<Animator>() : nullptr;
    if (animator && animationSpeed >= 0) animator->speed = animationSpeed;
}

void PlayerObservable::SpinnerWheelRewardSkillEffect() {
    ParticleManager::ShowOn("LevelUp", *object, 3, 0.1f);
}

void PlayerObservable::DoOnDeathRPC() {
    if (ResourcesManager* players = ResourcesManager::Instance.Get()) {
        std::erase(players->AllPlayers, this);
        std::erase(players->FakePlayers, _fakePlayer);
    }
    if (!_fakePlayer) return;
    if (_fakePlayer->Animator) _fakePlayer->Animator->SetBool("DeathBool", true);
    _fakePlayer->SetEnabled(false);
    _fakePlayer->FakePlayerDied = true;
}

void PlayerObservable::OnReviveRPC() {
    if (ResourcesManager::Instance) ResourcesManager::Instance->AllPlayers.push_back(this);
    if (!_fakePlayer) return;
    _fakePlayer->SetEnabled(true);
    _fakePlayer->FakePlayerDied = false;
}

void PlayerObservable::EnableFakePlayerTakeDamage() {
    object->tag = "Player";
}

void PlayerObservable::DisableFakePlayerTakeDamage() {
    object->tag = "FakePlayer";
    PhotonNetworkExtension::RPC("SendFakePlayerCurrentHP", RpcTarget::Others,
                                {_playerParameters->CurrentHP}, photonView);
}

void PlayerObservable::SendFakePlayerCurrentHP(int health) {
    // Applies the damage that the puppet has taken. It can never heal the hero.
    int& own = _playerParameters->CurrentHP;
    if (photonView->IsMine()) own = std::clamp(health, 0, std::max(own, 0));
}

// ---- Remote calls about the run ----

void PlayerObservable::InitializeLevelParameters() {
    StartRoutine(RegisterEnemies());
}

// The enemies arrive before this call, but the level that expects them may not be ready yet.
Routine PlayerObservable::RegisterEnemies() {
    EnemyInstantiation* spawner = nullptr;
    while (!(spawner = Scenes::FindFirst<EnemyInstantiation>())) co_await NextFrame();
    Ref<EnemyInstantiation> level = spawner;
    while (level && Scenes::FindAllByTag("Enemy").size() < level->EnemyObjects.size())
        co_await NextFrame();
    if (level && GameControl::Instance) GameControl::Instance->InitializeLevelParameters();
}

void PlayerObservable::SyncLittleGrasshopperCount() {
    if (!GameControl::Instance) return;
    for (EnemyBehavior* enemy : Scenes::FindAll<EnemyBehavior>())
        if (ClassOf(*enemy)->Is("Grasshopper") &&
            !GameControl::Instance->EnemyDictionary.Has(enemy->object))
            return JoinFight(*enemy);
}

void PlayerObservable::ShowVictoryScreen() {
    bool isWon = GameControl::Instance && GameControl::Instance->EndStageFlag;
    if (!isWon || !SceneControl::IsLastLevel())
        return LogWarning("the partner reported a victory, but the run is not over");
    VictoryScreen::Open();
    GameManagerForMultiplayer::LeaveRoom();
}
