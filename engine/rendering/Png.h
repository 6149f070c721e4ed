// Writes PNG files without any library.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

// `rgb` has three bytes per pixel, the top row first. Returns false and logs the reason if the file
// can't be written.
bool WritePng(const std::string& path, int width, int height, const std::vector<uint8_t>& rgb);
