// Shows the templates of some content folders page by page, each with its name, for whoever makes
// them. A tap or a key turns the page; left alone it turns by itself.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class Gallery : public Component {
public:
    std::vector<std::string> folders;  // below content/templates; all when none is named
    std::vector<std::string> without;  // but these
    int columns = 3, rows = 4;
    Vector2 spacing{3.4f, 3.6f};
    float seconds = 3;               // for each page
    std::vector<std::string> calls;  // what it tells those who know these operations

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowPage();
    void ShowName(const std::string& name, Vector3 place);

    std::vector<std::string> names;
    size_t first = 0;  // on the page
    float left = 0;
    std::vector<Ref<SceneObject>> shown;
};
