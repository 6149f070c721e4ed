// Which attacks the bot partner knows about.
#include "engine/Content.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "game/enemies/core/DangerSign.h"
#include "game/multiplayer/bot/FakeCoopPlayer.h"

// A danger sign on the ground is as large as the attack that it announces.
static ThreatInfo FitTo(const DangerSign& sign, ThreatInfo info) {
    constexpr float margin = 0.2f, raySpacing = 0.45f;
    info.Removable = false;  // the sign disappears by itself
    if (sign.Shape == DangerShape::Circle) {
        info.TypeOfThreat = TypeOfThreat::OnPointDamageThreat;
        info.RadiusDetectValue = sign.Radius() + margin;
        info.MoveDistanceValue = 1 + sign.Radius();
        return info;
    }
    info.TypeOfThreat = TypeOfThreat::StrateBulletThreat;
    info.DistanceDetectValue = sign.Length() + margin;
    info.ForwardRayDistance = raySpacing;
    info.NumberOfForwardRays = 1 + int(std::ceil(2 * (sign.Radius() + margin) / raySpacing));
    return info;
}

void FakeCoopPlayer::AddThreatToDictionary(SceneObject* danger, const char* key,
                                           SceneObject* target, Vector3 impact) {
    const ThreatInfo* info = ThreatInfo::Find(key);
    if (!info) return Content::ReportError(Text("bot/EnemyThreats.json has no threat ", key));
    if (TestingThreat) return;
    if (ThreatForFakeCoop* known = DictionaryOfThreats.Find(danger)) {
        if (target && target != object) known->Target = target;
        return;
    }
    bool concernsBot = !target || (info->OnlyTargetDetect && target == object);
    if (!concernsBot) return;
    const DangerSign* sign = danger->Get<DangerSign>();
    DictionaryOfThreats[danger] = {sign ? FitTo(*sign, *info) : *info, impact, target};
}
