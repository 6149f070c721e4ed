// What a button or field does in content: calls an operation by its name.
#pragma once

#include <string>

#include "engine/Json.h"
#include "engine/Object.h"

class SceneObject;
class ContentReport;

// Calls it on each component of the target that has it. A value is one argument, a list several; a
// field that has changed passes its new value when none is given.
struct Reaction {
    Ref<SceneObject> target;
    std::string operation;
    Json value;

    void Run(const Json& newValue = {}) const;
    void Check(ContentReport& report) const;
};
