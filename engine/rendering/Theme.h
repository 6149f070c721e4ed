// Selects the colours of a scene: one of the themes in palette.json.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"

class Theme : public Component {
public:
    std::string theme;
};

// Gives the shapes below its object their own colours, for scenes with several worlds side by side.
class LocalTheme : public Component {
public:
    static const std::vector<LocalTheme*>& All();

    std::string theme;

private:
    void OnEnable() override;
    void OnDisable() override;
};
