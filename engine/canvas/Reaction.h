// What a button or field does, as set in content: calls an operation by name.
#pragma once

#include <string>

#include "engine/Json.h"
#include "engine/Object.h"

class SceneObject;
class ContentReport;

// Calls the operation on each component of the target that has it. If no target is set, looks for
// an object with that operation: first the button's own, then its parents, such as its popup's
// controller, and finally the whole scene, where only one object may have it, such as the popup
// manager. A list is passed as several arguments. If no value is set, a field passes its new value.
struct Reaction {
    Ref<SceneObject> target;
    std::string operation;
    Json value;

    // `from` is the object with the button or field.
    void Run(SceneObject& from, const Json& newValue = {}) const;
    void Check(ContentReport& report) const;
};
