// Concatenates strings and numbers: Text("Wave ", 3, "/", 8).
#pragma once

#include <concepts>
#include <string>
#include <string_view>

void AppendNumber(std::string& text, long long value);
void AppendNumber(std::string& text, double value);  // shortest form that reads back the same
void AppendNumber(std::string& text, float value);

inline void AppendPart(std::string& text, std::string_view part) {
    text += part;
}
inline void AppendPart(std::string& text, char part) {
    text += part;
}
template <std::same_as<bool> B>  // a template, so that string literals don't convert to bool
void AppendPart(std::string& text, B part) {
    text += part ? "true" : "false";
}
template <std::floating_point N>
void AppendPart(std::string& text, N part) {
    AppendNumber(text, part);
}
template <std::integral N>
requires(!std::same_as<N, bool>) void AppendPart(std::string& text, N part) {
    AppendNumber(text, static_cast<long long>(part));
}

template <class... Parts>
std::string Text(const Parts&... parts) {
    std::string text;
    (AppendPart(text, parts), ...);
    return text;
}
