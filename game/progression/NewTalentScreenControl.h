// The page where talents are bought. The player doesn't choose one: a roulette stops on a tile.
#pragma once

#include <vector>

#include "engine/Component.h"

class UITalentNew;

class NewTalentScreenControl : public Component {
public:
    static inline Ref<NewTalentScreenControl> Instance;

    const std::vector<Ref<UITalentNew>>& TalentImages() const { return _talentImages; }

    void AcquireTalent();                        // picks one at random, and starts the roulette
    void OnTalentUIClick(UITalentNew* clicked);  // shows only its description; null hides all

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    void TalentUpgraded(int);
    void HideDescriptions() { OnTalentUIClick(nullptr); }
    UITalentNew* PickTile() const;

    std::vector<Ref<UITalentNew>> _talentImages;
};
