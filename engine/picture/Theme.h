// Tells in which colours a scene is painted: one of the themes in palette.json.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"

class Theme : public Component {
public:
    std::string theme;
};

// The shapes below its object have colours of their own, where several worlds lie side by side.
class LocalTheme : public Component {
public:
    static const std::vector<LocalTheme*>& All();

    std::string theme;

private:
    void OnEnable() override;
    void OnDisable() override;
};
