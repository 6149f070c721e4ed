// This game and a second client in one room. The second one runs no game, but hears everything and
// can send anything.
#pragma once

#include "engine/Scenes.h"
#include "engine/StartOver.h"
#include "game/GameSettings.h"
#include "game/backend/records/Levels.h"
#include "game/multiplayer/NetworkView.h"
#include "game/multiplayer/PhotonNetworkExtension.h"
#include "game/stage/SceneControl.h"
#include "tests/standins/RelayParty.h"

class SharedRun {
public:
    explicit SharedRun(bool isMaster = true) {
        StartOver();
        GameSettings::GameState = GameState::Multiplayer;
        for (const char* name : {"GalleryRoom", "GalleryTouch"})
            SceneControl::LevelsToLoad.emplace_back().LevelName = name;
        first = isMaster ? &party.InviteHost() : nullptr;
        partner = isMaster ? &party.InviteToJoin(*first) : &party.InviteHost();
        self = isMaster ? first : &party.InviteToJoin(*partner);
        RealtimeService::Instance = &self->client;
        layer = Scenes::NewObject("Shared");
        layer->Add<PhotonNetworkExtension>();
        layer->Add<SharedObjects>();
        party.Run(0.1f);
        Forget();
    }
    ~SharedRun() {
        StartOver();
        RealtimeService::Instance = nullptr;
        GameSettings::GameState = GameState::SinglePlayer;
        SceneControl::LevelsToLoad.clear();
        SceneControl::CurrentScene = 0;
    }

    void Run(float seconds = 0.1f) { party.Run(seconds); }
    void Forget() { self->Take(), partner->Take(); }
    void FinishLoading() {
        Scenes::loaded.Raise("GalleryTouch");
        partner->client.RaiseEvent(2, {});
        Run();
        Forget();
    }
    // As if the partner's game made the call.
    void CallFromPartner(const NetworkView& view, const char* name, Values values) {
        partner->client.RaiseEvent(200, Values{view.ViewID, name, values});
        Run();
    }
    std::vector<std::string> TakePartnerMessages() { return partner->Take(); }

    static NetworkView* NewView(int id) {
        auto* view = Scenes::NewObject(Text("View ", id))->Add<NetworkView>();
        view->SetViewID(id);
        return view;
    }

    RelayParty party;
    Guest *first, *self, *partner;
    SceneObject* layer;
};
