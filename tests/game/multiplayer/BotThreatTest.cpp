// The bot partner must be warned of everything that can hurt it, or it would never dodge.
#include <doctest/doctest.h>

#include <map>

#include "engine/Random.h"
#include "game/combat/DamageControl.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"
#include "tests/ParallelRunner.h"
#include "tests/TestLog.h"
#include "tests/game/EnemyKinds.h"
#include "tests/game/Room.h"

namespace {
class DealerLog : public DamageControl {
public:
    std::vector<std::string> dealers;

    bool AddDamage(std::shared_ptr<Damage>, Ref<CharacterBehavior> dealer) override {
        dealers.push_back(dealer ? dealer->object->name : "somebody");
        return false;
    }
};

bool IsNear(const SceneObject& danger, const ThreatForFakeCoop& threat, Vector3 position) {
    constexpr float near = 2.5f;
    DangerSign* sign = danger.Get<DangerSign>();
    return Distance(danger.Position().Flat(), position) < near ||
           Distance(threat.PointOfImpact.Flat(), position) < near ||
           (sign && sign->Covers(position, 1));
}
}  // namespace

static std::string FindUnwarnedHits(const std::string& kind) {
    TestLog log;
    StartOver();
    RoomTrial::StartWithBot({"Arena_Party"}, {{TemplateNamed(kind)}});
    AdvanceFrames(3);
    Chance().Seed(1);
    FakeCoopPlayer& bot = *FakeCoopPlayer::Instance;
    GameControl& stage = *GameControl::Instance;
    DealerLog& hits = *bot.object->Add<DealerLog>();
    bot.Stats()->DamageControl = &hits;
    Player::Instance->object->SetActive(false);  // the bot isn't warned of attacks on the player
    std::map<std::string, int> unwarnedHits;
    int lastWarning = 0;  // the last frame in which the bot knew of a threat nearby
    for (int frame = 0; frame < 60 * 60 && !stage.EndStageFlag; ++frame) {
        for (auto& [object, enemy] : stage.EnemyDictionary)
            if (enemy) enemy->Stats()->CurrentHP = enemy->Stats()->MaxHealth;
        for (auto& [danger, threat] : bot.DictionaryOfThreats)
            if (danger && IsNear(*danger, threat, bot.object->Position().Flat()))
                lastWarning = frame;
        hits.dealers.clear();
        AdvanceFrame();
        if (frame - lastWarning < 60) continue;
        for (const std::string& dealer : hits.dealers) ++unwarnedHits[dealer];
    }
    std::string errors;
    for (auto& [dealer, count] : unwarnedHits)  // the bot may run into something once
        if (count > 2) errors += Text(kind, ": ", dealer, " hits a bot who has heard of nothing\n");
    for (const std::string& line : log.lines)
        if (line.find("has no threat") != line.npos) return errors + kind + ": " + line + "\n";
    return errors;
}

TEST_CASE("The bot partner is warned of everything that hurts it") {
    ParallelRunner all;
    for (const std::string& kind : EnemyKinds()) all.Add([=] { return FindUnwarnedHits(kind); });
    CHECK(all.Run() == "");
}
