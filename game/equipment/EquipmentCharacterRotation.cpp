#include "game/equipment/EquipmentCharacterRotation.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/sound/Sound.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/items/EquipmentModel.h"
#include "game/items/ItemController.h"

DESCRIBE(EquipmentCharacterRotation, Component, _rotateSpeedModifier)

static constexpr float TurnBackSpeed = 5;  // multiple of the remaining angle, per second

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
    float remaining = std::remainder(_rotationY, 360.0f);
    Turn(std::abs(remaining) < 0.5f ? -_rotationY
                                    : -remaining * std::min(TurnBackSpeed * FrameTime(), 1.0f));
}

void EquipmentCharacterRotation::Turn(float degrees) {
    SceneObject& hero = Hero();
    hero.SetRotation(Quaternion::AroundAxis(Vector3::Up(), degrees) * hero.Rotation());
    _rotationY += degrees;
}

SceneObject& EquipmentCharacterRotation::Hero() const {
    return *EquipmentScreen::Instance->itemController->object;
}
