// Shows the parts that screens are built from, each with its name: templates of the interface and
// sprites, by their content folders. "Turn" or the space bar turns the page.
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
    std::vector<std::string> without;    // these
    Vector2 largest{1000, 760};          // what is larger is shown smaller
    float spriteSize = 122;

    void Turn();

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowPage();
    Rect* MakeItem(size_t index);  // null for what is no part of a canvas
    Rect* MakeCell(const Rect& item, const std::string& name);

    std::vector<std::string> names;
    size_t firstSprite = 0;       // templates stand before it
    size_t first = 0, after = 0;  // those on the page
};
