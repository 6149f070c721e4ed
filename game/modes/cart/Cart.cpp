#include "game/modes/cart/Cart.h"

#include <numeric>

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Random.h"
#include "engine/canvas/Label.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/GameSettings.h"
#include "game/combat/DamageControl.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/HealthUI.h"
#include "game/combat/InstantDamage.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/combat/ScaleManager.h"
#include "game/level/BezierCurveCreator.h"
#include "game/level/PathBuilders.h"
#include "game/modes/cart/CartDefenceObstacle.h"
#include "game/modes/cart/CartParts.h"
#include "game/modes/cart/LostCrystal.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/ResourcesManager.h"
#include "game/stage/Roster.h"
#include "game/stage/StagePause.h"
#include "game/stage/UITextControl.h"

DESCRIBE(Cart, PlayerBehavior, _movementSpeed, _rotationSpeed, _radius, _pathIndexToFollow, _drill,
         _drillTip, _drillRotationSpeed, _blueIndicatorRotateSpeed, _cartAnimations,
         _cartDestructedPrefab, crystal, crystals, resistanceTime, dischargeRadius, load, steam,
         smoke, raceSpeed, raceSeconds)

void Cart::CheckContent(ContentReport& report) const {
    report.Check(crystals > 0, "crystals must be above 0");
    auto* stats = object->Get<PlayerParameters>();
    report.Check(stats && stats->AttackSpeed > 0, "AttackSpeed must be above 0");
}

// It doesn't move until the game starts.
void Cart::OnCreate() {
    EscortTarget::OnCreate();
    if (!Instance) Instance = this;
    _movementSpeedReset = std::exchange(_movementSpeed, 0);
}

// Makes the cart withstand the same number of hits, and its drill equally effective, whatever the
// hero's equipment.
void Cart::ScaleToHero(const Player& hero) {
    Stats()->MaxHealth = 3 * hero.Stats()->MaxHealth;
    Stats()->CurrentDamage = ScaleManager::DamagePerHit(*hero.Stats());
}

void Cart::OnFirstFrame() {
    if (!Reinstantiate) {
        if (GameSettings::IsSinglePlayer() && Player::Instance) ScaleToHero(*Player::Instance);
        Stats()->CurrentHP = Stats()->MaxHealth;
    }
    _lastHealth = Stats()->CurrentHP;
    _timeForAttacking = 1 / Stats()->AttackSpeed;
    _blueCircleCartDefence = Scenes::FindFirst<BlueCircleCartDefence>();
    auto& players = ResourcesManager::Instance->AllPlayers;
    if (std::ranges::find(players, PlayerObservable) == players.end())
        players.push_back(PlayerObservable);
    StartRoutine(ConfigurePath());
}

Routine Cart::ConfigurePath() {
    if (BezierCurveCreator::Instance) {
        while (!BezierCurveCreator::Instance->IsConfigured()) co_await NextFrame();
        InitializePositionsToFollow(BezierCurveCreator::Instance->Positions());
    }
    if (LinearPathCreator::Instance) {
        while (!LinearPathCreator::Instance->IsConfigured()) co_await NextFrame();
        InitializePositionsToFollow(
            LinearPathCreator::Instance->GetPathPositions(_pathIndexToFollow));
    }
}

void Cart::InitializePositionsToFollow(const std::vector<Vector3>& positions) {
    _positionsToFollow = positions;
    if (!positions.empty() && !Reinstantiate) object->SetPosition(positions.front());
    _canMove = true;
}

void Cart::OnFrame() {
    if (Stats()->CurrentHP < 1) return BreakApart();
    LookForPlayers();
    HideName();
    if (_blueCircleCartDefence) _blueCircleCartDefence->SetPulse(!_canMove && !ArrivedAtEnd);
    int points = int(_positionsToFollow.size());
    ArrivedAtEnd |= points > 0 && _currentPointIndex >= points;
    bool isRolling = _canMove && _currentPointIndex < points && !IsStagePaused();
    if (isRolling) Roll();
    _cartAnimations->SetMoving(isRolling && _movementSpeed > 0);
    steam->SetActive(isRolling && IsRacing());
    _cartAnimations->SetDrilling(_obstacleToAttack && !IsStagePaused());
    if (IsDrilling()) AttackObstacle();
    LoseCrystals();
    ShowLoad();
}

void Cart::LookForPlayers() {
    for (const Ref<class PlayerObservable>& player : ResourcesManager::Instance->AllPlayers) {
        if (!player || player == PlayerObservable) continue;
        _canMove = Distance(player->object->Position(), object->Position()) <= _radius;
        if (_canMove) return;
    }
}

void Cart::HideName() {
    HealthUI* bar = PlayerObservable->HealthBar();
    if (bar && !bar->GetNameText()->GetText().empty()) bar->GetNameText()->SetText("");
}

void Cart::Roll() {
    if (_blueCircleCartDefence)
        _blueCircleCartDefence->Turn(_blueIndicatorRotateSpeed * FrameTime());
    float speed = IsRacing() ? raceSpeed : _movementSpeed;
    _raceLeft = std::max(_raceLeft - FrameTime(), 0.0f);
    Vector3 position = object->Position(), goal = _positionsToFollow[size_t(_currentPointIndex)];
    object->SetPosition(MoveTowards(position, goal, speed * FrameTime()));
    float turn = speed * _rotationSpeed * FrameTime();
    if (Vector3 direction = (goal - position).Flat(); direction.Length() > 0.001f && speed > 0)
        object->SetRotation(Slerp(object->Rotation(), Quaternion::Look(direction), turn));
    if (Distance(object->Position(), goal) > 0.05f) return;
    object->SetPosition(goal);
    ++_currentPointIndex;
}

float Cart::PathProgress() const {
    float pathLength = 0, left = 0;
    for (size_t i = 0; i < _positionsToFollow.size(); ++i) {
        bool isAhead = int(i) >= _currentPointIndex;
        Vector3 to = _positionsToFollow[i];
        if (i > 0) pathLength += Distance(_positionsToFollow[i - 1], to);
        if (int(i) == _currentPointIndex) left += Distance(object->Position(), to);
        if (isAhead && int(i) > _currentPointIndex) left += Distance(_positionsToFollow[i - 1], to);
    }
    return pathLength > 0 ? 1 - left / pathLength : 0;
}

// ---- Barricades ----

bool Cart::IsDrilling() const {
    return _cartAnimations->IsDrilling();
}

void Cart::AttackObstacle(CartDefenceObstacle& obstacle) {
    _obstacleToAttack = &obstacle;
}

void Cart::AttackObstacle() {
    _drill->SetLocalRotation(_drill->LocalRotation() *
                             Quaternion::Euler(0, 0, _drillRotationSpeed * FrameTime()));
    if ((_timeForAttacking -= FrameTime()) > 0) return;
    _timeForAttacking = 1 / Stats()->AttackSpeed;
    ParticleManager::ShowOn("EnvironmentEffect", *_drillTip, 3, 0);
    if (PhotonNetworkExtension::ControlsEnemies())
        _obstacleToAttack->Stats()->DamageControl->AddDamage(
            std::make_shared<RangedDamage>(Stats()->CurrentDamage, nullptr), nullptr);
}

void Cart::Race() {
    _raceLeft = raceSeconds;
    Sound::Play("Cart_Whistle");
}

// The racing cart rams enemies out of its way.
void Cart::OnTriggerEnter(Collider* other) {
    if (!IsRacing() || other->object->tag != "Enemy" || !PhotonNetworkExtension::ControlsEnemies())
        return;
    auto* enemy = other->object->Get<DamageControl>();
    if (!enemy || !enemy->Owner) return;
    StrikeHard(*other->object, *enemy);
    Sound::Play("Cart_Ram");
}

// Deals as much damage as three hits of the drill.
void Cart::StrikeHard(const SceneObject& enemy, DamageControl& health) const {
    health.AddDamage(std::make_shared<CollisionDamage>(3 * Stats()->CurrentDamage), nullptr);
    ParticleManager::ShowAt("EnemyHit", enemy.Position() + Vector3{0, 0.5f, 0});
}

// ---- Health and crystals ----

void Cart::OnTakeDamage(std::shared_ptr<Damage> damage, Ref<CharacterBehavior> damageDealer, bool) {
    if (!PhotonNetworkExtension::ControlsEnemies() || IsRacing() || GameTime() < _invulnerableUntil)
        return;
    damage->ApplyDamageEffect(*object);
    if (!Stats()->DamageControl->AddDamage(damage, damageDealer)) return;
    _invulnerableUntil = GameTime() + resistanceTime;
    ParticleManager::ShowAt("PlayerHit", object->Position() + Vector3{0, 0.3f, 0});
    Sound::Play("Cart_Hit");
}

// No crystals fall in multiplayer, where two players defend the cart, nor later for hits from that
// time.
void Cart::LoseCrystals() {
    int health = Stats()->CurrentHP;
    int loss = std::max(std::exchange(_lastHealth, health) - health, 0);
    if (!GameSettings::IsSinglePlayer()) return;
    _healthLost += loss;
    int healthOfCrystal = std::max(Stats()->MaxHealth / crystals, 1);
    for (; _healthLost >= healthOfCrystal; _healthLost -= healthOfCrystal)
        if (LostCrystal* lost = Create(crystal, load->Position()))
            lost->Fall(PlaceForCrystal(), healthOfCrystal);
}

// On the side away from the player, who has to go there to fetch it.
Vector3 Cart::PlaceForCrystal() const {
    Vector3 position = object->Position(), direction = object->Forward();
    if (Player::Instance)
        direction = (position - Player::Instance->object->Position()).Flat().Normalized();
    direction = Quaternion::Euler(0, Chance().Range(-70.0f, 70.0f), 0) * direction;
    return Navigation::Slide(position, position + direction * Chance().Range(1.8f, 2.6f));
}

void Cart::TakeBack(int health) {
    PlayerParameters& stats = *Stats();
    stats.CurrentHP = _lastHealth = std::min(stats.CurrentHP + health, stats.MaxHealth);
    UITextControl::ShowText(*this, Vector3::One(), UITextControl::Gain, Text("+", health));
    ParticleManager::ShowOn("Heal", *object, 3, 0);
    Discharge();
}

void Cart::Discharge() {
    Sound::Play("Cart_Discharge");
    if (SceneObject* ring = ParticleManager::ShowAt("CartDischarge", object->Position()))
        ring->SetLocalScale(Vector3::One() * dischargeRadius);
    for (auto& [enemyObject, enemy] : Roster::Present->EnemyDictionary) {
        if (!enemyObject || !enemyObject->IsActive() || !enemy ||
            Distance(enemyObject->Position().Flat(), object->Position()) > dischargeRadius)
            continue;
        StrikeHard(*enemyObject, *enemy->Stats()->DamageControl);
    }
}

void Cart::ShowLoad() {
    float healthFraction = Clamp01(float(Stats()->CurrentHP) / float(Stats()->MaxHealth));
    load->SetLocalScale({1, 0.25f + 0.75f * healthFraction, 1});
    smoke->SetActive(healthFraction < 0.35f);
}

void Cart::BreakApart() {
    Create(_cartDestructedPrefab, object->Position(), object->Rotation());
    object->Destroy();
}
