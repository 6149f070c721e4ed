#include "engine/canvas/TextLayout.h"

#include <charconv>

std::u32string FromUtf8(std::string_view text) {
    std::u32string letters;
    letters.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        unsigned char first = text[i++];
        int extraBytes = first < 0x80   ? 0
                         : first < 0xC2 ? -1
                         : first < 0xE0 ? 1
                         : first < 0xF0 ? 2
                                        : 3;
        char32_t letter = extraBytes <= 0 ? first : first & (0x3F >> extraBytes);
        bool isValid = extraBytes >= 0 && first < 0xF5 && i + extraBytes <= text.size();
        for (int k = 0; isValid && k < extraBytes; ++k) {
            isValid = (text[i + k] & 0xC0) == 0x80;
            letter = letter << 6 | (text[i + k] & 0x3F);
        }
        if (isValid) i += extraBytes;
        letters += isValid ? letter : U'?';
    }
    return letters;
}

void AppendUtf8(std::string& text, char32_t letter) {
    if (letter < 0x80) {
        text += char(letter);
        return;
    }
    int extraBytes = letter < 0x800 ? 1 : letter < 0x10000 ? 2 : 3;
    text += char((0xFF00 >> (extraBytes + 1) & 0xFF) | letter >> (6 * extraBytes));
    while (extraBytes-- > 0) text += char(0x80 | (letter >> (6 * extraBytes) & 0x3F));
}

static char32_t ToUpper(char32_t letter) {
    auto isIn = [&](char32_t first, char32_t last) { return letter >= first && letter <= last; };
    if (isIn('a', 'z') || isIn(U'а', U'я')) return letter - 32;
    if (isIn(U'à', U'þ') && letter != U'÷') return letter - 32;
    if (isIn(U'ѐ', U'џ')) return letter - 80;
    if (letter == U'ı') return 'I';
    if (letter == U'ß') return U'ẞ';
    if (isIn(U'ź', U'ž')) return letter - (letter % 2 == 0);  // upper and lower case alternate
    if (isIn(U'Ā', U'ķ') || isIn(U'Ŋ', U'ŷ')) return letter - letter % 2;
    return letter;
}

std::string ToUpper(std::string_view text) {
    std::string upper;
    for (char32_t letter : FromUtf8(text)) AppendUtf8(upper, ToUpper(letter));
    return upper;
}

std::string FirstLetters(std::string_view text, size_t maxCount) {
    std::string first;
    for (char32_t letter : FromUtf8(text).substr(0, maxCount)) AppendUtf8(first, letter);
    return first;
}

static std::optional<Color> ColorNamed(std::string_view name) {
    static const std::pair<std::string_view, unsigned> names[] = {
        {"red", 0xFF4D4D},    {"green", 0x5FDD6C},  {"blue", 0x4F8CFF},  {"yellow", 0xFFD84A},
        {"orange", 0xFF9A3D}, {"purple", 0xB06BFF}, {"white", 0xFFFFFF}, {"black", 0x000000},
        {"grey", 0x9AA3B5},   {"gray", 0x9AA3B5},   {"cyan", 0x5BE4FF}};
    for (const auto& [known, rgb] : names)
        if (known == name) return Color::FromHex(rgb);
    unsigned rgb = 0;
    if (name.size() != 7 || name[0] != '#') return {};
    auto [end, error] = std::from_chars(name.data() + 1, name.data() + 7, rgb, 16);
    if (error != std::errc() || end != name.data() + 7) return {};
    return Color::FromHex(rgb);
}

namespace {
struct Letter {
    char32_t letter;
    std::optional<Color> color;
};
struct Line {
    size_t first, last;  // `last` is one past the last letter
    float width;
    bool endsInWord = false;
};
}  // namespace

// Strips colour tags from the text; anything else in angle brackets is kept.
static std::vector<Letter> ReadTags(const std::string& text, bool hasTags) {
    std::vector<Letter> letters;
    std::vector<std::optional<Color>> colors{{}};
    std::string_view rest = text;
    while (!rest.empty()) {
        size_t end = rest.find('>');
        if (hasTags && rest.starts_with("</color>") && colors.size() > 1) {
            colors.pop_back();
            rest.remove_prefix(8);
            continue;
        }
        if (hasTags && rest.starts_with("<color=") && end != rest.npos) {
            if (std::optional<Color> color = ColorNamed(rest.substr(7, end - 7))) {
                colors.push_back(color);
                rest.remove_prefix(end + 1);
                continue;
            }
        }
        size_t next = hasTags ? std::min(rest.find('<', 1), rest.size()) : rest.size();
        for (char32_t letter : FromUtf8(rest.substr(0, next)))
            if (letter != U'\r') letters.push_back({letter, colors.back()});
        rest.remove_prefix(next);
    }
    return letters;
}

// A line may begin with any Chinese or Japanese character, but not with closing punctuation, even
// where French puts a space before it.
static bool IsWide(char32_t letter) {
    return (letter >= 0x2E80 && letter < 0xA4D0) || (letter >= 0xF900 && letter < 0xFB00) ||
           (letter >= 0xFF00 && letter < 0xFFF0);
}
static bool MayBreakBefore(char32_t before, char32_t letter) {
    static constexpr std::u32string_view closing = U"、。，．！？：；）」』】》〉”’!?,.:;)%ー";
    static constexpr std::u32string_view opening = U"（「『【《〈“‘(";
    if (letter == U' ' || closing.find(letter) != closing.npos) return false;
    if (before == U' ' || before == U'-') return true;
    return (IsWide(before) || IsWide(letter)) && opening.find(before) == opening.npos;
}

// Japanese has no spaces, but most words end in hiragana and begin with another script.
static bool BeginsWord(char32_t before, char32_t letter) {
    auto isHiragana = [](char32_t character) { return character > 0x3040 && character < 0x30A0; };
    static constexpr std::u32string_view marks = U"、。，！？：； -";
    return (isHiragana(before) && !isHiragana(letter)) || marks.find(before) != marks.npos;
}

static std::vector<Line> BreakLines(const std::vector<Letter>& letters, const TextStyle& style,
                                    float room, bool keepsWords) {
    struct Break {
        size_t at = 0;    // where the line may end; 0: nowhere
        float width = 0;  // excluding the spaces before it
    };
    Break anywhere, word;
    std::vector<Line> lines;
    size_t first = 0;
    float pen = 0, inkedWidth = 0;
    char32_t before = 0;
    auto end = [&](const Line& line, size_t next) {
        lines.push_back(line);
        first = next;
        anywhere = word = {};
        pen = inkedWidth = 0;
        before = 0;
    };
    for (size_t i = 0; i < letters.size(); ++i) {
        char32_t letter = letters[i].letter;
        if (letter == U'\n') {
            end({first, i, inkedWidth}, i + 1);
            continue;
        }
        if (i > first && MayBreakBefore(before, letter)) {
            anywhere = {i, inkedWidth};
            if (BeginsWord(before, letter)) word = anywhere;
        }
        pen += Fonts::Advance(style.weight, before, letter) * style.size;
        before = letter;
        if (letter == U' ') continue;
        inkedWidth = pen;
        if (!style.isWrapped || inkedWidth <= room + 0.01f || anywhere.at == 0) continue;
        const Break last = keepsWords && word.at > 0 ? word : anywhere;
        i = last.at - 1;  // continue from there
        end({first, last.at, last.width, last.at != word.at}, last.at);
    }
    lines.push_back({first, letters.size(), inkedWidth});
    return lines;
}

// Keeps words whole unless that would take an extra line.
static std::vector<Line> BreakLines(const std::vector<Letter>& letters, const TextStyle& style,
                                    float room) {
    std::vector<Line> lines = BreakLines(letters, style, room, true);
    if (lines.size() == 1) return lines;
    std::vector<Line> fewest = BreakLines(letters, style, room, false);
    return fewest.size() < lines.size() ? fewest : lines;
}

// Makes the lines as narrow as possible without adding a line or splitting another word.
static std::vector<Line> BalancedLines(const std::vector<Letter>& letters, const TextStyle& style,
                                       float room) {
    auto countSplitWords = [](const std::vector<Line>& lines) {
        return std::ranges::count(lines, true, &Line::endsInWord);
    };
    std::vector<Line> lines = BreakLines(letters, style, room);
    for (float low = 0, high = room; high - low > 1;) {
        float middle = (low + high) / 2;
        std::vector<Line> narrower = BreakLines(letters, style, middle);
        bool isEnough =
            narrower.size() == lines.size() && countSplitWords(narrower) <= countSplitWords(lines);
        (isEnough ? high : low) = middle;
        if (isEnough) lines = std::move(narrower);
    }
    return lines;
}

TextLayout::TextLayout(const std::string& text, const TextStyle& style, Vector2 box) {
    std::vector<Letter> all = ReadTags(text, style.hasTags);
    if (all.empty()) all.push_back({U' ', {}});  // empty text still has a position and a height
    std::vector<Line> lines =
        style.isBalanced ? BalancedLines(all, style, box.x) : BreakLines(all, style, box.x);
    float pitch = style.size * Fonts::LineHeight * style.lineSpacing;
    size.y = pitch * float(lines.size() - 1) + style.size * Fonts::LineHeight;
    for (const Line& line : lines) size.x = std::max(size.x, line.width);

    Vector2 side = AlignmentFraction(style.alignment) - Vector2{0.5f, 0.5f};
    float middle = side.y * (box.y - size.y) + (size.y - style.size * Fonts::LineHeight) / 2;
    letters.reserve(all.size());
    for (const Line& line : lines) {
        Vector2 pen{side.x * (box.x - line.width) - line.width / 2,
                    middle - Fonts::CapitalHeight / 2 * style.size};
        char32_t before = 0;
        for (size_t i = line.first; i < line.last; ++i) {
            const auto& [letter, color] = all[i];
            float width = Fonts::Advance(style.weight, before, letter) * style.size;
            float kerning = width - Fonts::Advance(style.weight, 0, letter) * style.size;
            if (letter != U' ') letters.push_back({letter, pen + Vector2{kerning, 0}, color});
            pen.x += width;
            before = letter;
        }
        end = pen;
        middle -= pitch;
    }
}
