// The base that the hero defends in tower defence. It has no health of its own: enemies that get in
// hurt the hero.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Object.h"

class EnemyBehavior;
class HealthBarFlash;
class Image;

class TowerMain : public Component {
public:
    Ref<SceneObject> DestroyerForEnemy;  // where this base's attackers are heading

    void OnEnemyEntered(const EnemyBehavior& enemy);
};

// All the level's bases.
class PlayerTowersController : public Component {
public:
    static inline Ref<PlayerTowersController> Instance;

    const std::vector<Ref<TowerMain>>& GetTowers() const { return _towerObjects; }

protected:
    void OnCreate() override;

private:
    std::vector<Ref<TowerMain>> _towerObjects;
};

// A second bar for the hero's health, over the base.
class TowerBaseHPController : public Component {
protected:
    void OnFrame() override;

private:
    Ref<Image> _baseHpSliderBar;
    Ref<HealthBarFlash> flash;
    int shownHealth = 0;
};
