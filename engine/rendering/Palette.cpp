#include "engine/rendering/Palette.h"

#include <deque>
#include <map>

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Log.h"

struct NamedColor {
    std::string name;
    Color color;
};

static struct {
    std::deque<NamedColor> colors;  // indices stay valid when the file is reloaded
    std::string theme;
    std::map<std::string, Palette::Colors> others;  // themes that only part of the scene uses
    bool isRead = false;
} palette;

static void AddOrReplace(const Json& colors) {
    for (const JsonMember& member : colors.Members()) {
        ContentReader reader;
        Color color;
        ReadField(color, member.value, reader);
        reader.LogErrors();
        auto known =
            std::find_if(palette.colors.begin(), palette.colors.end(),
                         [&](const NamedColor& other) { return other.name == member.key; });
        if (known == palette.colors.end())
            palette.colors.push_back({member.key, color});
        else
            known->color = color;
    }
}

static void Read() {
    palette.isRead = true;
    const Json* file = Content::Read("", "palette");
    if (!file) return;
    AddOrReplace((*file)["colors"]);
    if (palette.theme.empty()) return;
    const Json* theme = (*file)["themes"].Find(palette.theme);
    if (!theme) return LogError("palette.json has no theme \"", palette.theme, "\"");
    AddOrReplace(*theme);
}

const Palette::Colors& Palette::Of(const std::string& theme) {
    if (!palette.isRead) Read();
    Colors& colors = palette.others[theme];
    if (colors.size() == palette.colors.size()) return colors;
    colors.resize(palette.colors.size());
    const Json* file = Content::Read("", "palette");
    if (!file) return colors;
    ContentReader reader;
    for (const Json* named : {&(*file)["colors"], &(*file)["themes"][theme]})
        for (const JsonMember& member : named->Members())
            if (int number = Find(member.key); number >= 0)
                ReadField(colors[size_t(number)], member.value, reader);
    return colors;
}

static void Refresh() {
    palette.isRead = false;
    palette.others.clear();
}
static const bool refreshesOnReload = (Content::reloaded.Add(&Refresh), true);

int Palette::Find(const std::string& name) {
    if (!palette.isRead) Read();
    for (size_t i = 0; i < palette.colors.size(); ++i)
        if (palette.colors[i].name == name) return int(i);
    return -1;
}

const Color& Palette::At(int number) {
    if (!palette.isRead) Read();
    return palette.colors[size_t(number)].color;
}

const std::string& Palette::NameOf(int number) {
    return palette.colors[size_t(number)].name;
}

const std::string& Palette::Theme() {
    return palette.theme;
}

void Palette::UseTheme(const std::string& name) {
    if (name == palette.theme) return;
    palette.theme = name;
    Read();
}

void ReadField(PaintColor& field, const Json& json, ContentReader& reader) {
    field.named = -1;
    if (!json.IsText() || json.Text().starts_with('#')) return ReadField(field.own, json, reader);
    field.named = Palette::Find(json.Text());
    if (field.named < 0)
        reader.ReportMismatch(json, "a colour from palette.json or one like \"#FF7A33\"");
}

Json WriteField(const PaintColor& field) {
    return field.named < 0 ? WriteField(field.own) : Json(Palette::NameOf(field.named));
}
