// Touches, mouse and keys as the game sees them in this frame. The window posts events; a script
// file can post the same ones for tests and recordings.
#pragma once

#include <string>
#include <vector>

#include "engine/Math.h"

enum class Key {
    None,
    A,
    B,
    C,
    D,
    E,
    F,
    G,
    H,
    I,
    J,
    K,
    L,
    M,
    N,
    O,
    P,
    Q,
    R,
    S,
    T,
    U,
    V,
    W,
    X,
    Y,
    Z,
    Up,
    Down,
    Left,
    Right,
    Space,
    Enter,
    Escape,
    Backspace,
    Delete,
    Home,
    End,
    Tab,
    Shift,
    Control,
    Alt,
    F1,
    F2,
    F3,
    F4,
    F5,
    F6,
    F7,
    F8,
    F9,
    F10,
    F11,
    F12
};

class SceneObject;

struct Touch {
    int finger = 0;    // 0 is the first one, or the mouse
    Vector2 position;  // on the screen: 0 to 1 on each axis, (0, 0) at the lower left
    Vector2 moved;     // since the last frame
    bool isNew = false;
    bool isOver = false;  // lifted in this frame
};

class Input {
public:
    static bool IsHeld(Key key);
    static bool WentDown(Key key);
    // Like WentDown, but consumes the key press for this frame.
    static bool Take(Key key);
    static const std::string& Typed();  // text typed in this frame

    static const std::vector<Touch>& Touches();
    static const Touch* Pointer();   // the first finger, or null
    static bool IsTapped();          // the first finger came down in this frame
    static float Wheel();            // lines scrolled, positive is up
    static Vector2 WheelPosition();  // the mouse position, as in a touch

    // Direction from WASD and the arrow keys, at most 1 long; zero while the player is typing or
    // holds Ctrl.
    static Vector2 Steering();
    // Whether a finger is on the screen. Steering with keys counts as one.
    static bool IsScreenTouched();
    // Whether a text field takes the keys; the window then opens the on-screen keyboard.
    static bool IsTyping();
    static void SetTyping(bool isTyping);

    // For the window, which may post at any time, and for AdvanceFrame.
    static void PostKey(Key key, bool isDown);  // down again if a held key repeats
    static void PostText(const std::string& text);
    static void PostTouch(int finger, Vector2 position, bool isDown);
    // Taps the middle of a UI element, given directly or by its path: "SettingsScreen/Close".
    static void PostTap(const SceneObject& element);
    static void PostTap(const std::string& path);
    static void PostWheel(float lines, Vector2 position = {0.5f, 0.5f});
    static void Poll();
    static void Reset();

    // A script has one event per line, with its frame counted from the first one after loading:
    //     30 key W down
    //     60 key W up
    //     61 touch 0.5 0.2 down       (move, up; a second finger: "down 1")
    //     90 tap SettingsScreen/Close
    // Throws a FileError if the file cannot be read or a line is invalid.
    static void PlayScript(const std::string& path);
};
