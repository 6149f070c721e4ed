#include "engine/rendering/Drawable.h"

#include "engine/Describe.h"

DESCRIBE(Material, void, color, flash, glow, part, name)
DESCRIBE(Drawable, Component, material, sortingOrder)

static std::vector<Drawable*> all;

const std::vector<Drawable*>& Drawable::All() {
    return all;
}

void Drawable::OnEnable() {
    index = all.size();
    all.push_back(this);
}

void Drawable::OnDisable() {
    all[index] = all.back();
    all[index]->index = index;
    all.pop_back();
}

static bool IsColorName(std::string_view name) {
    return name == "_BaseColor" || name == "_Color" || name == "_TintColor";
}
static bool IsGlowName(std::string_view name) {
    return name == "Glow" || name == "_Glow" || name == "_FlashLerp";
}

Color Material::GetColor(std::string_view wanted) const {
    if (IsColorName(wanted)) return color;
    if (wanted == "_FlashColor") return flash;
    for (const auto& [key, value] : others)
        if (key == wanted) return value;
    return {};
}

void Material::SetColor(std::string_view wanted, Color value) {
    if (IsColorName(wanted)) {
        color = value;
    } else if (wanted == "_FlashColor") {
        flash = value;
    } else {
        for (auto& [key, kept] : others)
            if (key == wanted) return void(kept = value);
        others.emplace_back(wanted, value);
    }
}

float Material::GetFloat(std::string_view wanted) const {
    if (IsGlowName(wanted)) return glow;
    if (wanted == "_AlphaCutOut") return part;
    for (const auto& [key, value] : others)
        if (key == wanted) return value.r;
    return 0;
}

void Material::SetFloat(std::string_view wanted, float value) {
    if (IsGlowName(wanted))
        glow = value;
    else if (wanted == "_AlphaCutOut")
        part = value;
    else
        SetColor(wanted, {value, 0, 0, 0});
}
