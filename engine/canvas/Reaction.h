// What a button or field does in content: calls an operation by its name.
#pragma once

#include <string>

#include "engine/Json.h"
#include "engine/Object.h"

class SceneObject;
class ContentReport;

// Calls it on each component of the target that has it. Without a target that is the button's own
// object or the nearest one above that knows the operation, such as its popup's controller; else
// the only one in the scene that does, such as the popup manager. A value is one argument, a list
// several; a field that has changed passes its new value when none is given.
struct Reaction {
    Ref<SceneObject> target;
    std::string operation;
    Json value;

    // `from` has the button or field.
    void Run(SceneObject& from, const Json& newValue = {}) const;
    void Check(ContentReport& report) const;
};
