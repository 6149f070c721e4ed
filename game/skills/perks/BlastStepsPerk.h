// Makes a running hero drop mines behind him while there are enemies.
#pragma once

#include "engine/Component.h"
#include "engine/Template.h"

class Animator;
class PlayerBehavior;
class PlayerMine;

class BlastStepsPerk : public Component {
public:
    int Damage = 50;  // the skill sets this and the values below from the backend's table
    Ref<PlayerBehavior> Target;
    Template<PlayerMine> Mine;
    float MineInstantiationTimer = 1;  // seconds between two mines
    float MineRadius = 2;
    float MineLifetime = 5;  // seconds

protected:
    void OnEnable() override;
    void OnFirstFrame() override { Start(); }

private:
    void Start();
    Routine LayMines();
    bool IsTimeForMine(const Animator& target) const;
    void LayMine();
};
