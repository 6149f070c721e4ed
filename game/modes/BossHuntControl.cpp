#include "game/modes/BossHuntControl.h"

#include "engine/Describe.h"
#include "engine/canvas/Label.h"
#include "engine/sound/Sound.h"
#include "engine/trees/BehaviourTree.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/backend/Replies.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/Player.h"
#include "game/items/ItemManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/MultipleSkillsScreen.h"
#include "game/stage/BossHealthBar.h"
#include "game/stage/CameraFollow.h"
#include "game/stage/DropController.h"
#include "game/stage/FlashTexts.h"
#include "game/stage/StagePause.h"
#include "game/stage/VictoryScreen.h"

DESCRIBE(BossHuntControl, GameControl, skillsScreen)
DESCRIBE(CameraBossHunt, Component, _startingPosition, _targetPosition, _cameraSpeed)
DESCRIBE(FlashTextControlBossHunt, FlashTextControl)

void BossHuntControl::OnFirstFrame() {
    GameControl::OnFirstFrame();
    if (IsSignedIn())
        GamesparksManager::RunWhenOnline([stage = Ref(this)] {
            GamesparksManager::Instance.LogEventRequest(
                "GENERATE_COMMON_CRATE_ITEM", IfAlive(stage.Get(), &BossHuntControl::ReceivePrize));
        });
    if (ScreenControl::Instance)
        Create(skillsScreen, ScreenControl::Instance->object->FindChild("Screens"));
    StartRoutine(EndStage());
}

void BossHuntControl::ReceivePrize(const BackendReply& reply) {
    if (IsError(reply, "Boss hunt generate item : ")) return;
    _itemToReward =
        ItemManager::ItemFromRecord(Read<GamesparksData::InventoryItem>(ResponseOf(reply)));
    GivePrizeToBoss();
}

void BossHuntControl::GivePrizeToBoss() const {
    DropController* drops = boss ? boss->object->Get<DropController>() : nullptr;
    if (drops && _itemToReward) drops->itemsToDrop = {_itemToReward};
}

void BossHuntControl::InitializeLevelParameters() {
    GameControl::InitializeLevelParameters();
    if (!_enemyFound) DisableBossBehaviorTree();
}

int BossHuntControl::CalculateAverageEnemyHP() {
    int sum = 0;
    for (int id : {13, 10, 16}) sum += GamesparksData::EnemyDataGS.at(id).HP;
    return sum / 3;
}

// Finds the boss and prepares him before his first frame, which reads his health. He then waits
// until a skill is chosen, unless a single room is being tried out.
void BossHuntControl::DisableBossBehaviorTree() {
    auto hunted = std::ranges::find_if(EnemyDictionary, [](auto& entry) {
        return entry.second && entry.second->object->template Get<BehaviourTree>();
    });
    if (hunted == EnemyDictionary.end()) return;
    _enemyFound = true;
    boss = hunted->second;
    if (IsSignedIn())
        boss->Stats()->MaxHealth = boss->Stats()->CurrentHP = CalculateAverageEnemyHP();
    if (BossHealthBar::Instance) BossHealthBar::Instance->InitializeBossList();
    boss->object->Add<DropController>();
    GivePrizeToBoss();
    if (!BeginsWithSkill) return;
    boss->object->Get<BehaviourTree>()->SetEnabled(false);
    boss->object->tag = "Untagged";
    boss->IsHidden = true;
    if (Player::Instance) Player::Instance->ClossestEnemy = nullptr;
    StartRoutine(ShowBossName());
}

Routine BossHuntControl::BeginFight() {
    FlashTextControl::Instance->Activate("Fight");
    co_await StageSeconds(1.2f);
    EnableBossBehaviorTree();
}

void BossHuntControl::EnableBossBehaviorTree() {
    if (!boss) return;
    boss->object->Get<BehaviourTree>()->SetEnabled(true);
    boss->object->tag = "Enemy";
    boss->IsHidden = false;
}

Routine BossHuntControl::ShowBossName() {
    co_await Seconds(0.5f);
    if (boss && FlashTextControl::Instance)
        FlashTextControl::Instance->Activate(boss->Stats()->EnemyName);
}

// Leaves time to watch the coins and the prize drop. If the hero fell together with the boss, the
// hunt is won only once he is revived.
Routine BossHuntControl::EndStage() {
    co_await Until([this] { return _enemyFound && EnemyDictionary.IsEmpty(); });
    if (!Player::Instance->PlayerDied) GrantPrize();  // at once: the player may leave early
    co_await Celebrate(8.2f);
    co_await Until([] { return !Player::Instance->PlayerDied; });
    GrantPrize();
    VictoryScreen::Open();
}

// From now on the hunt counts as won, even if the game is closed before the victory screen opens.
void BossHuntControl::StandUp() {
    GameControl::StandUp();
    if (isOver) GrantPrize();
}

EndScreen* BossHuntControl::PendingResultScreen() const {
    return Player::IsUp() ? GameControl::PendingResultScreen() : nullptr;
}

// Grants the prize even if it was missed because it arrived late, or because the hero was down when
// it dropped.
void BossHuntControl::GrantPrize() const {
    auto& loot = ItemManager::playthroughPickedUpLoot;
    if (_itemToReward && std::ranges::find(loot, _itemToReward) == loot.end())
        loot.push_back(_itemToReward);
}

void CameraBossHunt::OnFirstFrame() {
    if (!GameControl::Instance->BeginsWithSkill) return SetEnabled(false);
    _cameraFollow = object->Get<CameraFollow>();
    _cameraFollow->SetEnabled(false);
    _cameraFollow->StopAllRoutines();  // it was about to move to its usual position
    object->SetPosition(_startingPosition);
    StartRoutine(DelayCameraMove());
    ScreenControl::Instance->HideScreen("GameHUD");
    GameControl::Instance->GamePause = GamePause::YES;  // until a skill is chosen
}

Routine CameraBossHunt::DelayCameraMove() {
    co_await Seconds(2);
    _startMove = true;
}

void CameraBossHunt::OnFrame() {
    if (!_startMove) return;
    object->SetPosition(MoveTowards(object->Position(), _targetPosition, _speed * FrameTime()));
    _speed = std::min(_speed + 0.2f, _cameraSpeed);
    if (Distance(object->Position(), _targetPosition) > 0.05f) return;
    _cameraFollow->SetEnabled(true);
    ScreenControl::Instance->ShowScreen("MultipleSkillsScreen");
    MultipleSkillsScreen::Instance->InitializeScreen();
    SetEnabled(false);
}

void FlashTextControlBossHunt::AnimationEvent_BoomSound() {
    const std::string& text = _TextObj->GetText();
    if (text == "AWESOME") return void(Sound::Play("FlashTextBoom"));
    if (text != "Fight") return void(Sound::Play("BossNameSound"));
    Sound::Play("FightGong");
    Sound::Play("Fight");
}
