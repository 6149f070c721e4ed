#include "game/items/EquipmentModel.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/animation/Animator.h"

DESCRIBE(EquipmentModel, Component)

void EquipmentModel::Greet() {
    object->Get<Animator>()->SetTrigger("EquipmentIdle");
}
