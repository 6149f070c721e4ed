// The page on which talents are bought. Nobody chooses one: the roulette stops on a tile.
#pragma once

#include <vector>

#include "engine/Component.h"

class UITalentNew;

class NewTalentScreenControl : public Component {
public:
    static inline Ref<NewTalentScreenControl> Instance;

    const std::vector<Ref<UITalentNew>>& TalentImages() const { return _talentImages; }

    void AcquireTalent();                        // draws one, and starts the roulette
    void OnTalentUIClick(UITalentNew* clicked);  // it alone says what it does; or none

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void TalentUpgraded(int);
    void TurnBack() { OnTalentUIClick(nullptr); }
    UITalentNew* DrawTile() const;

    std::vector<Ref<UITalentNew>> _talentImages;
};
