// What figures say to each other, and who they are.
#pragma once

#include "engine/Component.h"
#include "engine/canvas/Reaction.h"

enum class DialogSide { FIRST, SECOND };

// A line. Its words stand in the texts, under the scene's name and the line's number.
struct DialogStruct {
    int characterIndex = 0;  // who says it, among the speakers
    DialogSide dialogSide = DialogSide::FIRST;
    std::vector<Reaction> onTextShowEvent;
};

class DialogData : public Component {
public:
    std::vector<DialogStruct> DialogLines;
    std::vector<Reaction> OnDialogFinish;

    // What may follow a talk.
    void LoadLevel();
    void ActivateFightCountdown();

private:
    void CheckContent(ContentReport& report) const override;
};

struct CharacterInfo {  // a speaker
    std::string CharacterName;
    std::string CharacterSprite;  // the texture with his face
};

class CharacterInfoHolder : public Component {
public:
    CharacterInfo DialogInfo;
    void Speak();  // with a gesture
};
