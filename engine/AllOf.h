// Gives its object a child for each template of a content folder, with the template's name: adding
// a file is all that a new one needs.
#pragma once

#include <string>

#include "engine/Component.h"

class AllOf : public Component {
private:
    int Order() const override { return -900; }  // others on the object look for them at once
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

    std::string folder;  // below content/templates
};
