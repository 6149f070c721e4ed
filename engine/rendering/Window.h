// The game's window: passes mouse, touch and key input to the game, and shows its picture, which
// either keeps its portrait shape between bars or fills the window.
#pragma once

#include <memory>
#include <string>

class Window {
public:
    static bool HasDisplay();
    struct Size {
        int width, height;
    };
    // An unseen window is for screenshots without a display. Throws with a clear message if nothing
    // can be drawn.
    explicit Window(bool isSeen, Size size = {540, 960}, bool hasBars = true);
    ~Window();

    bool Poll();  // false once the window is closed
    bool IsMinimised() const;
    void Wait();       // for a window event, at most half a second
    void BringBack();  // restores the window if minimised, and raises it

    void Paint();
    void FollowGame();                              // called for frames that are not painted
    void TakeScreenshot();                          // an antialiased screenshot
    bool SaveScreenshots(const std::string& path);  // all taken so far, side by side in one PNG

private:
    struct Parts;
    std::unique_ptr<Parts> parts;
};
