// The base of all screens that offer skills: cards with spinning reels, which can be tapped once
// all of them have stopped. With a partner, both choose at the same time; after the first choice,
// the other has a few seconds left.
#pragma once

#include "engine/Component.h"
#include "game/Enumerations.h"

class Image;
class Label;
class SkillArea;

class NewLevelUpScreen : public Component {
public:
    bool CanClick = false;
    bool SkillSelectedByPlayer = false;
    bool IsScreenActive = false;

    // Draws new skills and spins the reels. Also used for a second draw on the open screen, whose
    // cards can then be tapped at once.
    virtual void InitializeScreen();
    virtual void SetCanClick();
    std::vector<std::string> GetActiveSkills() const;  // enum names, for analytics
    void OnPartnerSelected();  // the other player, or the bot that stands in

protected:
    void OnCreate() override;
    void OnFrame() override;

    bool TakesTap();         // call once for each tap on a card
    void OnSkillSelected();  // call when the player has chosen
    void EndChoice();

    virtual void Close() = 0;          // once everybody has chosen
    virtual void OnTimeUp() = 0;       // after a partner's choice
    virtual void NotifyPartner() = 0;  // that this player has chosen
    virtual bool HasPartner() const;
    virtual bool IsChoiceDue() const { return IsScreenActive; }  // for this player, now or soon

    std::vector<Ref<SkillArea>> Areas;

private:
    std::vector<struct SkillToIcon> Offers(bool isSecondDraw) const;
    void CloseWhenAllHaveSelected();
    void StopSelectSkillTimer();
    void RunTimer();

    Ref<SceneObject> _chooseTimer;
    Ref<Label> ChooseTimerText;
    Ref<Image> _chooseTimerFill;
    float _timerForSelectingSkill = 8;  // seconds

    double _shownAt = -1;     // when the last reel stopped
    double _earlyTapAt = -1;  // when a card was last tapped too early
    float _currentSelectSkillTimer = 0;
    bool _startSelectSkillTimer = false;
    bool _partnerHasSelected = false;
    bool _hasAnswered = false;  // has told the partner not to wait for this player
};
