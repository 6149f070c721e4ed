// The menu's speech bubble: grows out of something that is locked and explains why.
#pragma once

#include <string>

#include "engine/Math.h"
#include "game/services/MonoAwakeSingleton.h"

class Label;
class Rect;

class ScreenLockInfoBox : public MonoAwakeSingleton<ScreenLockInfoBox> {
public:
    // Opens above the centre of the target by the given offset, or above a point on the screen.
    void SetTextAndPosition(const std::string& text, const Rect& target, float heightOffset);
    void SetTextAndPosition(const std::string& text, Vector2 position, float heightOffset);
    void OnPointerClick() { Close(); }

protected:
    void OnFirstFrame() override;
    void OnFrame() override;

private:
    void Close();
    Routine Open(Vector2 from, float heightOffset);  // in canvas coordinates
    Routine Shrink();
    void Animate(Routine routine);
    void FitText(const std::string& text);
    void SetScale(float scale);

    Ref<Rect> _RectTransform, _ArrowRectTransform;
    Ref<Label> _TextMesh;
    float widest = 0;
    float _AnimSpeed = 6;  // change of scale per second
    bool _opened = false;
    RoutineHandle animation;
};
