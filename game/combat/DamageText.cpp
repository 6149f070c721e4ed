#include "game/combat/DamageText.h"

#include <charconv>

#include "engine/Random.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "game/combat/CharacterBehavior.h"
#include "game/combat/HealthUI.h"

DESCRIBE(DamageText, Component, Text, Lifetime, RandomDamageTextPositionOffset)

void DamageText::Follow(CharacterBehavior& target) {
    Target = &target;
    _lastPos = target.object->Position();
}

// Returns the damage that a text shows; none for words and healing.
static std::optional<int> ParseDamage(const std::string& text) {
    int loss = 0;
    const char* end = text.data() + text.size();
    bool isLoss = text.starts_with("-") &&
                  std::from_chars(text.data(), end, loss) == std::from_chars_result{end, {}};
    return isLoss ? std::optional(loss) : std::nullopt;
}

DamageText* DamageText::MergeIntoRecent(const CharacterBehavior& target, Vector3 scale, Color color,
                                        const std::string& text) {
    constexpr float maxAge = 0.5f;
    std::optional<int> loss = ParseDamage(text);
    for (DamageText* other : all) {
        std::optional<int> sum = ParseDamage(other->Text->GetText());
        if (!loss || !sum || other->Target.Get() != &target || other->age > maxAge) continue;
        other->Text->SetText(::Text(int64_t(*sum) + *loss));
        if (scale.x >= other->object->LocalScale().x) {
            other->object->SetLocalScale(scale);
            other->Text->color = color;
        }
        return other;
    }
    return nullptr;
}

void DamageText::OnFirstFrame() {
    Rect* rect = Rect::Of(*object);
    Vector2 scatter{
        Chance().Range(-RandomDamageTextPositionOffset.x, RandomDamageTextPositionOffset.x),
        Chance().Range(0.0f, RandomDamageTextPositionOffset.y)};
    _containerRectTransform = rect->Parent();
    if (!_containerRectTransform) return;
    if (Target) _lastPos = Target->object->Position();
    size = Text->TextSize();
    offset = rect->Offset() + scatter - WorldToCanvas(*_containerRectTransform, _lastPos);
    // Two overlapping numbers would read as one larger number.
    for (int row = 0; row < 5 && OverlapsAnother(); ++row) offset.y += size.y * 0.8f;
}

bool DamageText::OverlapsAnother() const {
    for (const DamageText* other : all) {
        if (other == this || !other->IsAlive() || other->Target != Target ||
            other->_containerRectTransform != _containerRectTransform)
            continue;
        float risen = other->Text->object->LocalPosition().y - Text->object->LocalPosition().y;
        Vector2 apart = other->offset + Vector2{0, risen} - offset;
        Vector2 space = (size + other->size) / 2;
        if (std::abs(apart.x) < space.x && std::abs(apart.y) < space.y * 0.75f) return true;
    }
    return false;
}

// If the character is gone, the text stays at its last position.
void DamageText::OnFrame() {
    Lifetime -= FrameTime();
    age += FrameTime();
    if (Lifetime < 0) return object->Destroy();
    if (Target) _lastPos = Target->object->Position();
    if (!_containerRectTransform) return;
    Vector2 place = WorldToCanvas(*_containerRectTransform, _lastPos) + offset;
    float half = size.x * 0.65f;  // it pops up larger than its final size
    place.x = std::max(half, std::min(place.x, _containerRectTransform->Width() - half));
    Rect::Of(*object)->SetOffset(place);
}
