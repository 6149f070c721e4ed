// A dialogue between two characters, one line at a time, while the stage is paused. A tap completes
// a line that is still being written; the next tap continues.
#pragma once

#include "game/services/MonoAwakeSingleton.h"
#include "game/stage/DialogData.h"

class Animator;
class CanvasGroup;
class Image;
class Label;

struct CharacterUI {  // the speaker on one side
    DialogSide side = DialogSide::FIRST;
    Ref<Image> image;
    Ref<SceneObject> CharacterNameGO;
    Ref<Label> characterNameText;
};

class DialogScreen : public MonoAwakeSingleton<DialogScreen> {
public:
    void Show(DialogData& dialogData, const std::vector<CharacterInfo>& characterInfos);
    void DisplayLine();  // shows the next line, or closes after the last one
    void Close();
    void Hide();
    void FightButton();

protected:
    void OnFrame() override;

private:
    void ShowSpeaker(const DialogStruct& line);
    Routine AdvanceDialog();

    Ref<class CanvasGroup> CanvasGroup;
    Ref<Animator> DialogTextAnim;
    float DialogTextShowClip = 0.25f, DialogTextHideClip = 0.12f;  // seconds
    Ref<SceneObject> TapToCloseGM;
    Ref<Label> textObj;
    std::vector<CharacterUI> characterUi;

    Ref<DialogData> _dialogData;
    std::vector<CharacterInfo> _characterInfos;
    size_t lineCounter = 0;                             // the next line
    float writingTime = 0, _scaleUpTextAnimLength = 0;  // seconds to write a line, and those left
    bool _canClick = false;
};
