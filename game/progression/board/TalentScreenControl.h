// No scene of the game uses this: the older talent board, whose rows of tiles open one after
// another. Its layout is picked at random, once per player.
#pragma once

#include <vector>

#include "engine/Component.h"
#include "game/Enumerations.h"
#include "game/backend/records/Progress.h"

class ManualScroll;
class TalentGroup;
class TalentUINew;

class TalentScreenControl : public Component {
public:
    static inline Ref<TalentScreenControl> Instance;

    std::vector<Talents> ExcludedTalentsFromFirstGroup;
    Ref<SceneObject> FadeBoundary;  // rows below it fade
    float MaxFadeOffset = 900;      // distance at which they are half as visible

    void OnTalentClick(TalentUINew& tile);
    void AcquireTalent();  // the selected one
    void Select(TalentUINew& tile);

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void LayOut();
    void MoveExcludedTalents(std::vector<GamesparksData::TalentLayoutData>& layout) const;
    TalentUINew* FindTile(int id) const;
    void ShowLayout();
    void OpenGroups();
    TalentGroup* FindLastActiveTalentGroup() const;  // the first open one that is not complete
    void ScrollToLastActiveTalentGroup();

    std::vector<Ref<SceneObject>> _talentScreens;         // the sections of the board
    std::vector<Talents> regularTalents, specialTalents;  // from the second section on
    std::vector<Ref<TalentUINew>> _allTalentUI;
    std::vector<Ref<TalentGroup>> _talentGroups;
    Ref<TalentUINew> SelectedTalent, _infoOnTalent;
    Ref<ManualScroll> _manualScroll;
};
