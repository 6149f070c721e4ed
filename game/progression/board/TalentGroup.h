// No scene of the game uses this: a row of the older talent board. While closed, it is dim and
// can't be touched.
#pragma once

#include <vector>

#include "engine/Component.h"

class CanvasGroup;
class TalentUINew;

class TalentGroup : public Component {
public:
    bool IsTalentGroupActive = false;  // open

    void ActivateTalentGroup();            // fades in
    void ActivateTalentGroupGamesparks();  // appears at once
    void SelectTalentFromGroup();
    bool AreAllTalentsInGroupUnlocked() const;

protected:
    void OnCreate() override;
    void OnFrame() override;

private:
    float Visibility() const;

    Ref<CanvasGroup> _thisCanvasGroup;
    std::vector<Ref<TalentUINew>> _talentsInGroup;
};
