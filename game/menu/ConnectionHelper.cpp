#include "game/menu/ConnectionHelper.h"

#include <cmath>

#include "engine/Describe.h"
#include "engine/canvas/Rect.h"

DESCRIBE(ConnectionHelper, Component, start, end, strechObj)

void ConnectionHelper::OnFrame() {
    if (!start || !end || !strechObj) return;
    Vector2 delta = end->Offset() - start->Offset();
    strechObj->SetOffset(start->Offset());
    SceneObject& line = *strechObj->object;
    line.SetLocalRotation(Quaternion::Euler(0, 0, std::atan2(delta.y, delta.x) * RadiansToDegrees));
    line.SetLocalScale({delta.Length(), line.LocalScale().y, line.LocalScale().z});
}
