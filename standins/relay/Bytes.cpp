#include "standins/relay/Bytes.h"

#include <bit>
#include <limits>

static constexpr int MaxListDepth = 8;

// The letter written before each value states its type; a new type needs a new letter.
enum ValueType : char {
    None = '0',
    Yes = 'y',
    No = 'n',
    Integer = 'i',
    Real = 'f',
    String = 't',
    Vector = 'v',
    Rotation = 'q',
    List = '['
};

ByteWriter& ByteWriter::Int(int value) {
    for (int shift = 0; shift < 32; shift += 8) Byte(uint32_t(value) >> shift);
    return *this;
}

void ByteWriter::Float(double value) {
    Int(std::bit_cast<int>(float(value)));
}

ByteWriter& ByteWriter::Text(std::string_view text) {
    if (text.size() > 0xffff) throw BadMessage("a text is too long to be sent");
    return Byte(text.size()).Byte(text.size() >> 8).Raw(text);
}

ByteWriter& ByteWriter::Typed(const Value& value) {
    if (value.IsNone()) return Byte(None);
    if (auto* held = value.As<bool>()) return Byte(*held ? Yes : No);
    if (auto* held = value.As<int64_t>()) {
        if (*held != int(*held)) throw BadMessage("a number is too big to be sent");
        return Byte(Integer).Int(int(*held));
    }
    if (auto* held = value.As<double>()) {
        Byte(Real).Float(*held);
    } else if (auto* held = value.As<std::string>()) {
        Byte(String).Text(*held);
    } else if (auto* held = value.As<Vector3>()) {
        Byte(Vector);
        for (float component : {held->x, held->y, held->z}) Float(component);
    } else if (auto* held = value.As<Quaternion>()) {
        Byte(Rotation);
        for (float component : {held->x, held->y, held->z, held->w}) Float(component);
    } else if (auto* held = value.As<Values>()) {
        if (held->size() > 0xff) throw BadMessage("a list is too long to be sent");
        Byte(List).Byte(held->size());
        for (const Value& item : *held) Typed(item);
    } else {
        throw BadMessage("an object cannot be sent; send its view's id");
    }
    return *this;
}

ByteWriter& ByteWriter::Properties(const RealtimeProperties& properties) {
    if (properties.size() > 0xff) throw BadMessage("too many properties");
    Byte(properties.size());
    for (const auto& [name, value] : properties) Text(name).Typed(value);
    return *this;
}

std::string_view ByteReader::Take(size_t count) {
    if (count > rest.size()) throw BadMessage("a message ends too early");
    std::string_view taken = rest.substr(0, count);
    rest.remove_prefix(count);
    return taken;
}

void ByteReader::ExpectEnd() const {
    if (!rest.empty()) throw BadMessage("a message is too long");
}

bool ByteReader::Bool() {
    int byte = Byte();
    if (byte > 1) throw BadMessage("a bool that is neither 0 nor 1");
    return byte;
}

int ByteReader::Int() {
    std::string_view four = Take(4);
    uint32_t value = 0;
    for (int i = 3; i >= 0; --i) value = value << 8 | uint8_t(four[i]);
    return int(value);
}

float ByteReader::Float() {
    return std::bit_cast<float>(Int());
}

std::string ByteReader::Text() {
    int low = Byte(), high = Byte();
    return std::string(Take(low | high << 8));
}

Value ByteReader::Typed(int depth) {
    if (depth > MaxListDepth) throw BadMessage("lists are nested too deeply");
    switch (Byte()) {
        case None:
            return {};
        case Yes:
            return true;
        case No:
            return false;
        case Integer:
            return Int();
        case Real:
            return Float();
        case String:
            return Text();
        case Vector: {
            float x = Float(), y = Float(), z = Float();
            return Vector3{x, y, z};
        }
        case Rotation: {
            float x = Float(), y = Float(), z = Float(), w = Float();
            return Quaternion{x, y, z, w};
        }
        case List: {
            Values list;
            for (int count = Byte(); count > 0; --count) list.push_back(Typed(depth + 1));
            return list;
        }
        default:
            throw BadMessage("an unknown type of value");
    }
}

RealtimeProperties ByteReader::Properties() {
    RealtimeProperties properties;
    for (int count = Byte(); count > 0; --count) {
        std::string name = Text();
        properties[name] = Typed();
    }
    return properties;
}
