// Plays the clips of a figure or of a part of the interface, as its parameters ask. Events of the
// clips call operations of the object's components; they come once a pass and in order, at any
// speed.
#pragma once

#include <set>

#include "engine/Component.h"
#include "engine/animation/AnimatorFile.h"

class CanvasGroup;
class Drawn;
class Figure;
class Graphic;
class StateBehaviour;

class Animator : public Component {
public:
    Animator();
    ~Animator() override;

    std::string file;  // content/animators/<file>.json
    float speed = 1;

    // Parameters that the file lacks are ignored. A trigger waits until a transition takes it.
    void SetBool(std::string_view name, bool value) { SetFloat(name, value); }
    void SetInteger(std::string_view name, int value) { SetFloat(name, float(value)); }
    void SetFloat(std::string_view name, float value);
    void SetTrigger(std::string_view name) { SetFloat(name, 1); }
    void ResetTrigger(std::string_view name) { SetFloat(name, 0); }
    bool GetBool(std::string_view name) const { return GetFloat(name) != 0; }
    int GetInteger(std::string_view name) const { return int(GetFloat(name)); }
    float GetFloat(std::string_view name) const;

    // At once, from a part (0 to 1) of the state's clip on.
    void Play(std::string_view state, int layer = 0, float part = 0);
    const std::string& State(int layer = 0) const;
    void Rest();  // back to how it began, parameters too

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
        Ref<Figure> figure;  // for the part "Figure", which is all of it
        Pose rest;
        Ref<CanvasGroup> group;
        Ref<Graphic> graphic;
        Ref<Drawn> drawn;
        Pose now;  // as last written, beside the rest pose
        bool isAtRest = true;
    };
    struct Layer {
        int state = 0;
        float passes = 0;
        bool isNew = true;  // events at the clip's very start are still to come
        float weight = 1;
        float blendTime = 0, blended = 0;
        std::vector<Pose> before;  // what the blend comes from
        int entered = 0;           // counts states, to notice that one has been left
    };

    void OnCreate() override;
    void OnEnable() override;
    void OnDisable() override;
    void CheckContent(ContentReport& report) const override;
    void CheckCalls(const std::set<std::string>& calls, ContentReport& report) const;

    void BeginAnew();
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
    void TellBehaviours(int index, Call call);

    std::shared_ptr<const AnimatorFile> data;
    std::vector<float> values;
    std::vector<Layer> layers;
    std::vector<Part> parts;
    std::map<std::pair<int, int>, std::vector<std::unique_ptr<StateBehaviour>>>
        behaviours;  // by layer and state
    bool wasInactive = false;
};
