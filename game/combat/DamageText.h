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
    Vector2 RandomDamageTextPositionOffset{60,
                                           50};  // units of the canvas, to both sides and upwards

    void Follow(CharacterBehavior& target);
    // Half a second's numbers over somebody are one sum, which looks like the largest of them. None
    // when there is nothing to add this text to.
    static DamageText* AddUp(const CharacterBehavior& target, Vector3 scale, Color color,
                             const std::string& text);

protected:
    void OnEnable() override { all.push_back(this); }
    void OnDisable() override { std::erase(all, this); }
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    bool HidesAnother() const;

    static inline std::vector<DamageText*> all;  // that float now; bars stand on the same canvas

    Ref<CharacterBehavior> Target;
    Ref<Rect> _containerRectTransform;
    Vector2 offset;  // beside the character's place on the canvas
    Vector2 size;    // of the text
    Vector3 _lastPos;
    float age = 0;
};
