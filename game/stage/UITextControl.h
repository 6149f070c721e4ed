// Shows the run's coins, and the texts that float above characters.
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
    static constexpr Color Gain{0.3f, 0.92f, 0.36f, 1};  // for health and other gains

    // Also shown on the other player's screen. A negative lifetime or speed keeps the text's own.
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
