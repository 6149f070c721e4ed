#include "game/services/StringBuffers.h"

#include "engine/Text.h"

NumberTexts::NumberTexts(int count, Writer write) : write(write) {
    texts.reserve(size_t(count));
    for (int number = 0; number < count; ++number) texts.push_back(write(number));
}

const std::string& NumberTexts::operator[](int number) {
    if (number >= 0 && number < int(texts.size())) return texts[size_t(number)];
    return other = write(number);
}

static std::string WriteMinutes(int seconds) {
    auto twoDigits = [](int number) { return Text(number < 10 ? "0" : "", number); };
    return Text(twoDigits(seconds / 60), " : ", twoDigits(seconds % 60));
}

StringBuffers::StringBuffers()
    : TimeBuffer1000(1000, [](int number) { return Text("Time: ", number); }),
      FpsBuffer120(121, [](int number) { return Text("FPS: ", number); }),
      Buffer1000(1001, [](int number) { return Text(number, " ms"); }),
      PlayerHPBuffer(20001, [](int number) { return Text(number); }),
      Buffer50000(50000, [](int number) { return Text(number); }),
      Buffer20000(20000, WriteMinutes) {}

StringBuffers* StringBuffers::Instance() {
    static StringBuffers buffers;
    return &buffers;
}
