// Gives its object one child per template in a content folder, named after the template. To add
// one, just add a file.
#pragma once

#include <string>

#include "engine/Component.h"

class AllOf : public Component {
private:
    int Order() const override { return -900; }  // early, since other components need the children
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

    std::string folder;  // below content/templates
};
