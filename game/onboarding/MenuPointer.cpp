#include "game/onboarding/MenuPointer.h"

#include <cmath>

#include "engine/Clock.h"
#include "engine/Input.h"
#include "engine/Screen.h"
#include "engine/StartOver.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/Rect.h"
#include "game/economy/shop/PriceTag.h"
#include "game/equipment/EquipmentScreen.h"
#include "game/menu/MenuTurns.h"
#include "game/menu/NavigationButton.h"
#include "game/menu/ScreenScroll.h"

DESCRIBE(MenuPointer, Component, target)
DESCRIBE(AncorToUIItem, Component)
DESCRIBE(PointingHand, Component, group, dimness, side)
STARTS_OVER(PointingHand, known)

static constexpr float FadeSpeed = 4;  // change of opacity per second

static bool IsAtHome() {
    return ScreenScroll::Instance->GetCurrentlyActiveScreen()->name == "WorldScreen";
}

// False if the target is scrolled out of its list's visible area.
static bool IsInSight(const SceneObject& target) {
    const Mask* window = target.GetInParents<Mask>();
    const Rect& rect = *Rect::Of(target);
    return !window || Rect::Of(*window->object)->Contains(rect.ToScreen(rect.Center()));
}

bool MenuPointer::IsDue() const {
    if (!target || !target->IsActive() || !IsInteractable(*target) || !IsInSight(*target))
        return false;
    const Button* button = target->Get<Button>();
    const PriceTag* price = target->GetInChildren<PriceTag>();
    bool isTab = target->Get<NavigationButton>();
    return (!button || button->isInteractable) && (!price || price->IsAffordable()) &&
           (!isTab || IsAtHome());
}

void AncorToUIItem::OnFrame() {
    const EquipmentScreen* screen = EquipmentScreen::Instance.Get();
    const UI_Item* tile = !screen ? nullptr : item ? screen->TileOf(*item) : screen->FirstTile();
    object->Get<MenuPointer>()->target = tile ? tile->object : nullptr;
}

const MenuPointer* PointingHand::Choose() const {
    if (!MenuTurns::Instance->CanShowLessons()) return nullptr;
    for (const MenuPointer* pointer : object->Parent()->GetAllInChildren<MenuPointer>())
        if (pointer->IsDue()) return pointer;
    return nullptr;
}

bool PointingHand::IsShown() const {
    return target && group->opacity > 0;
}

void PointingHand::PointAt(const MenuPointer& pointer) {
    target = pointer.target;
    isDim = known.insert(pointer.object->name).second;
    dimness->opacity = isDim ? 1 : 0;
}

// Rounds to whole steps; otherwise light shines through the gaps in the dimming overlay.
static Vector2 Round(Vector2 length, float step) {
    return {std::round(length.x / step) * step, std::round(length.y / step) * step};
}

void PointingHand::CoverTarget() {
    const Rect& there = *Rect::Of(*target);
    Rect& own = *Rect::Of(*object);
    Vector2 middle = there.Center();
    object->SetPosition(target->ToWorld({middle.x, middle.y, 0}));
    own.SetOffset(Round(own.Offset(), 2));
    own.SetSize(Round(there.Size(), 4));
    bool isAtEdge = there.ToScreen(there.Max()).x > Screen::Width - 40;
    side->SetLocalScale({isAtEdge ? -1.0f : 1.0f, 1, 1});
}

void PointingHand::OnLateFrame() {
    const MenuPointer* pointer = Choose();
    if (pointer && pointer->target != target && group->opacity == 0) PointAt(*pointer);
    float step = FadeSpeed * FrameTime();
    group->opacity += pointer && pointer->target == target ? step : -step;
    if (Input::IsTapped()) isDim = false;
    if (!isDim) dimness->opacity -= step;
    if (target) CoverTarget();
}
