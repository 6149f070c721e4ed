#include "game/stage/Portals.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/animation/Animator.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/combat/HealthUI.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/BonusLevelCoinsBar.h"
#include "game/multiplayer/PlayerObservable.h"
#include "game/services/ParticleManager.h"
#include "game/stage/CameraFollow.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"
#include "game/stage/NextLevel.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/SceneControl.h"

DESCRIBE(GoodPotral, Component, beamUpHeight, beamUpSpeed, room, ActivatePortal, StartBeamUp,
         StartBeamDown, BeamUpPlayerCoroutine, BeamDownPlayerCoroutine, DestroyObject)

void GoodPotral::CheckContent(ContentReport& report) const {
    report.Check(beamUpSpeed > 0, "beamUpSpeed must be above 0");
    report.Check(room.empty() || Scenes::Exists(room), "there is no room " + room);
}

GoodPotral* GoodPotral::New(bool isGood) {
    constexpr Vector3 position{5.5f, 0.5f, 4.5f};
    PrefabManager* registry = PrefabManager::Instance.Get();
    if (!registry) return nullptr;
    SceneObject* portal =
        Create(isGood ? registry->GoodPortalPrefab : registry->BadPortalPrefab, position);
    return portal ? portal->Get<GoodPotral>() : nullptr;
}

void GoodPotral::Open(bool isGood, BonusLevelType bonusLevelType) {
    if (GoodPotral* portal = New(isGood)) portal->InitBeamToBonus(bonusLevelType);
}

static void FollowHero(bool isOn) {
    for (CameraFollow* camera : Scenes::FindAll<CameraFollow>()) camera->SetEnabled(isOn);
}

static HealthUI* HeroBar() {
    Player* hero = Player::Instance.Get();
    return hero && hero->PlayerObservable ? hero->PlayerObservable->HealthBar() : nullptr;
}

void GoodPotral::Init() {
    anim = object->Get<Animator>();
    if (Player::Instance) object->SetPosition(Player::Instance->object->Position().Flat());
    GameControl::Instance->GamePause = GamePause::YES;
    FollowHero(false);
    if (HealthUI* bar = HeroBar()) bar->Hide();
}

void GoodPotral::Open(const char* trigger) {
    Sound::Play("Portal_In");
    Init();
    anim->SetTrigger(trigger);
}

void GoodPotral::InitBeamToBonus(BonusLevelType bonusLevelType) {
    _bonusLevelType = bonusLevelType;
    Open("OpenTrigger");
    teleportAction = [this] { BonusLevelTeleport(); };
}

void GoodPotral::InitBeamToReturn(bool) {
    Open("OpenTrigger");
    teleportAction = [this] { StartRoutine(FadeAway()); };
}

void GoodPotral::InitBeamDown() {
    Sound::Play("Portal_Out");
    StartRoutine(Arrive());
}

Routine GoodPotral::Arrive() {
    co_await NextFrame();
    Init();
    Lift();
    anim->SetTrigger("BeamDown");
    co_await Seconds(1);
    ReleaseHero();
    if (Player::Instance) Player::Instance->object->SetRotation({});
}

void GoodPotral::Lift() {
    if (!Player::Instance) return;
    isLifted = true;
    Player::Instance->object->SetPosition(object->Position() + Vector3::Up() * beamUpHeight);
}

void GoodPotral::ReleaseHero() const {
    bool isCounting =
        FightCountdownScreen::Instance && FightCountdownScreen::Instance->IsCountdownInProgress;
    if (!isCounting) GameControl::Instance->GamePause = GamePause::NO;
    FollowHero(true);
    if (Player::Instance && Player::Instance->NavMesh) Player::Instance->NavMesh->SetEnabled(true);
}

void GoodPotral::ActivatePortal() {
    StartRoutine(Teleport());
}

Routine GoodPotral::Teleport() {
    co_await Seconds(1);
    if (teleportAction) teleportAction();
}

void GoodPotral::BonusLevelTeleport() {
    SceneControl::Instance->VisitBonusRoom(room, _bonusLevelType);
    StartRoutine(FadeAway());
}

// Levels change only while the stage is running.
Routine GoodPotral::FadeAway() {
    NextLevel::LoadNextLevel();
    co_await Seconds(0.2f);
    GameControl::Instance->GamePause = GamePause::NO;
}

void GoodPotral::StartBeamUp() {
    if (Player::Instance) Player::Instance->object->SetActive(false);
}
void GoodPotral::StartBeamDown() {
    if (Player::Instance) Player::Instance->object->SetActive(true);
}

void GoodPotral::BeamUpPlayerCoroutine() {
    if (!Player::Instance) return;
    Vector3 position = Player::Instance->object->Position();
    isLifted = true;
    StartRoutine(Carry({position.x, beamUpHeight, position.z}, false));
}

void GoodPotral::BeamDownPlayerCoroutine() {
    if (Player::Instance) StartRoutine(Carry(object->Position(), true));
}

Routine GoodPotral::Carry(Vector3 to, bool isArriving) {
    Ref<Player> hero = Player::Instance;
    Vector3 from = hero->object->Position();
    for (float progress = 0; progress < 1; progress += FrameTime() * beamUpSpeed) {
        if (!hero) co_return;
        hero->object->SetPosition(Lerp(from, to, progress));
        co_await NextFrame();
    }
    if (!hero) co_return;
    hero->object->SetPosition(to);
    if (!isArriving) {
        ParticleManager::ShowAt("PortalParticleOut", to);
        hero->PlayerWanishing(true, to);  // until the next scene
        co_return;
    }
    isLifted = false;
    ReleaseHero();
}

void GoodPotral::DestroyObject() {
    if (HealthUI* bar = HeroBar()) bar->Show();
    bool isBarNeeded = Scenes::ActiveName().find("GoodBonus") != std::string::npos;
    if (BonusLevelCoinsBar::Instance && !isBarNeeded)
        BonusLevelCoinsBar::Instance->TurnOffBonusLevelCoinsBar();
    object->Destroy();
}

// A hero who was lifted out of a level is put down on the floor of the next one.
void GoodPotral::OnDestroy() {
    if (!isLifted || !Player::Instance) return;
    SceneObject& hero = *Player::Instance->object;
    hero.SetActive(true);
    hero.SetPosition(hero.Position().Flat());
}
