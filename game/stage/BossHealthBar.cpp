#include "game/stage/BossHealthBar.h"

#include "engine/Scenes.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/combat/HealthBarFlashControl.h"
#include "game/combat/Parameters.h"
#include "game/services/TextFlash.h"
#include "game/stage/GameControl.h"
#include "game/stage/InfoTexts.h"

DESCRIBE(BossHealthBar, Component, HealthBarFill, ExperienceBar, BossNameText, _healthBarFlash,
         _textFlash)

void BossHealthBar::OnCreate() {
    if (!Instance) Instance = this;
}

void BossHealthBar::ResetValues() {
    BossStage = _bossDeath = false;
    _maxHP = 0;
}

void BossHealthBar::ShowBar(bool isShown) {
    object->Get<CanvasGroup>()->opacity = isShown;
    ExperienceBar->opacity = !isShown;
}

void BossHealthBar::FlashWith(SceneObject* boss) {
    HealthBarFlashControl* flashes = HealthBarFlashControl::Instance.Get();
    if (!flashes) return;
    flashes->AddHealthBarFlash(boss, _healthBarFlash);
    flashes->AddTextFlash(boss, _textFlash);
}

bool BossHealthBar::CheckForBoss() {
    if (!GameControl::Instance) return false;
    for (auto& [boss, behavior] : GameControl::Instance->EnemyDictionary) {
        if (!boss || boss->layer != Parameters::BossLayer) continue;
        FlashWith(boss.Get());
        ShowBar(true);
        return BossStage = true;
    }
    return false;
}

void BossHealthBar::InitializeBossList() {
    _maxHP = 0;
    _bosses.clear();
    for (auto& [boss, behavior] : GameControl::Instance->EnemyDictionary) {
        if (!boss || boss->layer != Parameters::BossLayer) continue;
        FlashWith(boss.Get());
        _bosses.push_back(behavior);
        _maxHP += float(behavior->Stats()->MaxHealth);
    }
    if (_bosses.empty()) return;
    ShowHealth();
    ShowBar(true);
}

float BossHealthBar::HealthLeft() const {
    float left = 0;
    for (auto& boss : _bosses)
        if (boss) left += float(boss->Stats()->CurrentHP);
    return _maxHP > 0 ? left / _maxHP : 0;
}

void BossHealthBar::ShowHealth() {
    if (!_bosses.empty() && _bosses.front())
        BossNameText->SetText(_bosses.front()->Stats()->EnemyName);
    HealthBarFill->fill = HealthLeft();
}

void BossHealthBar::OnFrame() {
    if (!BossStage || !GameControl::Instance) return;
    if (!GameControl::Instance->EnemyDictionary.IsEmpty()) return ShowHealth();
    ShowBar(false);
    if (std::exchange(_bossDeath, true)) return;
    GameControl::Instance->StartBossEffectsCoroutine();
    if (InfoTexts* infoTexts = Scenes::FindFirst<InfoTexts>()) infoTexts->BossIsKilled();
}
