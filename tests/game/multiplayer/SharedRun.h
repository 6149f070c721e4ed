// This game and a second client in one room. The second client runs no game, but records every
// message and can send any.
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
        networkObject = Scenes::NewObject("Shared");
        networkObject->Add<PhotonNetworkExtension>();
        networkObject->Add<SharedObjects>();
        party.Run(0.1f);
        ClearMessages();
    }
    ~SharedRun() {
        StartOver();
        RealtimeService::Instance = nullptr;
        GameSettings::GameState = GameState::SinglePlayer;
        SceneControl::LevelsToLoad.clear();
        SceneControl::CurrentScene = 0;
    }

    void Run(float seconds = 0.1f) { party.Run(seconds); }
    void ClearMessages() { self->TakeMessages(), partner->TakeMessages(); }
    void FinishLoading() {
        Scenes::loaded.Raise("GalleryTouch");
        partner->client.RaiseEvent(2, {});
        Run();
        ClearMessages();
    }
    // As if the partner's game made the call.
    void CallFromPartner(const NetworkView& view, const char* name, Values values) {
        partner->client.RaiseEvent(200, Values{view.ViewID, name, values});
        Run();
    }
    std::vector<std::string> TakePartnerMessages() { return partner->TakeMessages(); }

    static NetworkView* NewView(int id) {
        auto* view = Scenes::NewObject(Text("View ", id))->Add<NetworkView>();
        view->SetViewID(id);
        return view;
    }

    RelayParty party;
    Guest *first, *self, *partner;
    SceneObject* networkObject;
};
