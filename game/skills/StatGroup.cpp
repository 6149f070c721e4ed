#include "game/skills/StatGroup.h"

#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Label.h"
#include "game/backend/GamesparksAuthenticationManager.h"
#include "game/backend/GamesparksData.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerParameters.h"
#include "game/stage/GameControl.h"

DESCRIBE(StatGroup, Component, _hpText, _apText, _runeText, _canvasGroup)

void StatGroup::OnFrame() {
    if (_canvasGroup->opacity <= 0.1f || !Player::Instance) return;
    const PlayerParameters& stats = *Player::Instance->Stats();
    _hpText->SetText(Text(std::max(stats.CurrentHP, 0), "/", stats.MaxHealth));
    _apText->SetText(Text(stats.CurrentDamage));
    const GameControl* stage = GameControl::Instance.Get();
    _runeText->object->Parent()->SetActive(stage && stage->HasRevives());
    bool isSignedIn = IsSignedIn();
    _runeText->SetText(Text("x", isSignedIn ? GamesparksData::PlayerData.ReviveRunes : 1));
}
