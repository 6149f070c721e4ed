// A spot where the hero builds a tower by standing near it. Leaving resets the progress.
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
    void Build(Player& hero);

    Template<> _tower;
    float _rangeForPlayer = 1.5f;
    float _speedForFillAmount = 0.5f;  // share of the work done per second
    Ref<Image> _towerSpotFill;         // shows the progress
    Ref<ParticleEffect> _buildingParticle;
    bool _buildingTower = false;  // the hero is in reach
};

// The hammer in the hero's hand while he builds. Each blow plays a sound and an effect.
class BuilderHammer : public Component {
protected:
    void OnEnable() override;

private:
    void Blow();
};
