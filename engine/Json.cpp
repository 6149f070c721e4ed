#include "engine/Json.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "engine/Text.h"

Json::Json() = default;
Json::Json(const Json&) = default;
Json::Json(Json&&) noexcept = default;
Json& Json::operator=(const Json&) = default;
Json& Json::operator=(Json&&) noexcept = default;
Json::~Json() = default;
Json::Json(bool value) : value(value) {}
Json::Json(int value) : value(int64_t(value)) {}
Json::Json(long value) : value(int64_t(value)) {}
Json::Json(long long value) : value(int64_t(value)) {}
Json::Json(unsigned value) : value(int64_t(value)) {}
Json::Json(double value) : value(value) {}
Json::Json(std::string text) : value(std::move(text)) {}
Json::Json(std::string_view text) : value(std::string(text)) {}
Json::Json(const char* text) : value(std::string(text)) {}
Json::Json(List list) : value(std::move(list)) {}
Json::Json(Map map) : value(std::move(map)) {}
Json::Json(std::initializer_list<JsonMember> members) : value(Map(members)) {}
Json Json::NewMap() {
    return Json(Map{});
}
Json Json::NewList() {
    return Json(List{});
}
void Json::Add(Json item) {
    Items().push_back(std::move(item));
}

static std::vector<std::string>& Sources() {
    static std::vector<std::string> sources{""};
    return sources;
}

class JsonReader {
public:
    JsonReader(std::string_view text, std::string_view name)
        : at(text.data()), end(at + text.size()) {
        auto& sources = Sources();
        auto known = std::find(sources.begin() + 1, sources.end(), name);
        source = uint32_t(known - sources.begin());
        if (known == sources.end()) sources.emplace_back(name);
    }

    Json ReadAll() {
        Json all = ReadValue(0);
        SkipSpace();
        if (at != end) Fail("unexpected text after the end");
        return all;
    }

private:
    [[noreturn]] void Fail(std::string_view what) const {
        throw JsonError(::Text(Sources()[source], ":", line, ": ", what));
    }

    void SkipSpace() {
        for (; at != end; ++at) {
            if (*at == '\n') ++line;
            if (*at == ' ' || *at == '\n' || *at == '\t' || *at == '\r') continue;
            if (*at != '/' || end - at < 2) return;
            if (at[1] == '/') {
                while (at != end && *at != '\n') ++at;
                if (at == end) return;
                ++line;
            } else if (at[1] == '*') {
                for (at += 2; end - at >= 2 && !(at[0] == '*' && at[1] == '/'); ++at)
                    line += *at == '\n';
                if (end - at < 2) Fail("unterminated comment");
                ++at;
            } else {
                return;
            }
        }
    }

    bool Take(char wanted) {
        SkipSpace();
        if (at == end || *at != wanted) return false;
        ++at;
        return true;
    }

    Json ReadValue(int depth) {
        if (depth > 200) Fail("nested too deeply");
        SkipSpace();
        if (at == end) Fail("expected a value");
        uint32_t first = line;
        Json json;
        if (*at == '{')
            json = ReadMap(depth);
        else if (*at == '[')
            json = ReadList(depth);
        else if (*at == '"')
            json = Json(ReadText());
        else if (*at == '-' || (*at >= '0' && *at <= '9'))
            json = ReadNumber();
        else if (TakeWord("true"))
            json = Json(true);
        else if (TakeWord("false"))
            json = Json(false);
        else if (!TakeWord("null"))
            Fail("expected a value");
        json.line = first;
        json.source = source;
        return json;
    }

    bool TakeWord(std::string_view word) {
        if (!std::string_view(at, end).starts_with(word)) return false;
        at += word.size();
        return true;
    }

    Json ReadMap(int depth) {
        ++at;
        Json::Map map;
        if (!Take('}')) {
            do {
                SkipSpace();
                if (at == end || *at != '"') Fail("expected a key");
                std::string key = ReadText();
                if (!Take(':')) Fail("expected ':'");
                map.push_back({std::move(key), ReadValue(depth + 1)});
            } while (Take(','));
            if (!Take('}')) Fail("expected ',' or '}'");
        }
        return Json(std::move(map));
    }

    Json ReadList(int depth) {
        ++at;
        Json::List list;
        if (!Take(']')) {
            do list.push_back(ReadValue(depth + 1));
            while (Take(','));
            if (!Take(']')) Fail("expected ',' or ']'");
        }
        return Json(std::move(list));
    }

    Json ReadNumber() {
        const char* last = at;
        while (last != end &&
               std::string_view("+-.eE0123456789").find(*last) != std::string_view::npos)
            ++last;
        int64_t whole = 0;
        if (auto read = std::from_chars(at, last, whole);
            read.ec == std::errc() && read.ptr == last) {
            at = last;
            return Json(whole);
        }
        double number = 0;
        if (auto read = std::from_chars(at, last, number);
            read.ec == std::errc() && read.ptr == last) {
            at = last;
            return Json(number);
        }
        Fail("invalid number");
    }

    std::string ReadText() {
        std::string text;
        for (++at;; ++at) {
            if (at == end || *at == '\n') Fail("unterminated string");
            if (*at == '"') break;
            if (*at != '\\') {
                text += *at;
                continue;
            }
            if (++at == end) Fail("unterminated string");
            static constexpr std::string_view letters = "\"\\/bfnrt", meanings = "\"\\/\b\f\n\r\t";
            if (size_t which = letters.find(*at); which != letters.npos)
                text += meanings[which];
            else if (*at == 'u')
                AppendCodePoint(text, ReadCodePoint());
            else
                Fail("unknown character after '\\'");
        }
        ++at;
        return text;
    }

    unsigned ReadFourDigits() {
        unsigned code = 0;
        if (end - at < 5 || std::from_chars(at + 1, at + 5, code, 16).ptr != at + 5)
            Fail("expected four hex digits after '\\u'");
        at += 4;
        return code;
    }

    unsigned ReadCodePoint() {
        unsigned code = ReadFourDigits();
        if (code < 0xD800 || code > 0xDBFF || end - at < 7 || at[1] != '\\' || at[2] != 'u')
            return code;
        at += 2;
        return 0x10000 + ((code - 0xD800) << 10) + (ReadFourDigits() - 0xDC00);
    }

    static void AppendCodePoint(std::string& text, unsigned code) {
        if (code < 0x80) {
            text += char(code);
            return;
        }
        int following = code < 0x800 ? 1 : code < 0x10000 ? 2 : 3;
        static constexpr unsigned marks[] = {0, 0xC0, 0xE0, 0xF0};
        text += char(marks[following] | code >> (6 * following));
        while (following--) text += char(0x80 | (code >> (6 * following) & 0x3F));
    }

    const char* at;
    const char* end;
    uint32_t line = 1, source;
};

Json Json::Parse(std::string_view text, std::string_view source) {
    return JsonReader(text, source).ReadAll();
}

Json::Json(float number) {
    char buffer[32];
    double same = number;
    std::from_chars(buffer, std::to_chars(buffer, buffer + sizeof buffer, number).ptr, same);
    value = same;
}

static void WriteText(std::string& out, const std::string& text) {
    out += '"';
    for (char c : text) {
        static constexpr std::string_view meanings = "\"\\\b\f\n\r\t", letters = "\"\\bfnrt";
        if (size_t which = meanings.find(c); which != meanings.npos) {
            out += '\\';
            out += letters[which];
        } else if (static_cast<unsigned char>(c) < 0x20) {
            out += "\\u00";
            out += "01"[c >> 4];
            out += "0123456789abcdef"[c & 15];
        } else {
            out += c;
        }
    }
    out += '"';
}

// An indent below 0 writes everything on one line.
static void WriteValue(std::string& out, const Json& json, int indent) {
    auto newLine = [&](int depth) {
        if (indent < 0) return;
        out += '\n';
        out.append(size_t(depth) * 4, ' ');
    };
    int inner = indent < 0 ? indent : indent + 1;
    if (json.IsMap()) {
        out += '{';
        for (const JsonMember& member : json.Members()) {
            if (&member != json.Members().data()) out += ',';
            newLine(inner);
            WriteText(out, member.key);
            out += indent < 0 ? ":" : ": ";
            WriteValue(out, member.value, inner);
        }
        if (json.Size()) newLine(indent);
        out += '}';
    } else if (json.IsList()) {
        out += '[';
        for (const Json& item : json.Items()) {
            if (&item != json.Items().data()) out += ',';
            newLine(inner);
            WriteValue(out, item, inner);
        }
        if (json.Size()) newLine(indent);
        out += ']';
    } else if (json.IsText()) {
        WriteText(out, json.Text());
    } else if (json.IsInteger()) {
        AppendNumber(out, (long long)json.Int64());
    } else if (json.IsNumber()) {
        if (std::isfinite(json.Number()))
            AppendNumber(out, json.Number());
        else
            out += "null";  // JSON has no infinity or NaN
    } else {
        out += json.IsBool() ? (json.Bool() ? "true" : "false") : "null";
    }
}

std::string Json::Write() const {
    std::string out;
    WriteValue(out, *this, -1);
    return out;
}

std::string Json::WritePretty() const {
    std::string out;
    WriteValue(out, *this, 0);
    return out + '\n';
}

std::string Json::FileAndLine() const {
    return line ? ::Text(Sources()[source], ":", line) : std::string();
}

std::string_view Json::KindName() const {
    static constexpr std::string_view names[] = {
        "nothing", "true or false", "a whole number", "a number", "a string", "a list", "a map"};
    return names[value.index()];
}

bool Json::Bool(bool fallback) const {
    const bool* held = std::get_if<bool>(&value);
    return held ? *held : fallback;
}

int64_t Json::Int64(int64_t fallback) const {
    if (const int64_t* whole = std::get_if<int64_t>(&value)) return *whole;
    const double* number = std::get_if<double>(&value);
    if (!number || std::isnan(*number)) return fallback;
    if (*number >= 9.2e18) return std::numeric_limits<int64_t>::max();
    if (*number <= -9.2e18) return std::numeric_limits<int64_t>::min();
    return int64_t(*number);
}

int Json::Int(int fallback) const {
    return int(std::clamp<int64_t>(Int64(fallback), std::numeric_limits<int>::min(),
                                   std::numeric_limits<int>::max()));
}

double Json::Number(double fallback) const {
    if (const double* number = std::get_if<double>(&value)) return *number;
    const int64_t* whole = std::get_if<int64_t>(&value);
    return whole ? double(*whole) : fallback;
}

const std::string& Json::Text() const {
    static const std::string none;
    const std::string* text = std::get_if<std::string>(&value);
    return text ? *text : none;
}

size_t Json::Size() const {
    return IsMap() ? Members().size() : Items().size();
}

static const Json nothing;

const Json& Json::At(size_t index) const {
    return index < Items().size() ? Items()[index] : nothing;
}

const Json::List& Json::Items() const {
    static const List none;
    const List* list = std::get_if<List>(&value);
    return list ? *list : none;
}

Json::List& Json::Items() {
    if (!IsList()) value = List{};
    return std::get<List>(value);
}

const Json::Map& Json::Members() const {
    static const Map none;
    const Map* map = std::get_if<Map>(&value);
    return map ? *map : none;
}

Json::Map& Json::Members() {
    if (!IsMap()) value = Map{};
    return std::get<Map>(value);
}

const Json* Json::Find(std::string_view key) const {
    for (const JsonMember& member : Members())
        if (member.key == key) return &member.value;
    return nullptr;
}

const Json& Json::operator[](std::string_view key) const {
    const Json* found = Find(key);
    return found ? *found : nothing;
}

Json& Json::operator[](std::string_view key) {
    for (JsonMember& member : Members())
        if (member.key == key) return member.value;
    Members().push_back({std::string(key), Json()});
    return Members().back().value;
}

void Json::Remove(std::string_view key) {
    std::erase_if(Members(), [&](const JsonMember& member) { return member.key == key; });
}

bool Json::operator==(const Json& other) const {
    if (IsNumber() && other.IsNumber() && IsInteger() != other.IsInteger())
        return Number() == other.Number();
    return value == other.value;
}
