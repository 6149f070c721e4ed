#include "engine/canvas/CanvasGallery.h"

#include "engine/Content.h"
#include "engine/Describe.h"
#include "engine/Input.h"
#include "engine/Scenes.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Mask.h"
#include "engine/canvas/Rect.h"

DESCRIBE(CanvasGallery, Component, templates, sprites, without, largest, spriteSize, Turn)

static constexpr float Gap = 24, NameHeight = 44;

void CanvasGallery::OnFirstFrame() {
    auto addAll = [&](const char* kind, const std::vector<std::string>& folders) {
        for (const std::string& folder : folders) {
            std::vector<std::string> namesInFolder = Content::Names(Text(kind, '/', folder));
            std::ranges::copy_if(namesInFolder, std::back_inserter(names), [&](auto& name) {
                return std::ranges::find(without, name) == without.end();
            });
        }
    };
    addAll("templates", templates);
    firstSprite = names.size();
    addAll("sprites", sprites);
    ShowPage();
}

void CanvasGallery::OnFrame() {
    if (Input::WentDown(Key::Space) && !Input::IsTyping()) Turn();
}

void CanvasGallery::Turn() {
    first = after < names.size() ? after : 0;
    ShowPage();
}

Rect* CanvasGallery::MakeItem(size_t index) {
    if (index >= firstSprite) {
        SceneObject* icon = Scenes::NewObject(names[index], object);
        icon->Add<Rect>()->SetSize({spriteSize, spriteSize});
        Image* image = icon->Add<Image>();
        image->sprite = names[index];
        image->keepsAspect = true;
        return Rect::Of(*icon);
    }
    const SceneObject* original = OriginalOf(FindTemplate(names[index]));
    if (!original || !Rect::Of(*original) || original->GetInChildren<Canvas>(true)) return nullptr;
    SceneObject* item = Create(TemplateNamed(names[index]), object);
    if (auto* group = item->Get<CanvasGroup>()) group->Show();
    for (Label* label : item->GetAllInChildren<Label>())
        if (label->GetText().empty()) label->SetText("Text");
    return Rect::Of(*item);
}

// Makes a frame of the item's size with its name below; items that stretch get a whole screen.
Rect* CanvasGallery::MakeCell(const Rect& item, const std::string& name) {
    Vector2 size = item.Size();
    bool isWholeScreen = item.GetAnchors() == Anchors{{0, 0}, {1, 1}};
    if (isWholeScreen) size = Rect::Of(*item.GetCanvas()->object)->Size();
    float scale = std::min({1.0f, largest.x / size.x, largest.y / size.y});
    SceneObject* cell = Scenes::NewObject(name, object);
    Rect* rect = cell->Add<Rect>();
    rect->SetSize({std::max(size.x * scale, 164.0f), size.y * scale + NameHeight});

    Rect* frame = Scenes::NewObject("Frame", cell)->Add<Rect>();
    frame->SetSize(size);
    frame->SetOffset({0, NameHeight / 2});
    frame->object->SetLocalScale(Vector3::One() * scale);
    if (isWholeScreen) frame->object->Add<Mask>();
    item.object->SetParent(frame->object, false);
    Rect* shown = Rect::Of(*item.object);
    shown->SetAnchors(Vector2{0.5f, 0.5f});
    shown->SetSize(size);
    shown->SetOffset((shown->Pivot() - Vector2{0.5f, 0.5f}) * size);

    Rect* line = Scenes::NewObject("Name", cell)->Add<Rect>();
    line->SetAnchors(Vector2{0.5f, 0});
    line->SetSize({rect->Width() + Gap / 2, NameHeight});
    line->SetOffset({0, NameHeight / 2 - 6});
    Label* label = line->object->Add<Label>();
    label->isWrapped = false;
    label->weight = FontWeight::Bold;
    label->SetFontSize(28, 13);
    label->SetText(name);
    return rect;
}

// Fills rows from the top, like words on a page.
void CanvasGallery::ShowPage() {
    for (SceneObject* old : std::vector(object->Children())) old->DestroyNow();
    const Rect& page = *Rect::Of(*object);
    float x = 0, y = 0, rowHeight = 0;
    for (after = first; after < names.size(); ++after) {
        Rect* item = MakeItem(after);
        if (!item) continue;
        Rect* cell = MakeCell(*item, names[after]);
        Vector2 size = cell->Size();
        if (x > 0 && x + size.x > page.Width()) {
            x = 0;
            y += rowHeight + Gap;
            rowHeight = 0;
        }
        if (y > 0 && y + size.y > page.Height()) return cell->object->Destroy();
        cell->SetAnchors(Vector2{0, 1});
        cell->SetOffset({x + size.x / 2, -y - size.y / 2});
        x += size.x + Gap;
        rowHeight = std::max(rowHeight, size.y);
    }
}
