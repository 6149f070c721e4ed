// Lets everything that appears by itself in the menu wait its turn: the rewards of the last run are
// counted, gifts and offers open one after the other, and finally the lessons may start.
#pragma once

#include "engine/Component.h"

class MenuTurns : public Component {
public:
    static inline Ref<MenuTurns> Instance;

    bool CanShowLessons() const;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    Routine ShowPopupsInTurn();

    bool arePopupsDone = false;
};
