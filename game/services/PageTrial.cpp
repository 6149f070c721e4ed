#include "game/services/PageTrial.h"

#include <stdexcept>

#include "engine/Content.h"
#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/backend/DataLoader.h"
#include "game/services/PopupManager.h"

DESCRIBE(PageTrial, Component, bars)
STARTS_OVER(PageTrial, page)

void PageTrial::Start(const std::string& name) {
    bool isWholeMenu = Content::FindFile("scenes", name);
    if (!isWholeMenu && !Content::FindFile("templates", name))
        throw std::runtime_error("there is no page \"" + name + "\"");
    page = name;
    DataLoader::MenuScene = isWholeMenu ? name : "PageTrial";
    Scenes::Load("SplashScene");  // skips the terms of service, which are for players
}

void PageTrial::OnFirstFrame() {
    if (page.empty()) throw std::runtime_error("no page given: use --page NAME");
    bars->SetActive(Content::FindFile("templates/pages", page));
    if (Content::FindFile("templates/popups", page)) return PopupManager::Instance->ShowPopup(page);
    bool isInScene = Content::FindFile("templates/covers", page);
    SceneObject* shown = isInScene ? Scenes::Find(page) : Create(TemplateNamed(page), object);
    shown->name = page;
    if (auto* screen = shown->Get<CustomScreen>()) screen->Show();
}
