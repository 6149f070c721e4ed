#include "engine/Input.h"

#include <algorithm>
#include <deque>
#include <set>
#include <sstream>

#include "engine/Describe.h"
#include "engine/Files.h"
#include "engine/Log.h"
#include "engine/Scenes.h"
#include "engine/Screen.h"
#include "engine/canvas/Rect.h"

DESCRIBE_ENUM(Key, A, B, C, D, E, F, G, H, I, J, K, L, M, N, O, P, Q, R, S, T, U, V, W, X, Y, Z, Up,
              Down, Left, Right, Space, Enter, Escape, Backspace, Delete, Home, End, Tab, Shift,
              Control, Alt, F1, F2, F3, F4, F5, F6, F7, F8, F9, F10, F11, F12)

namespace {
struct ScriptLine {
    int frame;
    Key key;  // None for a touch
    bool isDown;
    Vector2 position;
    int finger;
    std::string tapped;  // path of a UI element; replaces the other fields
};
}  // namespace

static struct {
    std::set<Key> held, wentDown;
    std::string typed;
    std::vector<Touch> touches;
    float wheel = 0;
    Vector2 wheelPosition;
    bool isTyping = false;
} current;

// Input posted since the last frame. A key or finger that goes down and up between two frames must
// still be noticed.
static struct {
    std::vector<std::pair<Key, bool>> keys;
    std::string text;
    std::vector<Touch> touches;  // isOver means lifted
    float wheel = 0;
    Vector2 wheelPosition;
} posted;

static std::deque<ScriptLine> script;
static int scriptFrame = 0;

bool Input::IsHeld(Key key) {
    return current.held.contains(key);
}
bool Input::WentDown(Key key) {
    return current.wentDown.contains(key);
}
bool Input::Take(Key key) {
    return current.wentDown.erase(key) > 0;
}
const std::string& Input::Typed() {
    return current.typed;
}
const std::vector<Touch>& Input::Touches() {
    return current.touches;
}
const Touch* Input::Pointer() {
    return current.touches.empty() ? nullptr : &current.touches.front();
}
bool Input::IsTapped() {
    return Pointer() && Pointer()->isNew;
}
float Input::Wheel() {
    return current.wheel;
}
Vector2 Input::WheelPosition() {
    return current.wheelPosition;
}
bool Input::IsTyping() {
    return current.isTyping;
}
void Input::SetTyping(bool isTyping) {
    current.isTyping = isTyping;
}

Vector2 Input::Steering() {
    if (current.isTyping || IsHeld(Key::Control)) return {};
    auto axis = [](Key up, Key alsoUp, Key down, Key alsoDown) {
        return float(IsHeld(up) || IsHeld(alsoUp)) - float(IsHeld(down) || IsHeld(alsoDown));
    };
    Vector2 direction{axis(Key::D, Key::Right, Key::A, Key::Left),
                      axis(Key::W, Key::Up, Key::S, Key::Down)};
    return direction.Normalized();
}

bool Input::IsScreenTouched() {
    return !current.touches.empty() || Steering() != Vector2{};
}

void Input::PostKey(Key key, bool isDown) {
    posted.keys.emplace_back(key, isDown);
}
void Input::PostText(const std::string& text) {
    posted.text += text;
}
void Input::PostTouch(int finger, Vector2 position, bool isDown) {
    posted.touches.push_back({finger, position, {}, false, !isDown});
}
void Input::PostTap(const SceneObject& element) {
    const Rect& rect = *Rect::Of(element);
    Vector2 point = rect.ToScreen(rect.Center()), screen = Screen::Size();
    for (bool isDown : {true, false})
        PostTouch(0, {point.x / screen.x, point.y / screen.y}, isDown);
}
void Input::PostTap(const std::string& path) {
    size_t slash = std::min(path.find('/'), path.size());
    const SceneObject* object = Scenes::Find(path.substr(0, slash));
    if (object && slash < path.size()) object = object->FindChild(path.substr(slash + 1));
    if (!object || !Rect::Of(*object)) return LogError("there is no ", path, " to tap");
    PostTap(*object);
}
void Input::PostWheel(float lines, Vector2 position) {
    posted.wheel += lines;
    posted.wheelPosition = position;
}

static void PostScriptEvents() {
    for (++scriptFrame; !script.empty() && script.front().frame <= scriptFrame;
         script.pop_front()) {
        const ScriptLine& line = script.front();
        if (!line.tapped.empty())
            Input::PostTap(line.tapped);
        else if (line.key != Key::None)
            Input::PostKey(line.key, line.isDown);
        else
            Input::PostTouch(line.finger, line.position, line.isDown);
    }
}

// Returns false for changes that follow a lift within the same frame: the finger's next press needs
// a frame of its own.
static bool ApplyTouch(const Touch& change) {
    auto known = std::find_if(current.touches.begin(), current.touches.end(),
                              [&](const Touch& touch) { return touch.finger == change.finger; });
    if (known == current.touches.end()) {
        if (!change.isOver)
            current.touches.push_back({change.finger, change.position, {}, true, false});
        return true;
    }
    if (known->isOver) return false;
    known->moved += change.position - known->position;
    known->position = change.position;
    known->isOver = change.isOver;
    return true;
}

void Input::Poll() {
    PostScriptEvents();
    current.wentDown.clear();
    for (auto [key, isDown] : posted.keys) {
        if (isDown) {
            current.held.insert(key);
            current.wentDown.insert(key);
        } else {
            current.held.erase(key);
        }
    }
    std::erase_if(current.touches, [](const Touch& touch) { return touch.isOver; });
    for (Touch& touch : current.touches) {
        touch.isNew = false;
        touch.moved = {};
    }
    std::vector<Touch> later;
    for (const Touch& change : posted.touches)
        if (!ApplyTouch(change)) later.push_back(change);
    current.typed = std::move(posted.text);
    current.wheel = posted.wheel;
    current.wheelPosition = posted.wheelPosition;
    posted = {};
    posted.touches = std::move(later);
}

void Input::Reset() {
    current = {};
    posted = {};
    script.clear();
    scriptFrame = 0;
}

static bool ReadLine(const std::string& text, ScriptLine& line) {
    std::istringstream words(text);
    std::string device, name, action;
    words >> line.frame >> device;
    if (device == "tap") return bool(std::getline(words >> std::ws, line.tapped));
    if (device == "key") {
        int64_t key = 0;
        words >> name >> action;
        if (!EnumValue(TypeName<Key>(), name, key)) return false;
        line.key = Key(key);
    } else if (device == "touch") {
        words >> line.position.x >> line.position.y >> action;
        line.key = Key::None;
    } else {
        return false;
    }
    line.isDown = action != "up";
    bool isComplete = bool(words);
    line.finger = 0;
    if (device == "touch" && isComplete && !(words >> std::ws).eof())
        isComplete = bool(words >> line.finger);
    return isComplete &&
           (action == "down" || action == "up" || (action == "move" && device == "touch"));
}

void Input::PlayScript(const std::string& path) {
    std::optional<std::string> text = ReadFile(path);
    if (!text) throw FileError(Text("there is no input script ", path));
    script.clear();
    scriptFrame = 0;
    std::istringstream lines(*text);
    std::string line;
    for (int number = 1; std::getline(lines, line); ++number) {
        if (line.find_first_not_of(" \t\r") == line.npos || line[0] == '#') continue;
        ScriptLine read;
        if (!ReadLine(line, read))
            throw FileError(Text(path, ":", number, ": \"", line, "\" is not valid input"));
        script.push_back(read);
    }
    std::stable_sort(script.begin(), script.end(),
                     [](auto& a, auto& b) { return a.frame < b.frame; });
}
