#include "game/stage/BonusRooms.h"

#include "engine/Clock.h"
#include "engine/Content.h"
#include "engine/Log.h"
#include "engine/Random.h"
#include "engine/Scenes.h"
#include "engine/TemplateCopier.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/navigation/Agent.h"
#include "engine/physics/Collider.h"
#include "engine/sound/Sound.h"
#include "game/backend/records/Levels.h"
#include "game/combat/Player.h"
#include "game/economy/pickups/BonusLevelCoinsBar.h"
#include "game/services/StringBuffers.h"
#include "game/services/Utility.h"
#include "game/stage/Chapters.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/GameControl.h"
#include "game/stage/Portals.h"
#include "game/stage/SceneControl.h"
#include "game/stage/waves/EnemyInstantiation.h"

DESCRIBE(BonusRoom, Component, PlayerStartPosition, hour)
DESCRIBE(GoodBonusLevelControl, BonusRoom, Timer)
DESCRIBE(BadBonusLevelControl, BonusRoom)
DESCRIBE(PortalBack, Component, isBadPortalBack, light)
DESCRIBE(BonusLevelDecorations, Component, Speed, DistanceToMove)
DESCRIBE(RandomPowerupInstantiate, Component, _powerups)

static const BonusRoom* OriginalRoom(const std::string& scene) {
    const SceneObject* original = Scenes::Exists(scene) ? OriginalOf(FindScene(scene)) : nullptr;
    return original ? original->GetInChildren<BonusRoom>(true) : nullptr;
}

bool BonusRoom::Is(const std::string& scene) {
    return OriginalRoom(scene) != nullptr;
}

// The room's enemy sets are in the order of the worlds, followed by the epic ones in the same
// order.
GamesparksData::LevelData BonusRoom::RecordOf(const std::string& scene,
                                              const GamesparksData::LevelData& previousLevel,
                                              BonusLevelType type) {
    GamesparksData::LevelData record;
    record.LevelName = scene;
    record.ScaleID = previousLevel.ScaleID;
    const BonusRoom* room = OriginalRoom(scene);
    std::string world = previousLevel.WeatherID.substr(0, previousLevel.WeatherID.find('_'));
    record.WeatherID = world.empty() || room->hour.empty() ? world : world + "_" + room->hour;
    int index = WorldIndex(world);
    if (type == BonusLevelType::Epic) index += int(std::size(Worlds));
    auto* spawner = room->object->Root()->GetInChildren<EnemyInstantiation>(true);
    int sets = spawner ? int(spawner->GetEnemyConfiguration().size()) : 0;
    record.EnemyConfiguration = std::min(index, sets - 1);
    return record;
}

void GoodBonusLevelControl::CheckContent(ContentReport& report) const {
    report.Check(Timer > 0 && Timer < 1000, "Timer must lie between 0 and 1000");
}

void GoodBonusLevelControl::OnCreate() {
    if (!Instance) Instance = this;
}

static void SetExperienceBarOpacity(float opacity) {
    BonusLevelCoinsBar* bar = BonusLevelCoinsBar::Instance.Get();
    if (bar && bar->ExperienceBar) bar->ExperienceBar->opacity = opacity;
}

// Done here so that it happens however the hero leaves.
void BonusRoom::OnDestroy() {
    SetExperienceBarOpacity(1);
    if (GameControl::Instance) GameControl::Instance->BonusLevel = false;
    if (BonusLevelCoinsBar::Instance) BonusLevelCoinsBar::Instance->TurnOffBonusLevelCoinsBar();
}

void GoodBonusLevelControl::OnFirstFrame() {
    Player* hero = Player::Instance.Get();
    if (hero && hero->NavMesh) hero->NavMesh->Warp(PlayerStartPosition);
    SetExperienceBarOpacity(0);
    if (BonusLevelCoinsBar::Instance) BonusLevelCoinsBar::Instance->BonusCanvasGroup->opacity = 1;
    _resetTimer = Timer;
    ShowTime();
    if (GoodPotral* portal = GoodPotral::New(true)) portal->InitBeamDown();
    if (FightCountdownScreen::Instance)
        FightCountdownScreen::Instance->StartCountdown(1);
    else
        StartTime = true;
    StartRoutine(CountDown());
}

void GoodBonusLevelControl::ShowTime() const {
    BonusLevelCoinsBar* bar = BonusLevelCoinsBar::Instance.Get();
    if (!bar) return;
    if (bar->TimerText)
        bar->TimerText->SetText(StringBuffers::Instance()->TimeBuffer1000[std::max(int(Timer), 0)]);
    if (bar->CoinsBarFill) bar->CoinsBarFill->fill = Clamp01(Timer / _resetTimer);
}

Routine GoodBonusLevelControl::CountDown() {
    while (Timer > 0) {
        if (!GameControl::Instance->IsPaused() && StartTime) {
            Timer -= FrameTime();
            ShowTime();
        }
        co_await NextFrame();
    }
    StartTime = false;
    if (GoodPotral* portal = GoodPotral::New(true)) portal->InitBeamToReturn(false);
}

void BadBonusLevelControl::OnCreate() {
    if (!Instance) Instance = this;
}

void BadBonusLevelControl::OnFirstFrame() {
    SetExperienceBarOpacity(0);
    Player* hero = Player::Instance.Get();
    if (hero && hero->NavMesh) hero->NavMesh->Warp(PlayerStartPosition);
    if (GoodPotral* portal = GoodPotral::New(false)) portal->InitBeamDown();
    GameControl::Instance->BonusLevel = true;
}

void PortalBack::OnCreate() {
    _collider = object->Get<Collider>();
    if (_collider) _collider->SetEnabled(false);
}

void PortalBack::OnFirstFrame() {
    LogInfo("Current scene:  ", SceneControl::CurrentScene);
    if (GameControl::Instance) GameControl::Instance->SetPlayerPosition();
}

void PortalBack::OnFrame() {
    GameControl* stage = GameControl::Instance.Get();
    bool isCleared = stage && stage->EnemyParametersAssignedFlag && stage->NumberOfEnemies == 0;
    if (!isCleared || std::exchange(_portalEnabled, true)) return;
    Utility::Delay([this] { Enable(); }, 2.5f, this);
}

void PortalBack::Enable() {
    if (_collider) _collider->SetEnabled(true);
    if (light) light->SetActive(true);
    Sound::Play("Mini_Portal_In");
}

// Not OnTriggerEnter, as the portal may have opened under a hero who was choosing a skill.
void PortalBack::OnTriggerStay(Collider* other) {
    if (other->object->tag != "Player" || GameControl::Instance->IsPaused()) return;
    _collider->SetEnabled(false);
    if (GoodPotral* portal = GoodPotral::New(!isBadPortalBack))
        portal->InitBeamToReturn(isBadPortalBack);
}

void BonusLevelDecorations::OnFirstFrame() {
    _startPosition = object->Position();
    _newPosition = _startPosition + Vector3::Up() * DistanceToMove;
}

void BonusLevelDecorations::OnFrame() {
    Vector3 position = MoveTowards(object->Position(), _newPosition, Speed * FrameTime());
    object->SetPosition(position);
    if (Distance(position, _newPosition) > 0.1f) return;
    _newPosition =
        _newPosition == _startPosition ? position + Vector3::Up() * DistanceToMove : _startPosition;
}

void RandomPowerupInstantiate::OnFirstFrame() {
    if (!_powerups.empty()) Create(Chance().Pick(_powerups), object->Position());
}
