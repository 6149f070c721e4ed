// Shows the building blocks of the UI with their names: templates and sprites, by content folder.
// `Turn` or the space bar turns the page.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class Rect;

class CanvasGallery : public Component {
public:
    std::vector<std::string> templates;  // folders below content/templates
    std::vector<std::string> sprites;    // folders below content/sprites
    std::vector<std::string> without;    // names to leave out
    Vector2 largest{1000, 760};          // larger items are scaled down
    float spriteSize = 122;

    void Turn();

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowPage();
    Rect* MakeItem(size_t index);  // null for anything that isn't a UI element
    Rect* MakeCell(const Rect& item, const std::string& name);

    std::vector<std::string> names;
    size_t firstSprite = 0;       // templates come before it
    size_t first = 0, after = 0;  // the range of names on this page
};
