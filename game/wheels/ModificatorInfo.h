// Bubbles that explain the fields of the wheel.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class Animator;
class Label;

class ModificatorInfo : public Component {
public:
    void Show();
    void Hide();
    void ResetAnimatorState();
    void SetTextData(const std::string& name, const std::string& description, Vector3 position);

private:
    Ref<Label> _modificatorNameText, _modificatorDescriptionText;
    Ref<Animator> _animator;
};

struct ModificatorInfoData {
    int Segment = 0;
    Ref<::ModificatorInfo> ModificatorInfo;
};

// Shows one bubble at a time, each for a few seconds.
class ModificatorInfoControl : public Component {
public:
    static inline Ref<ModificatorInfoControl> Instance;

    void SetModificatorInfoNameAndDescription(int segment, const std::string& name,
                                              const std::string& description, Vector3 position);
    void ShowModificatorInfo(int segment);
    void HideInfo();
    void SetRotation(float angle);  // with the wheel; the texts stay upright

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    ModificatorInfoData* Find(int segment);

    std::vector<ModificatorInfoData> _modificatorInfoData;
    float _timeToLive = 3;  // seconds

    Ref<ModificatorInfo> CurrentlyActiveModificatorInfoData;
    float timeLeft = 0;
};
