#include "game/platform/AnalyticsManager.h"

#include "engine/Log.h"
#include "engine/Preferences.h"
#include "engine/Scenes.h"
#include "engine/services/AnalyticsService.h"
#include "game/CharacterInfoData.h"
#include "game/GameSettings.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/platform/FirebaseInit.h"
#include "game/services/InTutorial.h"
#include "game/services/PopupManager.h"
#include "game/services/ScreenControl.h"

DESCRIBE(AnalyticsHelperClasses::SinkSource, void, ResourceType, ProductID, Amount, Currency)

// ---- User properties ----

static std::string GamePopup() {
    CustomScreen* popup =
        PopupManager::Instance ? PopupManager::Instance->CurrentlyActivePopup() : nullptr;
    return popup ? popup->object->name : "none";
}

static int BattleTry(const GamesparksData::UserData& profile) {
    for (auto& played : profile.PlaythroughData)
        if (played.ChapterIndex == GameSettings::ChapterToPlayID) return played.PlayCount;
    return 0;
}

Json AnalyticsManager::GetUserProperties() {
    const auto& profile = GamesparksData::PlayerData;
    bool isKnown = IsSignedIn();
    auto known = [&](int value, int otherwise) { return isKnown ? value : otherwise; };
    auto& hero = GameSettings::SelectedCharacterInfo;
    Json properties{
        // The run and the menu override some of these.
        {"game_screen", "battle"},
        {"game_popup", GamePopup()},
        {"player_character", hero ? hero->CharacterName : "not selected"},
        {"player_level", known(profile.Level, 1)},
        {"player_xp", known(profile.CurrentXP, 0)},
        {"player_world_chapter_max", known(profile.MapProgress.Chapter, 1)},
        {"player_world_room_max", known(profile.MapProgress.Stage, 0)},
        {"resource_gems", known(profile.Diamonds, 100)},
        {"resource_gold", known(profile.Coins, 0)},
        {"resource_energy", known(profile.Energy, 0)},
        {"resource_revive_rune", known(profile.ReviveRunes, 1)},
        {"resource_revive_tickets", known(profile.Tickets, 5)},
        {"battle_mode", "none"},
        {"battle_chapter", IsInTutorial() ? 1 : GameSettings::ChapterToPlayID},
        {"battle_room", Scenes::ActiveName()},
        {"battle_skillset", ""},
        {"battle_player_level", -1},
        {"player_is_paying", known(profile.IsPaying, 0)},
        {"battle_try", isKnown ? BattleTry(profile) : 0},
        {"remaining_revives", known(profile.RemainingRevives, 1)},
        {"global_install_version",
         isKnown ? Preferences::GetText("InstallVersion",
                                        GamesparksData::GameSettingsGS.LatestAppVersion)
                 : "not_determined"},
        {"battle_timer", 0},
    };
    OnUserProperties.Raise(properties);
    return properties;
}

// ---- Sending ----

static Json ForAnalytics(const JsonMember& parameter, const std::string& eventName) {
    if (parameter.value.IsNumber() || parameter.value.IsText()) return parameter.value;
    LogError("Analytics manager type error: Type not recognized for key", parameter.key,
             " in event", eventName);
    return "null";
}

static std::string AsText(const Json& value) {
    return value.IsText() ? value.Text() : value.Write();
}

void AnalyticsManager::Log(const std::string& eventName, Json eventParameters,
                           bool addUserProperties) {
    if (addUserProperties) {
        Json properties = GetUserProperties();
        for (JsonMember& property : properties.Members())
            if (!eventParameters.Has(property.key))
                eventParameters[property.key] = std::move(property.value);
        LogInfo("Added user properties to event: ", eventName);
    }
    if (FirebaseInit::FirebaseInitialized && AnalyticsService::Instance) {
        Json typed = Json::NewMap();
        for (const JsonMember& parameter : eventParameters.Members())
            typed[parameter.key] = ForAnalytics(parameter, eventName);
        AnalyticsService::Instance->Send(eventName, typed);
    }
    Json texts = Json::NewMap();
    for (const JsonMember& parameter : eventParameters.Members())
        texts[parameter.key] = AsText(parameter.value);
    LogAttribution(eventName, texts);
}

void AnalyticsManager::LogEvent(const std::string& eventName) {
    Log(eventName, Json::NewMap(), true);
}

void AnalyticsManager::LogEvent(const std::string& eventName, const std::string& parameterName,
                                Json parameterValue) {
    Json parameters = GetUserProperties();
    parameters[parameterName] = std::move(parameterValue);
    Log(eventName, std::move(parameters), false);
}

void AnalyticsManager::SetUserId(const std::string& id) {
    if (AnalyticsService::Instance) AnalyticsService::Instance->SetUserId(id);
}

void AnalyticsManager::LogAttribution(const std::string& eventName, const Json& parameters) {
    if (AttributionService::Instance) AttributionService::Instance->Send(eventName, parameters);
}
