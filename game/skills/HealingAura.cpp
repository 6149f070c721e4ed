#include "game/skills/HealingAura.h"

#include "engine/Clock.h"
#include "engine/Describe.h"
#include "engine/SceneObject.h"
#include "engine/Text.h"
#include "engine/sound/Sound.h"
#include "game/combat/Player.h"
#include "game/combat/PlayerFlash.h"
#include "game/combat/PlayerParameters.h"
#include "game/services/ParticleManager.h"
#include "game/stage/StagePause.h"
#include "game/stage/UITextControl.h"

DESCRIBE(HealingAura, Component, Radius, TimeOffset)

void HealingAura::OnFirstFrame() {
    Sound::Play("TotemHeal");
}

void HealingAura::OnFrame() {
    if (IsStagePaused() || !Player::Instance) return;
    Vector3 toHero = Player::Instance->object->Position() - object->Position();
    if (Player::Instance->Stats()->CurrentHP < 1) return;  // the dead stay dead
    if (toHero.Flat().Length() > Radius || (_resetTimeOffset -= FrameTime()) > 0) return;
    HealHero();
    _resetTimeOffset = TimeOffset;
}

void HealingAura::HealHero() {
    Player& hero = *Player::Instance;
    PlayerParameters& stats = *hero.Stats();
    float heal = 2 * stats.HeartHealing(0.05f);
    if (stats.CurrentHP < stats.MaxHealth)
        stats.CurrentHP =
            TruncateToInt(std::min(float(stats.CurrentHP) + heal, float(stats.MaxHealth)));
    UITextControl::ShowText(hero, Vector3::One(), UITextControl::Gain, Text("+", RoundToInt(heal)));
    if (PlayerFlash::Instance) PlayerFlash::Instance->Flash(false);
    ParticleManager::ShowOn("Heal", *hero.object, 3, 0);
    Sound::Play("Regeneration_Heal");
}
