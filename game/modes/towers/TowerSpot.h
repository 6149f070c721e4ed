// A place on which the hero builds a tower by standing near it. Whoever leaves begins anew.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Template.h"

class Image;
class ParticleEffect;
class Player;

class TowerSpot : public Component {
protected:
    void OnFrame() override;

private:
    void CheckDistFromPlayer();
    void Work(Player& hero);

    Template<> _tower;
    float _rangeForPlayer = 1.5f;
    float _speedForFillAmount = 0.5f;  // of the work done in a second
    Ref<Image> _towerSpotFill;         // how much of it is done
    Ref<ParticleEffect> _buildingParticle;
    bool _buildingTower = false;  // the hero is in reach
};

// In the hero's hand while he builds: heard and seen with each blow.
class BuilderHammer : public Component {
protected:
    void OnEnable() override;

private:
    void Blow();
};
