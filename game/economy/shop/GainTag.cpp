// Puts an amount from the backend's settings into a label: "+#NUMBER#" becomes "+20".
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksData.h"
#include "game/services/ExtensionMethods.h"

class GainTag : public Component {
public:
    std::string setting;  // backend setting with an amount, or with prices by amount

protected:
    void OnFirstFrame() override {
        const Json gain = WriteRecord(GamesparksData::GameSettingsGS)[setting];
        bool isSold = gain.Size() > 0;
        Label* label = object->Get<Label>();
        label->SetText(StringExtension::Replace(
            label->GetText(), "#NUMBER#", isSold ? gain.Members().begin()->key : Text(gain.Int())));
    }
};

DESCRIBE(GainTag, Component, setting)
