#include "engine/Text.h"

#include <charconv>

template <class Number>
static void Append(std::string& text, Number value) {
    char buffer[32];
    text.append(buffer, std::to_chars(buffer, buffer + sizeof buffer, value).ptr);
}

void AppendNumber(std::string& text, long long value) {
    Append(text, value);
}
void AppendNumber(std::string& text, double value) {
    Append(text, value);
}
void AppendNumber(std::string& text, float value) {
    Append(text, value);
}
