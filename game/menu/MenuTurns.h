// Whatever comes by itself in the menu comes in turn: what the last run has brought is counted,
// gifts and offers open one after the other, and at last the lessons' hand may point.
#pragma once

#include "engine/Component.h"

class MenuTurns : public Component {
public:
    static inline Ref<MenuTurns> Instance;

    bool IsLessonsTurn() const;

protected:
    void OnCreate() override;
    void OnFirstFrame() override;

private:
    Routine TakeTurns();

    bool haveAllOpened = false;
};
