// A number or word that floats over a character for a moment.
#pragma once

#include "engine/Component.h"
#include "engine/Math.h"

class CharacterBehavior;
class Label;
class Rect;

class DamageText : public Component {
public:
    Ref<Label> Text;
    float Lifetime = 0.7f;
    Vector2 RandomDamageTextPositionOffset{60, 50};  // canvas units; x to both sides, y upwards

    void Follow(CharacterBehavior& target);
    // Adds a number to one shown over the same character within the last half second; the sum takes
    // the look of the larger one. Returns null if there is nothing to add to.
    static DamageText* MergeIntoRecent(const CharacterBehavior& target, Vector3 scale, Color color,
                                       const std::string& text);

protected:
    void OnEnable() override { all.push_back(this); }
    void OnDisable() override { std::erase(all, this); }
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool OverlapsAnother() const;

    static inline std::vector<DamageText*> all;  // all on screen

    Ref<CharacterBehavior> Target;
    Ref<Rect> _containerRectTransform;
    Vector2 offset;  // from the character's position on the canvas
    Vector2 size;    // of the text
    Vector3 _lastPos;
    float age = 0;
};
