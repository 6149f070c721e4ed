// A JSON value that keeps the order of its keys, exact 64-bit integers and, for messages, the place
// it was read from.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

class Json;
struct JsonMember;

struct JsonError : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class Json {
public:
    using List = std::vector<Json>;
    using Map = std::vector<JsonMember>;

    // Defined in the source file, or every file of the game would instantiate the variant's
    // functions.
    Json();  // null
    Json(const Json&);
    Json(Json&&) noexcept;
    Json& operator=(const Json&);
    Json& operator=(Json&&) noexcept;
    ~Json();
    Json(std::nullptr_t) : Json() {}
    Json(bool value);
    Json(int value);
    Json(long value);
    Json(long long value);
    Json(unsigned value);
    Json(double value);
    Json(float value);  // prints only as many digits as the float needs
    Json(std::string text);
    Json(std::string_view text);
    Json(const char* text);
    Json(List list);
    static Json NewMap();
    static Json NewList();
    Json(std::initializer_list<JsonMember> members);  // {{"key", value}, ...}

    // Reads one value; comments are allowed. Throws JsonError with source and line.
    static Json Parse(std::string_view text, std::string_view source = "JSON");
    std::string Write() const;        // compact
    std::string WritePretty() const;  // indented
    std::string FileAndLine() const;  // "Heart.json:3", or "" for a value made in code

    bool IsNull() const { return value.index() == 0; }
    bool IsBool() const { return std::holds_alternative<bool>(value); }
    bool IsInteger() const { return std::holds_alternative<int64_t>(value); }
    bool IsNumber() const { return IsInteger() || std::holds_alternative<double>(value); }
    bool IsText() const { return std::holds_alternative<std::string>(value); }
    bool IsList() const { return std::holds_alternative<List>(value); }
    bool IsMap() const { return std::holds_alternative<Map>(value); }
    std::string_view KindName() const;  // "a list", "a string"

    // Returns the value, or the fallback if it is of another kind. Numbers convert into each other.
    bool Bool(bool fallback = false) const;
    int Int(int fallback = 0) const;  // clamped to the range of int
    int64_t Int64(int64_t fallback = 0) const;
    double Number(double fallback = 0) const;
    const std::string& Text() const;  // empty if it is not a text

    // Lists. Reading past the end gives null.
    size_t Size() const;  // of a list or map, else 0
    const Json& At(size_t index) const;
    const List& Items() const;  // empty if it is not a list
    List& Items();              // turns it into a list
    void Add(Json item);

    // Maps. Reading a missing key gives null; writing one turns the value into a map.
    const Json* Find(std::string_view key) const;
    bool Has(std::string_view key) const { return Find(key) != nullptr; }
    const Json& operator[](std::string_view key) const;
    const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
    Json& operator[](std::string_view key);
    Json& operator[](const char* key) { return (*this)[std::string_view(key)]; }
    void Remove(std::string_view key);
    const Map& Members() const;
    Map& Members();

    bool operator==(const Json& other) const;

private:
    friend class JsonReader;
    explicit Json(Map map);

    std::variant<std::monostate, bool, int64_t, double, std::string, List, Map> value;
    uint32_t line = 0;
    uint32_t source = 0;
};

struct JsonMember {
    std::string key;
    Json value;
    bool operator==(const JsonMember&) const = default;
};
