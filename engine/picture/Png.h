// Pictures as PNG files, without any library.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// `rgb`: three bytes a pixel, the top row first. False, with the reason logged, when it cannot be
// written.
bool WritePng(const std::string& path, int width, int height, const std::vector<uint8_t>& rgb);
