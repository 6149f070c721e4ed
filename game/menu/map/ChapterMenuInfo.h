// Tells of the chapter that is chosen on the chapter map.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class Label;

class ChapterMenuInfo : public MonoAwakeSingleton<ChapterMenuInfo> {
public:
    Ref<Label> chapterName, chapterProgress;
};
