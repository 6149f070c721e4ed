// Dialogues between characters, and their speakers.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Reaction.h"

enum class DialogSide { FIRST, SECOND };

// A line of dialogue. Its text is found by the name of the scene and the number of the line.
struct DialogStruct {
    int characterIndex = 0;  // index of the speaker
    DialogSide dialogSide = DialogSide::FIRST;
    std::vector<Reaction> onTextShowEvent;
};

class DialogData : public Component {
public:
    std::vector<DialogStruct> DialogLines;
    std::vector<Reaction> OnDialogFinish;

    // Possible reactions to the end of a dialogue.
    void LoadLevel();
    void ActivateFightCountdown();

private:
    void CheckContent(ContentReport& report) const override;
};

struct CharacterInfo {  // a speaker
    std::string CharacterName;
    std::string CharacterSprite;  // the texture with the speaker's face
};

class CharacterInfoHolder : public Component {
public:
    CharacterInfo DialogInfo;
    void Speak();  // plays a gesture
};
