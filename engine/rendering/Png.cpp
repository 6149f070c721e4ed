#include "engine/rendering/Png.h"

#include "engine/Files.h"
#include "engine/Log.h"

static void AddNumber(std::string& text, uint32_t number) {
    for (int shift = 24; shift >= 0; shift -= 8) text += char(number >> shift);
}

static uint32_t Crc(const std::string& text) {
    uint32_t crc = ~0u;
    for (unsigned char byte : text) {
        crc ^= byte;
        for (int bit = 0; bit < 8; ++bit) crc = crc & 1 ? 0xEDB88320u ^ crc >> 1 : crc >> 1;
    }
    return ~crc;
}

static void AddChunk(std::string& file, const std::string& kind, const std::string& content) {
    AddNumber(file, uint32_t(content.size()));
    file += kind + content;
    AddNumber(file, Crc(kind + content));
}

// Wraps the rows in the compressed format that PNG requires, but without compressing them: only
// developers and tests use these files.
static std::string Wrap(const std::string& rows) {
    constexpr size_t MaxBlockSize = 65535;
    std::string wrapped = "\x78\x01";
    uint32_t a = 1, b = 0;
    for (unsigned char byte : rows) {
        a = (a + byte) % 65521;
        b = (b + a) % 65521;
    }
    for (size_t from = 0; from < rows.size(); from += MaxBlockSize) {
        size_t size = std::min(MaxBlockSize, rows.size() - from);
        wrapped += char(from + size == rows.size());
        for (size_t number : {size, ~size}) {
            wrapped += char(number);
            wrapped += char(number >> 8);
        }
        wrapped.append(rows, from, size);
    }
    AddNumber(wrapped, b << 16 | a);
    return wrapped;
}

bool WritePng(const std::string& path, int width, int height, const std::vector<uint8_t>& rgb) {
    std::string rows;
    for (int row = 0; row < height; ++row) {
        rows += '\0';
        rows.append(reinterpret_cast<const char*>(rgb.data()) + size_t(row) * width * 3,
                    size_t(width) * 3);
    }
    std::string header, file = "\x89PNG\r\n\x1a\n";
    AddNumber(header, uint32_t(width));
    AddNumber(header, uint32_t(height));
    header += {8, 2, 0, 0, 0};
    AddChunk(file, "IHDR", header);
    AddChunk(file, "IDAT", Wrap(rows));
    AddChunk(file, "IEND", "");
    return WriteFile(path, file);
}
