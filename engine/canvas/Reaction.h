// What a button or field does, as set in content: calls an operation by name.
#pragma once

#include <string>

#include "engine/Json.h"
#include "engine/Object.h"

class SceneObject;
class ContentReport;

// Calls the operation on each component of the target that has it. Without a target, that is the
// nearest object that has it, from the button's own upwards, such as its popup's controller;
// failing that, the only one in the scene, such as the popup manager. A value is one argument, a
// list several; without a value, a field that has changed passes its new one.
struct Reaction {
    Ref<SceneObject> target;
    std::string operation;
    Json value;

    // `from` is the object with the button or field.
    void Run(SceneObject& from, const Json& newValue = {}) const;
    void Check(ContentReport& report) const;
};
