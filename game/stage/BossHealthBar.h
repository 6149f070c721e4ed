// The bar of a boss stage: what all its bosses have left together. It takes the place of the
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

    void ResetValues();         // at the start of a level
    void InitializeBossList();  // once its enemies are registered, and when more bosses join
    bool CheckForBoss();        // shows itself if there is one
    float Left() const;         // of their health together, 0 to 1

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    void Switch(bool isShown);
    void FlashWith(SceneObject* boss);
    void ShowHealth();

    Ref<Image> HealthBarFill;
    Ref<CanvasGroup> ExperienceBar;
    Ref<Label> BossNameText;
    Ref<HealthBarFlash> _healthBarFlash;
    Ref<TextFlash> _textFlash;

    std::vector<Ref<EnemyBehavior>> _bosses;  // the dead ones too
    float _maxHP = 0;
    bool _bossDeath = false;
};
