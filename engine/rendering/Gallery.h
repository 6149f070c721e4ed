// Shows the templates of some content folders page by page with their names, for the people who
// make them. A tap or the space bar turns the page; otherwise it turns by itself.
#pragma once

#include <string>
#include <vector>

#include "engine/Component.h"
#include "engine/Math.h"

class Gallery : public Component {
public:
    std::vector<std::string> folders;  // below content/templates; all if empty
    std::vector<std::string> without;  // folders to leave out
    int columns = 3, rows = 4;
    Vector2 spacing{3.4f, 3.6f};
    float seconds = 3;               // per page
    std::vector<std::string> calls;  // operations to call on each template that has them

private:
    void OnFirstFrame() override;
    void OnFrame() override;
    void ShowPage();
    void ShowName(const std::string& name, Vector3 place);

    std::vector<std::string> names;
    size_t first = 0;  // index of the first name on the page
    float secondsLeft = 0;
    std::vector<Ref<SceneObject>> shown;
};
