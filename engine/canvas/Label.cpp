#include "engine/canvas/Label.h"

#include "engine/Describe.h"
#include "engine/Routines.h"
#include "engine/canvas/Brush.h"
#include "engine/canvas/Rect.h"

DESCRIBE(Graphic, CanvasPart, color, takesTouches)
DESCRIBE(Label, Graphic, text, fontSize, smallestSize, weight, alignment, lineSpacing, isWrapped,
         hasTags, isBalanced, outlineColor, outline, fits)

void Label::SetText(std::string_view newText) {
    if (text == newText) return;
    text = newText;
    if (Rect* rect = fits ? Rect::Of(*object) : nullptr) rect->MarkDirty();
}

namespace {
struct Numbered {  // a text, split around its first number
    explicit Numbered(const std::string& text) {
        size_t start = std::min(text.find_first_of("0123456789"), text.size());
        size_t end = std::min(text.find_first_not_of("0123456789", start), text.size());
        before = text.substr(0, start);
        number = std::strtoll(text.c_str() + start, nullptr, 10);
        after = text.substr(end);
    }
    std::string before, after;
    int64_t number;
};
}  // namespace

void Label::CountTo(int64_t number) {
    Numbered now(text);
    CountTo(now.before + std::to_string(number) + now.after);
}

void Label::CountTo(const std::string& newText) {
    StopRoutine(counting);
    Numbered now(text), then(newText);
    if (!IsActiveAndEnabled() || now.number == then.number) return SetText(newText);
    counting = StartRoutine(Count(now.number, then.number, then.before, then.after));
}

// Ends early if the text is set from elsewhere in the meantime.
Routine Label::Count(int64_t from, int64_t to, std::string before, std::string after) {
    constexpr int steps = 20;
    finalText = before + std::to_string(to) + after;
    for (int step = 1; step <= steps; ++step) {
        SetText(before + std::to_string(from + (to - from) * step / steps) + after);
        countedText = text;
        co_await RealSeconds(1.0f / steps);
        if (text != countedText) co_return;
    }
}

void Label::OnDisable() {
    if (Routines::IsRunning(counting) && text == countedText) SetText(finalText);
}

void Label::SetFontSize(float size, float smallest) {
    fontSize = size;
    smallestSize = smallest;
    if (Rect* rect = fits ? Rect::Of(*object) : nullptr) rect->MarkDirty();
}

const TextLayout& Label::Layout(Vector2 box) const {
    TextStyle style{fontSize, weight, alignment, lineSpacing, isWrapped, hasTags, isBalanced};
    bool isSame = layoutText == text && layoutBox == box && layoutSmallestSize == smallestSize;
    // Compares the requested style, since the text may have been laid out at a smaller size.
    if (isSame && layoutStyle == style) return layout;
    layoutText = text;
    layoutBox = box;
    layoutSmallestSize = smallestSize;
    layoutStyle = style;
    auto fitsBox = [&] {
        layout = TextLayout(text, style, box);
        return layout.size.x <= box.x + 0.5f && layout.size.y <= box.y + 0.5f;
    };
    usedSize = fontSize;
    if (fitsBox() || smallestSize <= 0 || smallestSize >= fontSize) return layout;
    float low = smallestSize, high = fontSize;
    while (high - low > 0.5f) {
        style.size = (low + high) / 2;
        (fitsBox() ? low : high) = style.size;
    }
    style.size = usedSize = low;
    fitsBox();
    return layout;
}

float Label::FontSize() const {
    const Rect* rect = Rect::Of(*object);
    if (smallestSize <= 0 || !rect) return fontSize;
    Layout(rect->Size());
    return usedSize;
}

Vector2 Label::TextSize() const {
    const Rect* rect = Rect::Of(*object);
    return Layout(rect ? rect->Size() : Vector2{}).size;
}

Vector2 Label::End() const {
    const Rect* rect = Rect::Of(*object);
    return rect ? rect->Center() + Layout(rect->Size()).end : Vector2{};
}

void Label::Arrange(Rect& rect) {
    if (!fits) return;
    Vector2 size =
        TextLayout(text, {fontSize, weight, alignment, lineSpacing, isWrapped, hasTags, isBalanced},
                   rect.Size())
            .size;
    rect.SetSize({isWrapped ? rect.Size().x : size.x, size.y});
}

void Label::Paint(Brush& brush, const CanvasState& state, const Rect& rect) const {
    const TextLayout& letters = Layout(rect.Size());
    brush.Write(letters, usedSize, *this, state, rect.Center());
}
