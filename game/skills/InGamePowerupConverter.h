// Defines a level's timed power-ups, and starts them.
#pragma once

#include <memory>

#include "engine/Component.h"
#include "game/skills/TimedPowerup.h"

class InGamePowerupConverter : public Component {
public:
    static inline Ref<InGamePowerupConverter> Instance;

    // Starts one on the local hero, with its bar, text and sound. Null for a kind without a record.
    std::shared_ptr<TimedPowerup> ConvertEnumToPowerup(InGamePowerup kind) const;

protected:
    void OnCreate() override;
    void CheckContent(ContentReport& report) const override;

private:
    const InGamePowerupConfig* Find(InGamePowerup kind) const;

    std::vector<InGamePowerupConfig> _inGamePowerupConfigurations;
};
