// A signed-in player with their own backend, whose clock stands still until a test moves it.
#pragma once

#include <doctest/doctest.h>

#include <filesystem>
#include <memory>

#include "engine/Mailbox.h"
#include "engine/Text.h"
#include "standins/backend/EmbeddedBackend.h"
#include "tests/TestFolder.h"

class TestBackend {
public:
    static constexpr int64_t Second = 1000, Hour = 3600 * Second, Day = 24 * Hour;
    static constexpr int64_t Start = 20000 * Day + 12 * Hour;  // a noon in UTC

    explicit TestBackend(uint64_t seed = 1) : seed(seed) {
        std::filesystem::remove_all(folder);
        Restart();
    }
    ~TestBackend() { std::filesystem::remove_all(folder); }
    TestBackend(const TestBackend&) = delete;

    void Restart(const std::string& project = "Dev") {
        backend.reset();
        backend = std::make_unique<EmbeddedBackend>(EmbeddedBackend::Options{
            .file = file,
            .clock = [this] { return now; },
            .seed = seed++,
            .isReceiptGenuine = [](auto&, auto& signature) { return signature == "genuine"; },
            .country = "BR"});
        backend->Connect(project, "Live");
        backend->SignInDevice({}, [](const BackendReply& reply) { CHECK_FALSE(reply.HasErrors); });
        Mailbox::Deliver();
    }

    BackendReply Ask(const std::string& event, Json attribute = {}) {
        BackendReply answer;
        bool isAnswered = false;
        backend->SendEvent(event, std::move(attribute), [&](const BackendReply& reply) {
            answer = reply;
            isAnswered = true;
        });
        Mailbox::Deliver();
        REQUIRE(isAnswered);
        return answer;
    }
    // The "RESPONSE" of an event that must succeed.
    Json Get(const std::string& event, Json attribute = {}) {
        BackendReply reply = Ask(event, std::move(attribute));
        INFO(event, " ", reply.Errors.Write());
        CHECK_FALSE(reply.HasErrors);
        return reply.ScriptData["RESPONSE"];
    }
    bool Refuses(const std::string& event, Json attribute = {}) {
        return Ask(event, std::move(attribute)).HasErrors;
    }

    Json Load() {
        return Get("DT_SAVE_LOAD_PLAYER",
                   {{"CLIENT_TIME", std::to_string(now + utcOffset * Hour)}});
    }
    Json Profile() { return Load()["PLAYER"]; }
    int Balance(int currency) { return Load()["CURRENCIES"][Text("currency", currency)].Int(); }

    void Credit(const std::string& currency, int amount, const std::string& reason = "CHEAT") {
        Get("CREDIT_CURRENCY", Money(currency, amount, "CREDIT_REASON", reason));
    }
    static Json Money(const std::string& currency, int amount, const char* key,
                      const std::string& reason) {
        return {{"CURRENCY_DATA",
                 Json({{"CURRENCY_TYPE", currency}, {"CURRENCY_AMMOUNT", amount}, {key, reason}})}};
    }

    // Plays one run of a chapter, from the Play button to the end screen, and keeps its loot.
    Json Play(int chapter, int level, bool takesLoot = true) {
        Get("DEBIT_CURRENCY", Money("Energy", 5, "DEBIT_REASON", "PLAY"));
        Json loot = Get("LOOT_DROP_V3");
        Json items = Json::NewList(), blueprints = Json::NewList();
        if (takesLoot) {
            for (const Json& drop : loot["Items"].Items()) items.Add(drop["Item"]);
            for (const Json& drop : loot["Scrolls"].Items()) blueprints.Add(drop["Scroll"]);
        }
        return EndRun(chapter, level, items, blueprints);
    }
    Json EndRun(int chapter, int level, Json items = Json::NewList(),
                Json blueprints = Json::NewList(), bool isEvent = false) {
        Json progress{{"ChapterIndex", chapter}, {"Level", level}};
        return Get("DT_PLAYER_UPDATE_END_GAME",
                   {{"DATA", Json({{"CHAPTER_PROGRESS", progress.Write()},
                                   {"LOOT", items.Write()},
                                   {"SCROLLS", blueprints.Write()},
                                   {"EVENT_PLAYED", isEvent},
                                   {"HAS_DOUBLE_XP", false},
                                   {"ELO_RATING", 10}})}});
    }

    int64_t now = Start;
    int utcOffset = 0;
    static inline const std::string folder = TestFolder() + "/backend";
    const std::string file = folder + "/player.json";
    std::unique_ptr<EmbeddedBackend> backend;

private:
    uint64_t seed;
};
