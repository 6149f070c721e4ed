#include "game/multiplayer/bot/FakeCoopBrain.h"

#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/physics/Physics.h"
#include "game/combat/Player.h"
#include "game/combat/Sight.h"
#include "game/combat/Walls.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "game/stage/BossHealthBar.h"
#include "game/stage/GameControl.h"

DESCRIBE(FakeCoopBrain, Component)

using State = FakeCoopPlayerState;

static constexpr uint32_t ObstacleLayers =
    AllWalls | EnemyLayers | LayerMask(Parameters::WaterLayer);

void FakeCoopBrain::OnCreate() {
    bot = object->Get<FakeCoopPlayer>();
    defaultThreatTime = bot->CheckThreatTime;
}

void FakeCoopBrain::ChangeBehaviourState(State state) {
    for (State each : {State::Idle, State::Move, State::Attack, State::Death})
        bot->BehaviourControler->SetBool(NameOf(each), each == state);
    CurrentState = state;
}

void FakeCoopBrain::ChangeGamePauseState(bool isPaused) {
    if (CurrentState == State::Death) return;
    if (isPaused) PrevState = CurrentState;
    ChangeBehaviourState(isPaused ? State::Idle : PrevState);
}

// ---- The stage ----

void FakeCoopBrain::OnStageStart() {
    PrevState = State::Idle;
    if (!bot->FakeCoopPlayerDied) ChangeBehaviourState(State::Idle);
    EndState = false;
    Waiting = true;
    bot->ChargeSpecialAttack = bot->BulletDetector = false;
    if (BossHealthBar::Instance) StartRoutine(CheckForBoss());
}

// The bot dodges more often in boss fights, and twice as often again in each further one in a row.
Routine FakeCoopBrain::CheckForBoss() {
    co_await Seconds(0.1f);
    bool isBossStage = BossHealthBar::Instance && BossHealthBar::Instance->BossStage;
    bot->CheckThreatTime = isBossStage ? bot->CheckThreatTime / 2 : defaultThreatTime;
}

// Also called when an enemy splits, and so perhaps while the bot is downed.
void FakeCoopBrain::OnLevelParametersInitialize() {
    if (GameControl::Instance->EnemyDictionary.IsEmpty()) return;
    PrevState = State::Attack;
    if (bot->CanAct()) ChangeBehaviourState(State::Attack);
}

void FakeCoopBrain::OnStageEnd() {
    EndState = true;
    Waiting = true;
    if (!bot->FakeCoopPlayerDied) ChangeBehaviourState(State::Idle);
    bot->BulletDetector = true;
}

// ---- Enemies ----

// Goes to the end of the longest free line from the enemy: anywhere along it, the enemy is in
// sight.
void FakeCoopBrain::MoveToLineOfSight(const SceneObject& enemy) {
    constexpr Vector3 directions[] = {{0, 0, 1},  {0, 0, -1}, {1, 0, 0},   {-1, 0, 0},
                                      {-1, 0, 1}, {1, 0, 1},  {-1, 0, -1}, {1, 0, -1}};
    Vector3 position = enemy.Position(), best;
    float farthest = 0;
    for (Vector3 way : directions) {
        auto wall = Physics::Raycast({position.x, 0.05f, position.z}, way, 100, ObstacleLayers);
        if (!wall || Distance(wall->point, position) <= farthest) continue;
        farthest = Distance(wall->point, position);
        best = wall->point;
    }
    if (farthest > 0 && bot->GoTo(best)) ChangeBehaviourState(State::Move);
}

void FakeCoopBrain::SearchForVisibleEnemy() {
    if (!GameControl::Instance || !GameControl::Instance->EnemyParametersAssignedFlag) return;
    if (LookForEnemies(object->Position()).visible.empty()) return;
    bot->ClossestEnemyVisibility = EnemyVisibility::Visible;
    StartRoutine(ResumeFight());
}

Routine FakeCoopBrain::ResumeFight() {
    Vector3 way = bot->DestinationToMove;
    co_await Seconds(0.2f);
    while (!bot->CanAct()) co_await NextFrame();
    bool isEscaping = bot->DestinationToMove != way;
    if (!isEscaping && GameControl::Instance && !GameControl::Instance->EnemyDictionary.IsEmpty())
        ChangeBehaviourState(State::Attack);
}

// ---- Threats ----

void FakeCoopBrain::ThreatDetection() {
    if (CurrentThreatTimeCheck > 0) return;
    bool hasMoved = false;
    for (auto& [danger, threat] : bot->DictionaryOfThreats)
        if (danger && Threatens(*danger, threat, object->Position()))
            hasMoved |= Escape(*danger, threat);
    if (hasMoved) {
        ChangeBehaviourState(State::Move);
        CurrentThreatTimeCheck = bot->CheckThreatTime;
    }
    ForgetThreats(hasMoved);
}

// Whether the danger would hit a character at that position.
bool FakeCoopBrain::Threatens(const SceneObject& danger, const ThreatForFakeCoop& threat,
                              Vector3 position) {
    constexpr float bodyRadius = 0.38f;
    const ThreatInfo& info = threat.info;
    Vector3 away = (position - danger.Position()).Flat();
    if (away.Length() > info.DistanceDetectValue) return false;
    if (info.TypeOfThreat == TypeOfThreat::ColisionThreat) return true;
    if (info.TypeOfThreat == TypeOfThreat::OnPointDamageThreat)
        return Distance(threat.PointOfImpact.Flat(), position.Flat()) <
               info.RadiusDetectValue + bodyRadius;
    if (Dot(away, danger.Forward()) < -bodyRadius) return false;
    float aside = Dot(away, danger.Right()), middle = float(info.NumberOfForwardRays - 1) / 2;
    for (int ray = 0; ray < info.NumberOfForwardRays; ++ray)
        if (std::abs(aside - info.ForwardRayDistance * (float(ray) - middle)) < bodyRadius)
            return true;
    return false;
}

int FakeCoopBrain::CountThreats(Vector3 position) const {
    return int(std::ranges::count_if(bot->DictionaryOfThreats, [&](auto& entry) {
        return entry.first && Threatens(*entry.first, entry.second, position);
    }));
}

// Prefers positions near the bot's enemy, to draw it away from the player, but not right beside the
// player.
float FakeCoopBrain::GetPositionCost(Vector3 position) const {
    constexpr float fightingDistance = 3.5f, reach = 1, crowded = 5;
    Vector3 enemy = bot->ClossestEnemy ? bot->ClossestEnemy->Position() : position;
    bool isTaken =
        Player::Instance && Distance(Player::Instance->object->Position(), position) < reach;
    return std::abs(Distance(position, enemy) - fightingDistance) + (isTaken ? crowded : 0);
}

// Steps to where the fewest threats reach, counting those on the way there.
bool FakeCoopBrain::Escape(const SceneObject& danger, const ThreatForFakeCoop& threat) {
    constexpr float bodyRadius = 0.4f;
    bool isShot = threat.info.TypeOfThreat == TypeOfThreat::StrateBulletThreat;
    Vector3 position = object->Position(),
            towards = (danger.Position() - position).Flat().Normalized();
    if (towards == Vector3{}) towards = object->Forward();
    std::pair best{2 * CountThreats(position), FarAway};
    bool hasMoved = false;
    for (float yaw : {90, 180, -90, 45, -45, 135, -135}) {
        if (isShot && yaw == 180) continue;  // the shot would catch up
        Vector3 way = Quaternion::Euler(0, yaw, 0) * towards;
        auto wall = Physics::Raycast({position.x, 0.05f, position.z}, way, FarAway, ObstacleLayers);
        float free = (wall ? wall->distance : FarAway) - bodyRadius;
        if (free < bodyRadius) continue;
        Vector3 there = position + way * std::min(threat.info.MoveDistanceValue, free);
        int threats = CountThreats((position + there) / 2) + CountThreats(there);
        std::pair found{threats, GetPositionCost(there)};
        if (found >= best || !bot->GoTo(there)) continue;
        best = found;
        hasMoved = true;
    }
    return hasMoved;
}

void FakeCoopBrain::ForgetThreats(bool hasMoved) {
    bot->DictionaryOfThreats.RemoveWhere([&](auto& entry) {
        auto& [danger, threat] = entry;
        bool isForOther = threat.Target && threat.Target != object;
        return !danger || !danger->IsActive() || isForOther || (hasMoved && threat.info.Removable);
    });
}
