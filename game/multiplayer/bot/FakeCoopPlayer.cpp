#include "game/multiplayer/bot/FakeCoopPlayer.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "engine/ways/Agent.h"
#include "game/combat/DamageControl.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/SpecialAttacks.h"
#include "game/combat/Weapon.h"
#include "game/enemies/core/EnemyParameters.h"
#include "game/multiplayer/bot/FakeCoopBrain.h"
#include "game/services/ParticleManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/EnumToSkillConverter.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/skills/SkillControl.h"
#include "game/stage/GameControl.h"
#include "game/stage/ReviveScreen.h"
#include "game/stage/StagePause.h"

DESCRIBE(FakeCoopPlayer, PlayerBehavior, BehaviourControler, ResistanceDanageTime, CheckThreatTime,
         NumberOfLifes, SpecialAttack, TestingThreat)

static float SecondsToRevive() {
    return Chance().Range(1.0f, 4.0f);
}

void FakeCoopPlayer::OnCreate() {
    if (!Instance) Instance = this;
    object->KeepAcrossScenes();
    PlayerBehavior::OnCreate();
    AnimationControler = object->Get<Animator>();
    Agent = object->Get<::Agent>();
    Brain = object->Add<FakeCoopBrain>();
}

void FakeCoopPlayer::OnFirstFrame() {
    UpdateAttackSpeed();
    _timeToRevive = SecondsToRevive();
    _timeToSelectSkill = Chance().Range(2.0f, 3.5f);
}

void FakeCoopPlayer::SetHPAndDamage() {
    constexpr int leastHealth = 600;
    const PlayerParameters& hero = *Player::Instance->Stats();
    PlayerParameters& stats = *Stats();
    stats.MaxHealth = std::max(hero.MaxHealth + Chance().Range(-50, 101), leastHealth);
    stats.CurrentHP = stats.MaxHealth;
    stats.BaseHP = float(stats.MaxHealth);
    stats.CurrentDamage = stats.BaseDamage = hero.CurrentDamage + Chance().Range(-10, 21);
}

void FakeCoopPlayer::OnFrame() {
    if (!GameControl::Instance) return;
    ::GamePause pause = GameControl::Instance->GamePause;
    if (std::exchange(_pauseState, pause) != pause) Brain->ChangeGamePauseState();
    if (!IsStagePaused() && !FakeCoopPlayerDied) Act();

    auto isOver = [](float& seconds) { return (seconds -= FrameTime()) <= 0; };
    if (Reviving && isOver(_timeToRevive)) GetUp();
    if (RevivingPlayer && isOver(_timeToRevive)) HelpPlayerUp();
    if (LevelingUp && isOver(_timeToSelectSkill)) ChooseSkill();
}

void FakeCoopPlayer::Act() {
    _currentResistentTime -= FrameTime();
    _timeBetweenEachBullet -= FrameTime();
    Brain->CurrentThreatTimeCheck -= FrameTime();
    if (Stats()->CurrentHP < 1) return Fall();
    if (BulletDetector && SeesBulletComing()) DodgeBullet();
    if (_dodgeEndStateBulletsTime > 0 && (_dodgeEndStateBulletsTime -= FrameTime()) <= 0) {
        DestinationToMove = _nextLvlDestination;
        if (Brain->Waiting) Brain->ChangeBehaviourState(FakeCoopPlayerState::Idle);
    }
}

// ---- Shots ----

void FakeCoopPlayer::UpdateAttackSpeed() {
    _timeBetweenEachBullet = 1 / std::max(Stats()->AttackSpeed, 0.01f);
}

void FakeCoopPlayer::Attack() {
    if (SpecialAttack && SpecialAttack->DoSpecialAttack) SpecialAttack->WaitForMove = true;
    if (_timeBetweenEachBullet > 0) return;
    UpdateAttackSpeed();
    if (ClossestEnemy) {
        AnimationControler->Play("ShootState", 1);
        WeaponInHand->Shoot();
        WeaponInHand->ShowMuzzleFlash();
    }
    Brain->FindClosestEnemy();
}

// ---- Hits ----

static void ShowHit(const SceneObject& bot) {
    ParticleManager::ShowAt("PlayerHit", bot.Position() + Vector3{0, 0.3f, 0});
}

void FakeCoopPlayer::OnTakeDamage(std::shared_ptr<Damage> damage,
                                  Ref<CharacterBehavior> damageDealer, bool) {
    if (_currentResistentTime > 0 || FakeCoopPlayerDied || InvincibilityStarActivated) return;
    _currentResistentTime = ResistanceDanageTime;
    damage->ApplyDamageEffect(*object);
    if (!Stats()->DamageControl->AddDamage(damage, damageDealer)) return;
    ShowHit(*object);
    Sound::Play("Player_recieveDamage");
}

// Most enemies hurt by their touch whom they know as a player, which a bot is not.
void FakeCoopPlayer::OnTriggerEnter(Collider* other) {
    constexpr float body = 0.5f;
    constexpr uint32_t enemies =
        LayerMask(Parameters::EnemyLayer, Parameters::BossLayer, Parameters::FlyEnemyLayer);
    bool isEnemy = LayerMask(other->object->layer) & enemies;
    if (!isEnemy || _currentResistentTime > 0 || FakeCoopPlayerDied || InvincibilityStarActivated)
        return;
    Vector3 place = object->Position();
    if (Distance(other->ClosestPoint(place), place) >= body) return;
    ShowHit(*object);
    auto* enemy = other->object->Get<EnemyParameters>();
    if (!enemy) return;
    auto damage = std::make_shared<RangedDamage>(enemy->CurrentDamage, nullptr);
    Stats()->DamageControl->AddDamage(damage, nullptr);
    _currentResistentTime = ResistanceDanageTime;
}

// ---- Late shots ----

bool FakeCoopPlayer::SeesBulletComing() const {
    constexpr float near = 2.7f, step = 1.3f, width = 0.5f;
    Vector3 place = object->Position(), ahead = place + object->Forward() * step;
    for (Collider* found : Physics::OverlapSphere(place + Vector3{0, 0.7f, 0}, near)) {
        const SceneObject& bullet = *found->object;
        if (bullet.tag != "Bullet" || bullet.layer == object->layer) continue;
        Vector3 way = (ahead - bullet.Position()).Flat();
        Vector3 heading = bullet.Forward().Flat().Normalized();
        float along = Dot(way, heading);
        if (along > 0 && (way - heading * along).Length() < width) return true;
    }
    return false;
}

void FakeCoopPlayer::DodgeBullet() {
    constexpr float step = 2;
    BulletDetector = false;
    _nextLvlDestination = DestinationToMove;
    _dodgeEndStateBulletsTime = 0.5f;
    DestinationToMove =
        object->Position() + object->Right() * (Chance().Range(0, 2) == 0 ? step : -step);
    Brain->ChangeBehaviourState(FakeCoopPlayerState::Move);
}

// ---- Falling and getting up ----

void FakeCoopPlayer::Fall() {
    FakeCoopPlayerDied = true;
    Stats()->DamageControl->ClearAllDamages();
    Sound::Play("Player_Died");
    ParticleManager::ShowAt("PlayerDeath", object->Position());
    Brain->PrevState = Brain->CurrentState;
    Brain->ChangeBehaviourState(FakeCoopPlayerState::Death);
}

void FakeCoopPlayer::ReviveCoopFakePlayer() {
    Stats()->CurrentHP = Stats()->MaxHealth;
    FakeCoopPlayerDied = Reviving = false;
    --NumberOfLifes;
    ReviveScreen::Instance->InstantiateForceFieldForfakeCoop();
    Brain->ChangeBehaviourState(Brain->PrevState);
}

void FakeCoopPlayer::GetUp() {
    ReviveCoopFakePlayer();
    if (Player::Instance->PlayerDied) return;
    ReviveScreen::Instance->Resume();
    _timeToRevive = SecondsToRevive();
}

bool FakeCoopPlayer::CanHelp() const {
    return !FakeCoopPlayerDied && NumberOfLifes > 0 && !RevivingPlayer;
}

void FakeCoopPlayer::HelpPlayerUp() {
    RevivingPlayer = false;
    if (ScreenControl::DefeatOrVictory) return;  // the player has given up
    ReviveScreen::Instance->Resume();
    GameControl::Instance->GetUp();
    --NumberOfLifes;
    _timeToRevive = SecondsToRevive();
}

// ---- Skills ----

void FakeCoopPlayer::ChooseSkill() {
    LevelingUp = false;
    NewLevelUpScreenRegular* screen = NewLevelUpScreenRegular::Instance.Get();
    if (!screen || !screen->IsScreenActive) return;  // the other one tells when it closes
    SelectSkill(1);
    screen->PartnerHasSelected();
}

void FakeCoopPlayer::SelectSkill(int count) {
    LevelingUp = false;
    _timeToSelectSkill = Chance().Range(1.0f, 3.0f);
    for (; count > 0; --count) {
        std::vector<Skills> choices;
        for (const SkillToIcon& offer : EnumToSkillConverter::Instance->LevelUpSkills) {
            auto skill = EnumToSkillConverter::ConvertEnumToSkill(this, offer.SkillEnum);
            if (skill && !SkillControl->Contains(*skill)) choices.push_back(offer.SkillEnum);
        }
        if (choices.empty()) return;
        SkillControl->AddSkill(Chance().Pick(choices));
    }
}
