// The binary format of messages between the game and the relay: small numbers, texts and values,
// each value with its type.
#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/services/RealtimeService.h"

// A message that cannot be read, or a value that cannot be sent.
struct BadMessage : std::runtime_error {
    using std::runtime_error::runtime_error;
};

class ByteWriter {
public:
    ByteWriter& Byte(int value) {
        bytes.push_back(char(value));
        return *this;
    }
    ByteWriter& Bool(bool value) { return Byte(value); }
    ByteWriter& Int(int value);
    ByteWriter& Text(std::string_view text);
    ByteWriter& Typed(const Value& value);
    ByteWriter& Properties(const RealtimeProperties& properties);
    ByteWriter& Raw(std::string_view written) {  // output of another writer
        bytes += written;
        return *this;
    }

    std::string bytes;

private:
    void Float(double value);
};

class ByteReader {
public:
    explicit ByteReader(std::string_view bytes) : rest(bytes) {}

    int Byte() { return uint8_t(Take(1)[0]); }
    bool Bool();
    int Int();
    std::string Text();
    Value Typed() { return Typed(0); }
    RealtimeProperties Properties();
    std::string_view Rest() const { return rest; }
    void ExpectEnd() const;  // throws if anything is left

private:
    std::string_view Take(size_t count);
    float Float();
    Value Typed(int depth);

    std::string_view rest;
};
