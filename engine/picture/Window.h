// The game's window: brings mouse, fingers and keys to the game, and the picture to the screen. The
// picture keeps its portrait shape at every size, and bars fill the rest, or it fills the window.
#pragma once

#include <memory>
#include <string>

class Window {
public:
    static bool HasDisplay();
    struct Size {
        int width, height;
    };
    // An unseen one is for pictures without a display. Throws with a clear message when there is
    // no way to draw.
    explicit Window(bool isSeen, Size size = {540, 960}, bool hasBars = true);
    ~Window();

    bool Poll();  // false once it was closed
    bool IsMinimised() const;
    void Wait();       // until something happens to it, at most half a second
    void BringBack();  // minimised or behind others

    void Paint();
    void FollowGame();                           // for a frame whose picture is skipped
    void TakePicture();                          // with smooth edges
    bool SavePictures(const std::string& path);  // side by side, as one PNG

private:
    struct Parts;
    std::unique_ptr<Parts> parts;
};
