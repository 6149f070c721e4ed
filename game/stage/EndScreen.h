// What the screens after a won and a lost run have in common.
#pragma once

#include "engine/Component.h"

class EndScreen : public Component {
public:
    void FillBar() {}  // with the experience of the run
};
