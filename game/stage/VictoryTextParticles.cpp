#include "game/stage/VictoryTextParticles.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/rendering/ParticleEffect.h"

DESCRIBE(VictoryTextParticles, Component, _LowerLeft, _UpperRight, _ParticleSystem)

void VictoryTextParticles::OnEnable() {
    Vector3 size = _UpperRight->Position() - _LowerLeft->Position();
    _ParticleSystem->area = {size.x, size.y, 0.1f};
}
