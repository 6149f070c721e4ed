#include "game/menu/PageList.h"

#include "engine/Describe.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/CanvasMotion.h"
#include "engine/canvas/ScrollView.h"

DESCRIBE(PageList, Component)

void PageList::OnFrame() {
    auto& list = *object->Get<ScrollView>();
    bool wasSeen = std::exchange(isSeen, object->GetInParents<CanvasGroup>()->opacity > 0);
    if (!isSeen) list.SetPosition({0, 1});
    if (isSeen && !wasSeen) CanvasMotion::RiseInTurn(*list.content->object);
}
