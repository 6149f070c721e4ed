// The run's coins on the screen, and the texts that float over characters.
#pragma once

#include <string>

#include "engine/Component.h"
#include "engine/Math.h"
#include "engine/Value.h"

class CharacterBehavior;
class Label;

class UITextControl : public Component {
public:
    static inline Ref<UITextControl> Instance;
    static constexpr Color Gain{0.3f, 0.92f, 0.36f, 1};  // of health and other things won

    // Also on the other player's screen. A lifetime below 0 leaves the text its own.
    static void ShowText(CharacterBehavior& target, Vector3 scale, Color color,
                         const std::string& text, float lifetime = -1);
    static void ShowMaxHPText(CharacterBehavior& target, Vector3 scale, Color color,
                              const std::string& text, float animSpeed = -1);

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    Ref<Label> CoinText;
    Ref<SceneObject> _textParent;
};
