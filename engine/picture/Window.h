// The game's window: brings mouse, fingers and keys to the game, and the picture to the screen. The
// picture keeps its portrait shape at every size; bars fill the rest.
#pragma once

#include <memory>
#include <string>

class Window {
public:
    static bool HasDisplay();
    // An unseen one is for pictures without a display. Throws with a clear message when there is
    // no way to draw.
    explicit Window(bool isSeen, int width = 540, int height = 960);
    ~Window();

    bool Poll();  // false once it was closed
    bool IsMinimised() const;
    void Wait();  // until something happens to it

    void Paint();
    void FollowGame();                           // for a frame whose picture is skipped
    void TakePicture();                          // with smooth edges
    bool SavePictures(const std::string& path);  // side by side, as one PNG

private:
    struct Parts;
    std::unique_ptr<Parts> parts;
};
