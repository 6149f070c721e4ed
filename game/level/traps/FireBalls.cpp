#include "game/level/traps/FireBalls.h"

#include "engine/Clock.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"
#include "engine/sound/Sound.h"
#include "game/combat/OwningPlayer.h"
#include "game/enemies/core/DangerSign.h"
#include "game/level/BezierCurveCreator.h"
#include "game/level/PathBuilders.h"
#include "game/level/traps/FacesMiddle.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"

DESCRIBE(FireBallObstacle, Launcher, _fireBallPrefab, groove, _fireBallSpeed, _fireBallFiringTime,
         _hole, body, _pathIndex, RollAhead)
DESCRIBE(FireBall, Projectile, _ball, _ballRotationSpeed)

void FireBallObstacle::OnFrame() {
    if (IsStagePaused() || !CountDown(_fireBallFiringTime)) return;
    for (Projectile* shot : ShootFrom(ActiveMuzzles(), _fireBallPrefab, nullptr)) {
        auto* ball = static_cast<class FireBall*>(shot);
        ball->Speed = _fireBallSpeed;
        ball->SetDamage(ShotDamage);
        ball->PathIndexToFollow = _pathIndex;
        ball->object->SetParent(_hole.Get());
    }
}

void FireBallObstacle::ShapeMarker(DangerSign& ring, const SceneObject&) const {
    ring.SetRadius(0.5f);
}

// The balls hop at each point, so only the bends of the path become points.
static std::vector<Vector3> BendsOf(const std::vector<Vector3>& way) {
    std::vector<Vector3> bends;
    for (size_t i = 0; i < way.size(); ++i) {
        bool isInside = i > 0 && i + 1 < way.size();
        if (!isInside || Distance(way[i] - way[i - 1], way[i + 1] - way[i]) > 0.1f)
            bends.push_back(way[i]);
    }
    return bends;
}

void FireBallObstacle::ReceiveTiles(const std::vector<Vector3>& middles) {
    if (middles.empty()) return RollAhead();
    std::vector<Vector3> bends = BendsOf(middles);
    _hole->SetPosition(bends.back());
    body->SetRotation(Quaternion::Look(bends.front() - object->Position()));
    Vector3 from = object->Position();
    for (Vector3 to : bends) {
        constexpr float halfWidth = 0.33f;  // how far the pieces overlap
        Vector3 way = (to - from).Normalized() * halfWidth;
        SceneObject* piece = Create(groove, from - way, Quaternion::Look(way), object);
        if (piece) piece->SetLocalScale({1, 1, Distance(from, to) + 2 * halfWidth});
        from = to;
    }
    // The hole puffs when a ball starts its last stretch, so that stretch must be short.
    if (middles.size() > 1) {
        Vector3 lastStep = (bends.back() - middles[middles.size() - 2]) * 0.7f;
        bends.insert(bends.end() - 1, bends.back() - lastStep);
    }
    _pathIndex = LinearPathCreator::AddPath(bends);
}

void FireBallObstacle::RollAhead() {
    Vector3 position = object->Position(),
            step = RotationTowardsMiddle(position) * Vector3::Forward();
    ReceiveTiles({position + step, position + step * 2, position + step * 3, position + step * 4});
}

void FireBall::OnFirstFrame() {
    Sound::PlayOn("ObstacleBullet", object);
    _anim = object->Get<Animator>();
    StartRoutine(InitializePositionsToFollow());
    SceneObject* sparks = ParticleManager::GetParticle("BoulderSparks").gameObj.Get();
    if (!sparks) return;
    sparks->SetParent(object);
    sparks->SetLocalPosition({});
    sparks->SetLocalRotation(Quaternion::Euler(0, 270, 0));
}

Routine FireBall::InitializePositionsToFollow() {
    if (Ref<BezierCurveCreator> curves = BezierCurveCreator::Instance) {
        co_await Until([curves] { return !curves || curves->IsConfigured(); });
        if (curves) _positionsToFollow = curves->Positions();
        _canMove = bool(curves);
    }
    if (Ref<LinearPathCreator> paths = LinearPathCreator::Instance) {
        co_await Until([paths] { return !paths || paths->IsConfigured(); });
        if (paths) _positionsToFollow = paths->GetPathPositions(PathIndexToFollow);
        _canMove = bool(paths);
    }
}

void FireBall::OnFrame() {
    if (!_canMove) return;
    if (!IsStagePaused()) Roll();
    if (_currentIndex >= _positionsToFollow.size()) object->Destroy();
}

void FireBall::Roll() {
    if (_currentIndex >= _positionsToFollow.size()) return;
    Vector3 goal = _positionsToFollow[_currentIndex];
    object->SetPosition(MoveTowards(object->Position(), goal, Speed * FrameTime()));
    float turn = Speed * FrameTime() * _ballRotationSpeed;
    _ball->SetLocalRotation(_ball->LocalRotation() * Quaternion::Euler(turn, 0, 0));
    if (Distance(object->Position(), goal) <= 0.05f) ReachPoint();
}

void FireBall::ReachPoint() {
    object->SetPosition(_positionsToFollow[_currentIndex++]);
    if (_anim) _anim->SetTrigger("FireBallJump");
    if (_currentIndex >= _positionsToFollow.size()) return;
    if (_currentIndex + 1 == _positionsToFollow.size())
        StartRoutine(Puff());
    else
        ParticleManager::ShowAt("RockTrapHitEffect", object->Position());
    Vector3 way = (_positionsToFollow[_currentIndex] - object->Position()).Flat();
    if (way != Vector3{}) object->SetRotation(Quaternion::Look(way));
}

// The hole puffs soon after the ball starts its last stretch.
Routine FireBall::Puff() {
    co_await Seconds(0.2f);
    if (SceneObject* hole = object->Parent())
        ParticleManager::ShowAt("BallPuff", hole->Position() + Vector3{0, 0.2f, 0});
}

void FireBall::OnTriggerEnter(Collider* other) {
    if (OwningPlayer(*other)) Projectile::OnTriggerEnter(other);
}
