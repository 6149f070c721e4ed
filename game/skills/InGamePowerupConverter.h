// Knows the timed power-ups of a level, and lets them begin.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "game/skills/TimedPowerup.h"

class InGamePowerupConverter : public Component {
public:
    static inline Ref<InGamePowerupConverter> Instance;

    // On the local hero, who shows and hears it. None for a kind without a record.
    std::shared_ptr<TimedPowerup> ConvertEnumToPowerup(InGamePowerup kind) const;

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    const InGamePowerupConfig* Find(InGamePowerup kind) const;

    std::vector<InGamePowerupConfig> _inGamePowerupConfigurations;
};
