#include "engine/rendering/Gallery.h"

#include <algorithm>
#include <filesystem>
#include <map>

#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Rect.h"
#include "engine/rendering/Camera.h"

DESCRIBE(Gallery, Component, folders, without, columns, rows, spacing, seconds, calls)

void Gallery::OnFirstFrame() {
    size_t page = size_t(std::max(columns * rows, 1));
    std::map<std::string, std::vector<std::string>> found;
    for (const std::string& name : Content::Names("templates")) {
        std::string folder =
            std::filesystem::path(*Content::FindFile("templates", name)).parent_path().filename();
        bool isNamed = std::ranges::find(folders, folder) != folders.end();
        if (isNamed != folders.empty() && std::ranges::find(without, folder) == without.end())
            found[folder].push_back(name);
    }
    for (auto& [folder, inIt] : found) {
        names.insert(names.end(), inIt.begin(), inIt.end());
        while (names.size() % page != 0) names.push_back("");  // the next folder starts a new page
    }
    ShowPage();
}

void Gallery::OnFrame() {
    secondsLeft -= FrameTime();
    bool isTurned = Input::IsTapped() || secondsLeft <= 0 || Input::WentDown(Key::Space);
    if (!isTurned || names.empty()) return;
    first += size_t(columns * rows);
    if (first >= names.size()) first = 0;
    ShowPage();
}

void Gallery::ShowPage() {
    for (const Ref<SceneObject>& item : shown)
        if (item) item->Destroy();
    shown.clear();
    secondsLeft = seconds;
    for (size_t i = 0; i < size_t(columns * rows) && first + i < names.size(); ++i) {
        float column = float(i % size_t(columns)) - float(columns - 1) / 2;
        float row = float(rows - 1) / 2 - float(i / size_t(columns));
        Vector3 place = object->Position() + Vector3{column * spacing.x, 0, row * spacing.y};
        const std::string& name = names[first + i];
        if (name.empty()) continue;
        SceneObject* item = Create(TemplateNamed(name), place, Quaternion::Euler(0, 180, 0));
        for (const std::string& call : calls) Send(*item, call, {});
        shown.push_back(item);
        ShowName(name, place);
    }
}

void Gallery::ShowName(const std::string& name, Vector3 place) {
    Canvas* canvas = object->GetInChildren<Canvas>();
    const Camera* camera = Camera::Main();
    if (!canvas || !camera) return;
    Vector3 at = camera->ToViewport(place - Vector3::Forward() * 0.9f);
    SceneObject* text = Scenes::NewObject(name, canvas->object);
    Rect* rect = text->Add<Rect>();
    rect->SetAnchors(Vector2{at.x, at.y});
    rect->SetOffset({});
    rect->SetSize({1000 / float(columns), 40});
    Label* label = text->Add<Label>();
    label->SetFontSize(26, 12);
    label->isWrapped = false;
    label->SetText(name.ends_with("Particles") ? name.substr(0, name.size() - 9) : name);
    label->outline = 3;
    shown.push_back(text);
}
