#include "game/equipment/EquipmentCharacterRotation.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/EquipmentModel.h"
#include "game/items/ItemController.h"

DESCRIBE(EquipmentCharacterRotation, Component, _rotateSpeedModifier)

static constexpr float TurnBack = 5;  // times the remaining angle, per second

void EquipmentCharacterRotation::OnDrag(const PointerEvent& pointer) {
    Turn(-pointer.moved.x * _rotateSpeedModifier);
}

void EquipmentCharacterRotation::OnPointerClick(const PointerEvent&) {
    Sound::Play("Character_Select");
    if (auto* hero = Hero().Get<EquipmentModel>()) hero->Greet();
}

// Turns the hero back after a drag, the shorter way round.
void EquipmentCharacterRotation::OnFrame() {
    if (_touch || _rotationY == 0) return;
    float left = std::remainder(_rotationY, 360.0f);
    Turn(std::abs(left) < 0.5f ? -_rotationY : -left * std::min(TurnBack * FrameTime(), 1.0f));
}

void EquipmentCharacterRotation::Turn(float degrees) {
    SceneObject& hero = Hero();
    hero.SetRotation(Quaternion::AroundAxis(Vector3::Up(), degrees) * hero.Rotation());
    _rotationY += degrees;
}

SceneObject& EquipmentCharacterRotation::Hero() const {
    return *EquipmentScreen::Instance->itemController->object;
}
