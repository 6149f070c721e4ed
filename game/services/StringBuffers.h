// Prebuilt texts for numbers that labels show all the time, so that the HUD neither formats nor
// allocates.
#pragma once

#include <string>
#include <vector>

// Texts for the numbers from 0 up. Numbers beyond the table are formatted when asked for.
class NumberTexts {
public:
    using Writer = std::string (*)(int number);
    NumberTexts(int count, Writer write);
    const std::string& operator[](int number);

private:
    std::vector<std::string> texts;
    Writer write;
    std::string other;
};

class StringBuffers {
public:
    static StringBuffers* Instance();  // builds all tables on the first call

    NumberTexts TimeBuffer1000;  // "Time: 12"
    NumberTexts FpsBuffer120;    // "FPS: 60"
    NumberTexts Buffer1000;      // "16 ms"
    NumberTexts PlayerHPBuffer;  // "1240"
    NumberTexts Buffer50000;     // "2485"
    NumberTexts Buffer20000;     // seconds as "01 : 05"

private:
    StringBuffers();
};
