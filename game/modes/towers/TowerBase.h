// What the hero defends in tower defence. It has no health of its own: who gets in hurts him.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Object.h"

class EnemyBehavior;
class HealthBarFlash;
class Image;

class TowerMain : public Component {
public:
    Ref<SceneObject> DestroyerForEnemy;  // where those who want this base go

    void LetIn(const EnemyBehavior& enemy);
};

// All bases of the level.
class PlayerTowersController : public Component {
public:
    static inline Ref<PlayerTowersController> Instance;

    const std::vector<Ref<TowerMain>>& GetTowers() const { return _towerObjects; }

protected:
    void OnCreate() override;

private:
    std::vector<Ref<TowerMain>> _towerObjects;
};

// The hero's health once more, over the base.
class TowerBaseHPController : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Image> _baseHpSliderBar;
    Ref<HealthBarFlash> flash;
    int shownHealth = 0;
};
