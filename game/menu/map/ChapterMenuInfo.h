// Describes the chapter selected on the chapter map.
#pragma once

#include "game/services/MonoAwakeSingleton.h"

class Label;

class ChapterMenuInfo : public MonoAwakeSingleton<ChapterMenuInfo> {
public:
    Ref<Label> chapterName, chapterProgress;
};
