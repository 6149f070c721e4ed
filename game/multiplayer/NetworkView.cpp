#include "game/multiplayer/NetworkView.h"

#include "engine/Describe.h"
#include "engine/services/RealtimeService.h"

DESCRIBE(NetworkView, Component, ViewID)

static constexpr int IdsPerPlayer = 100000;
static std::vector<Ref<NetworkView>> views;

void NetworkView::OnCreate() {
    if (ViewID != 0) SetViewID(ViewID);
}

void NetworkView::SetViewID(int id) {
    std::erase_if(views, [&](const Ref<NetworkView>& view) { return !view || view == this; });
    ViewID = id;
    if (id != 0) views.push_back(this);
}

// Returns the oldest one: later levels bring short-lived copies that must not take its place.
NetworkView* NetworkView::Find(int id) {
    for (const Ref<NetworkView>& view : views)
        if (view && view->ViewID == id) return view.Get();
    return nullptr;
}

const std::vector<Ref<NetworkView>>& NetworkView::All() {
    return views;
}

int NetworkView::CreatorOf(int id) {
    return id / IdsPerPlayer;
}

int NetworkView::Owner() const {
    const RealtimeService* service = RealtimeService::Instance;
    if (!service) return 0;
    int actor = CreatorOf(ViewID);
    bool isOwnedByPlayer = !IsRoomObject && service->Room().Find(actor);
    return isOwnedByPlayer ? actor : service->Room().MasterActor;
}

bool NetworkView::IsMine() const {
    const RealtimeService* service = RealtimeService::Instance;
    return !service || !service->InRoom() || Owner() == service->LocalActor();
}

int NetworkView::AllocateViewID() {
    static int last = 0;
    const RealtimeService* service = RealtimeService::Instance;
    int first = (service ? service->LocalActor() : 0) * IdsPerPlayer;
    do last = last % (IdsPerPlayer - 1) + 1;
    while (Find(first + last));
    return first + last;
}
