#include "game/services/ParticleManager.h"

#include <set>

#include "engine/Content.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Drawable.h"

DESCRIBE(CameraShakeSettings, void, cameraShakeIntensity, cameraShakeSpeed)
DESCRIBE(ParticleManager, Component, _cameraShakeSettings, criticalDamageSpeed)
DESCRIBE(ParticleData, void, name, particle)
DESCRIBE(SpecificEffects, Component, particleDatas)

SceneObject* SpecificEffects::GetParticle(const std::string& name) {
    for (ParticleData& data : particleDatas) {
        if (data.name != name || !data.particle) continue;
        data.particle->SetActive(false);  // restarts it
        data.particle->SetActive(true);
        return data.particle.Get();
    }
    return nullptr;
}

static bool EffectExists(const std::string& key) {
    return Content::FindFile("templates", key + "Particles") != nullptr;
}

void ParticleManager::CheckName(const std::string& key, ContentReport& report) {
    report.Check(key.empty() || EffectExists(key), Text("there is no effect \"", key, "\""));
}

ParticleReturnData ParticleManager::GetParticle(const std::string& key,
                                                SpecificEffects* specificEffects) {
    if (specificEffects)
        if (SceneObject* own = specificEffects->GetParticle(key)) return {own, true};
    if (EffectExists(key)) return {Create(TemplateNamed(key + "Particles")), false};
    static std::set<std::string> missing;
    if (missing.insert(key).second) Content::ReportError(Text("there is no effect \"", key, "\""));
    return {};
}

void ParticleManager::ShowOnCharacter(const std::string& key, SceneObject& character) {
    ParticleReturnData effect = GetParticle(key, character.Get<SpecificEffects>());
    if (!effect.gameObj || effect.isSpecific) return;
    effect.gameObj->SetPosition(character.Position() + Vector3{0, 0.5f, 0});
    effect.gameObj->DestroyAfter(2);
}

SceneObject* ParticleManager::ShowAt(const std::string& key, Vector3 position, float seconds) {
    SceneObject* effect = GetParticle(key).gameObj.Get();
    if (!effect) return nullptr;
    effect->SetPosition(position);
    effect->DestroyAfter(seconds);
    return effect;
}

void ParticleManager::ShowOn(const std::string& key, SceneObject& target, float seconds,
                             float height) {
    SceneObject* effect = ShowAt(key, target.Position() + Vector3{0, height, 0}, seconds);
    if (effect) effect->SetParent(&target);
}

void ParticleManager::ActivateCameraShake() {
    ActivateCameraShake(_cameraShakeSettings);
}

void ParticleManager::ActivateCameraShake(CameraShakeSettings settings) {
    StopRoutine(_cameraShakeCoroutine);
    _cameraShakeCoroutine = StartRoutine(Shake(settings));
}

// One sweep sideways and two vertical ones; each ends a little beyond its start.
Routine ParticleManager::Shake(CameraShakeSettings settings) {
    Ref<Camera> camera = Camera::Main();
    const Vector3 directions[] = {Vector3::Right(), -Vector3::Up(), -Vector3::Up()};
    for (Vector3 direction : directions) {
        for (float progress = 0; progress < 1 && camera;) {
            progress = MoveTowards(progress, 1.1f, FrameTime() * settings.cameraShakeSpeed);
            float offset = settings.cameraShakeIntensity * (2 * Clamp01(progress) - 1);
            camera->object->SetPosition(camera->object->Position() + direction * offset);
            co_await NextFrame();
        }
    }
}

void ParticleManager::ActivateCriticalDamageEffect(const std::vector<Ref<Drawable>>& renderers,
                                                   float glow) {
    criticalDamageRenderers.RemoveGone();
    for (const Ref<Drawable>& renderer : renderers) {
        if (!renderer) continue;
        RoutineHandle& running = criticalDamageRenderers[renderer];
        StopRoutine(running);
        running = StartRoutine(Flash(renderer, glow));
    }
}

Routine ParticleManager::Flash(Ref<Drawable> renderer, float maxGlow) {
    co_await NextFrame();
    for (float goal : {1.1f, -0.1f}) {
        for (float glow = 1.1f - goal; renderer && glow != goal; co_await NextFrame()) {
            glow = MoveTowards(glow, goal, FrameTime() * criticalDamageSpeed);
            renderer->material.glow = Clamp01(glow) * maxGlow;
        }
    }
}

void ParticleManager::InstantiateForceFieldHitEffect(SceneObject* parent, SceneObject* hitObject) {
    SceneObject* effect = GetParticle("ForceFieldHit").gameObj.Get();
    if (!effect) return;
    effect->SetParent(parent);
    effect->SetLocalPosition({});
    Vector3 outward = (hitObject->Position() - parent->Position()).Flat().Normalized();
    effect->SetRotation(Quaternion::Look(Vector3::Up(), outward));
    effect->DestroyAfter(1);
}
