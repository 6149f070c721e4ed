// Fingers, mouse and keys as the game sees them in this frame. The window posts what happens; a
// script file posts the same things for tests and recordings.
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
    Vector2 position;  // in the picture: 0 to 1 each way, (0, 0) at the lower left
    Vector2 moved;     // since the last frame
    bool isNew = false;
    bool isOver = false;  // lifted in this frame
};

class Input {
public:
    static bool IsHeld(Key key);
    static bool WentDown(Key key);
    // The same as WentDown, and nobody else sees it in this frame.
    static bool Take(Key key);
    static const std::string& Typed();  // text written in this frame

    static const std::vector<Touch>& Touches();
    static const Touch* Pointer();  // the first finger, or null
    static bool IsTapped();         // it has come down in this frame
    static float Wheel();           // lines scrolled, up above 0
    static Vector2 WheelPlace();    // where the mouse was, as in a touch

    // WASD and the arrows as a direction, at most 1 long; nothing while somebody types or holds
    // Ctrl.
    static Vector2 Steering();
    // Whether a finger is on the screen. Steering with keys counts as one.
    static bool IsScreenTouched();
    // A text field takes the keys; the window then offers the phone's keyboard.
    static bool IsTyping();
    static void SetTyping(bool isTyping);

    // For the window, which may post at any time, and for the frame function.
    static void PostKey(Key key, bool isDown);
    static void PostText(const std::string& text);
    static void PostTouch(int finger, Vector2 position, bool isDown);
    // A finger on the middle of a part of the interface, also by its path: "SettingsScreen/Close".
    static void PostTap(const SceneObject& part);
    static void PostTap(const std::string& path);
    static void PostWheel(float lines, Vector2 position = {0.5f, 0.5f});
    static void Poll();
    static void Reset();

    // A script has one event a line, at a frame counted from the first one after loading:
    //     30 key W down
    //     60 key W up
    //     61 touch 0.5 0.2 down       (move, up; a second finger: "down 1")
    //     90 tap SettingsScreen/Close
    // Throws a FileError when the file cannot be read or a line is wrong.
    static void PlayScript(const std::string& path);
};
