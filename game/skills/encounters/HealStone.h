// The heal stone: a glowing cube whose parts fly apart when it heals.
#pragma once

#include "engine/Math.h"
#include "engine/Template.h"
#include "engine/animation/Curve.h"
#include "game/skills/encounters/Encounter.h"

class Drawable;
class ParticleEffect;
class TotemHelpChose;

// Offers a blessing when the hero touches it.
class HealStoneNew : public Encounter {
protected:
    void OnTouched() override;
};

class HealstoneAnimControl : public Component {
public:
    void StartHelingEffect();
    void OffVisualEffect();  // puts out its fire

protected:
    void OnFirstFrame() override;
    void CheckContent(ContentReport& report) const override;

private:
    Routine Open();
    Routine Extinguish();
    void Pose(float opened);
    void SendShockwave();

    float _Speed = 0.7f;  // passes of the curve per second
    Curve _Curve;         // how far the cube is open over time, 0 to 1
    float _Distance = 0.35f;
    std::vector<Ref<SceneObject>> _CubeParts;
    std::vector<Ref<Drawable>> _InnerGlow, _Highlight;
    float _GlowFrom = 0, _GlowTo = 1, _HighlightFrom = 0, _HighlightTo = 0.6f;
    float _ShockwaveBoundary = 0.8f;  // the value of the curve that releases the shockwave
    Template<> _ShockwavePrefab;
    Ref<ParticleEffect> _HealParticle;
    std::vector<Ref<ParticleEffect>> _totemFireParticle;
    std::vector<Ref<SceneObject>> _totemFireElements;

    std::vector<Vector3> _animRootPositions;  // of the parts at rest
};
