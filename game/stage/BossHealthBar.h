// The health bar of a boss stage: the total health left of all its bosses. It replaces the
// experience bar.
#pragma once

#include "engine/Component.h"
#include "engine/Object.h"

class CanvasGroup;
class EnemyBehavior;
class HealthBarFlash;
class Image;
class Label;
class TextFlash;

class BossHealthBar : public Component {
public:
    static inline Ref<BossHealthBar> Instance;
    bool BossStage = false;

    void ResetValues();         // before each set-up of a level
    void InitializeBossList();  // once the enemies are registered, and when more bosses join
    bool CheckForBoss();        // shows the bar if there is a boss
    float HealthLeft() const;   // fraction of the bosses' total health, 0 to 1

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void ShowBar(bool isShown);
    void FlashWith(SceneObject* boss);
    void ShowHealth();

    Ref<Image> HealthBarFill;
    Ref<CanvasGroup> ExperienceBar;
    Ref<Label> BossNameText;
    Ref<HealthBarFlash> _healthBarFlash;
    Ref<TextFlash> _textFlash;

    std::vector<Ref<EnemyBehavior>> _bosses;  // including dead ones
    float _maxHP = 0;
    bool _bossDeath = false;
};
