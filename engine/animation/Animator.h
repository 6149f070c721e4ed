// Plays the clips of a figure or a UI element, with its parameters choosing the states. Clip events
// call operations of the object's components, once per pass and in order, at any speed.
#pragma once

#include <map>
#include <set>

#include "engine/Component.h"
#include "engine/animation/AnimatorFile.h"

class CanvasGroup;
class Drawable;
class Figure;
class Graphic;
class StateBehaviour;

class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    std::string file;  // content/animators/<file>.json
    float speed = 1;

    // Parameters missing from the file are ignored. A trigger stays set until a transition uses it.
    void SetBool(std::string_view name, bool value) { SetFloat(name, value); }
    void SetInteger(std::string_view name, int value) { SetFloat(name, float(value)); }
    void SetFloat(std::string_view name, float value);
    void SetTrigger(std::string_view name) { SetFloat(name, 1); }
    void ResetTrigger(std::string_view name) { SetFloat(name, 0); }
    bool GetBool(std::string_view name) const { return GetFloat(name) != 0; }
    int GetInteger(std::string_view name) const { return int(GetFloat(name)); }
    float GetFloat(std::string_view name) const;

    // Switches to the state at once, starting its clip at `part` (0 to 1).
    void Play(std::string_view state, int layer = 0, float part = 0);
    const std::string& State(int layer = 0) const;
    void ReturnToStart();  // blends back to the start states and resets the parameters

    static void AdvanceAll();

private:
    struct Pose {
        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        std::optional<Color> color;
        std::optional<float> opacity;
        std::optional<bool> active;
    };
    struct Part {
        Ref<SceneObject> object;
        Ref<Figure> figure;  // for the part named "Figure": the whole figure
        Pose rest;
        Ref<CanvasGroup> group;
        Ref<Graphic> graphic;
        Ref<Drawable> drawable;
        Pose applied;  // relative to the rest pose
        bool isAtRest = true;
    };
    struct Layer {
        int state = 0;
        float passes = 0;
        bool isNew = true;  // events at the very start of the clip are still due
        float weight = 1;
        float blendTime = 0, blendElapsed = 0;
        std::vector<Pose> before;  // the poses to blend from
        int stateChanges = 0;      // counts state changes, to notice when an event causes one
    };

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;
    void CheckCalls(const std::set<std::string>& calls, ContentReport& report) const;

    void RestartStates();
    void ResetValues();
    void FindParts();
    void Advance();
    void AdvanceLayer(int index, float seconds);
    const AnimatorState::Transition* FindTransition(int index) const;
    bool Holds(const AnimatorState::Condition& condition) const;
    void Enter(int index, int state, float part, float blend);
    void RaiseEvents(int index, const AnimatorState& state, float from, float to);
    void MoveFigure(const AnimatorState& state, float seconds);
    bool IsMoved(size_t part) const;
    void ShowPose();
    Pose PoseOf(int index, size_t part, bool& isKeyed) const;
    static void Apply(Part& part, const Pose& pose);
    template <class Call>
    void NotifyBehaviours(int index, Call call);

    std::shared_ptr<const AnimatorFile> data;
    std::vector<float> values;
    std::vector<Layer> layers;
    std::vector<Part> parts;
    std::map<std::pair<int, int>, std::vector<std::unique_ptr<StateBehaviour>>>
        behaviours;  // by layer and state
    bool wasInactive = false;
};
