// No scene of the game uses these: small helpers for canvases and effects, and guaranteed hearts.
#include "engine/Scenes.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"
#include "engine/rendering/Drawable.h"
#include "game/backend/records/Hazards.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/EnemyParameters.h"
#include "game/stage/Roster.h"

class FlashControll : public Component {  // an animation controls the glow of its figure
public:
    float FlashLerp = 0;

protected:
    void OnFrame() override;
};

class FIreFixedRotation : public Component {  // keeps flames upright, whatever carries them
protected:
    void OnFrame() override;
};

// Stacks its object's camera on top of every new scene's main camera.
class OverlayUICamera : public Component {
protected:
    void OnEnable() override;
    void OnDisable() override;

private:
    void OnSceneLoaded(const std::string& scene);
};

// Scales canvases by the width on narrow screens, and by the height on others.
class ScalerModifier : public Component {
protected:
    void OnFrame() override;
};

DESCRIBE(FlashControll, Component, FlashLerp)
DESCRIBE(FIreFixedRotation, Component)
DESCRIBE(OverlayUICamera, Component)
DESCRIBE(ScalerModifier, Component)

void FlashControll::OnFrame() {
    if (Drawable* drawn = object->Get<Drawable>()) drawn->material.glow = FlashLerp;
}

void FIreFixedRotation::OnFrame() {
    object->SetRotation(Quaternion::Look(Vector3::Up(), -Vector3::Forward()));
}

void OverlayUICamera::OnEnable() {
    Scenes::loaded.Add(this, &OverlayUICamera::OnSceneLoaded);
}

void OverlayUICamera::OnDisable() {
    Scenes::loaded.Remove(this, &OverlayUICamera::OnSceneLoaded);
}

void OverlayUICamera::OnSceneLoaded(const std::string&) {
    if (Camera* main = Camera::Main()) main->stack.push_back(object->Get<Camera>());
}

void ScalerModifier::OnFrame() {
    constexpr float referenceRatio = 0.55803573f;
    Vector2 size = Rect::Of(*object)->Size();
    float match = size.x / size.y < referenceRatio ? 0.0f : 1.0f;
    Canvas* canvas = object->Get<Canvas>();
    if (canvas && canvas->Match() != match) canvas->SetMatch(match);
}

bool GamesparksData::HealData::AssignHearts() const {
    int heartsLeft = HeartPerLevel;
    if (heartsLeft < 1) return false;
    for (auto& [object, enemy] : Roster::Present->EnemyDictionary) {
        if (!enemy || !enemy->CharacterParameters) return false;
        if (heartsLeft == 0) return true;
        enemy->Stats()->HeartDropChance = 100;
        --heartsLeft;
    }
    return heartsLeft == 0;
}
