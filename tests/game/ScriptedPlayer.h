// Presses Play in the menu and plays the run with the keys: shoots while no enemy is near, backs
// away from those that approach, dodges attacks, and leaves when the gate opens. Chooses skills by
// tapping the screen. Can be made to react as slowly as people do, or to stand still in fights.
#pragma once

#include <deque>
#include <functional>
#include <map>
#include <optional>

#include "engine/Clock.h"
#include "engine/Frame.h"
#include "engine/Input.h"
#include "engine/Text.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Physics.h"
#include "game/combat/EnemyBehavior.h"
#include "game/combat/Parameters.h"
#include "game/combat/Player.h"
#include "game/combat/Walls.h"
#include "game/level/RewardCrates.h"
#include "game/menu/ScreenScroll.h"
#include "game/menu/WorldScreenController.h"
#include "game/services/PopupManager.h"
#include "game/services/ScreenControl.h"
#include "game/skills/NewLevelUpScreenRegular.h"
#include "game/stage/BonusRooms.h"
#include "game/stage/CinematicScene.h"
#include "game/stage/EndScreen.h"
#include "game/stage/GameControl.h"
#include "game/stage/SavedRun.h"
#include "game/stage/SceneControl.h"
#include "tests/game/Threats.h"

class ScriptedPlayer {
public:
    bool standsStill = false;
    bool choosesSkills = true;
    size_t reaction = 0;  // frames from a decision to its execution
    // Replaces the usual way of playing. Called in every frame, it returns where to go, or nothing
    // to play as usual. It may also touch the screen.
    std::function<std::optional<Vector3>()> play;

    void AdvanceFrame() {
        PressPlay();
        std::optional<Vector3> direction = play ? play() : std::nullopt;
        bool isLeaving = !direction && GameControl::Instance && GameControl::Instance->EndStageFlag;
        if (isLeaving) decisions.clear();  // there is nothing left to react to
        decisions.push_back(direction ? *direction : StopToShoot(ChooseDirection()));
        Steer(decisions.front());
        if (decisions.size() > reaction) decisions.pop_front();
        if (choosesSkills) ChooseSkill(), AnswerQuestions();
        CloseResult();
        SkipStory();
        ::AdvanceFrame();
    }
    // Plays until the run has ended and the menu is back. Returns the number of frames, or 0 if the
    // run takes too long.
    int PlayRun(
        int maxFrames, const std::function<void()>& watch = [] {}) {
        SavedRun::Forget();  // a previous run that took too long may have left one
        Scenes::Load("MenuScene");
        ::AdvanceFrame();
        framesInMenu = 0;
        for (int frame = 1, level = 0; frame < maxFrames; ++frame) {
            AdvanceFrame();
            watch();
            if (std::exchange(level, SceneControl::CurrentScene) > 0 &&
                SceneControl::CurrentScene == 0)
                return frame;
        }
        return 0;
    }

    // Answers the questions in the rooms between fights.
    static void AnswerQuestions() {
        if (FrameNumber() % 20 != 0) return;
        for (std::string screen : {"TotemHelpChose", "MultipleSkillsScreen", "DevilScreen"}) {
            SceneObject* shown = Scenes::Find(screen);
            if (!shown || !shown->Get<CustomScreen>()->IsOpen()) continue;
            bool hasCards = shown->FindChild("Cards");
            Input::PostTap(screen + (hasCards ? Text("/Cards/", FrameNumber() / 20 % 6 + 1)
                                              : "/Window/Buttons/Accept"));
        }
        for (std::string style : {"1/", "2/"}) {
            TapIfShown("SpinningWheelScreen", style + "Spin");
            TapIfShown("AdSpinnerWheel", style + "Close");
        }
        TapIfShown("TotemWatchAdPopup", "Window/Close");
        TapIfShown("CharacterSelect", "Zid");
        TapIfShown("ChangeNamePopupTutorial", "Window/Apply");
    }

private:
    static constexpr Vector3 Gate{5.5f, 0, 9.5f};

    // Once per visit, when the menu has faded in and shows the home page.
    void PressPlay() {
        framesInMenu = Scenes::ActiveName() == "MenuScene" ? framesInMenu + 1 : 0;
        bool isElsewhere =
            framesInMenu == 25 &&
            ScreenScroll::Instance->GetCurrentlyActiveScreen()->name != "WorldScreen";
        if (isElsewhere) {
            Input::PostTap("Navigation/Row/World");
            framesInMenu = -20;
        }
        if (framesInMenu == 25) {
            bool hasPowerUps = WorldScreenController::Instance->PlayButton->IsActive();
            Input::PostTap(hasPowerUps ? "WorldScreen/PlayButton" : "WorldScreen/PlayAtOnce");
        }
        CustomScreen* popup = framesInMenu == 50 && PopupManager::Instance
                                  ? PopupManager::Instance->CurrentlyActivePopup()
                                  : nullptr;
        if (popup && popup->object->name == "PowerUpPopup") Input::PostTap("PowerUpPopup/Play");
    }
    // Stops now and then; otherwise it would never shoot an enemy it can't shake off.
    Vector3 StopToShoot(Vector3 direction) {
        constexpr int longest = 5 * 60, stop = 60;
        bool isFighting = GameControl::Instance && !GameControl::Instance->EndStageFlag;
        framesMoving = isFighting && direction != Vector3{} ? framesMoving + 1 : 0;
        return framesMoving % (longest + stop) > longest ? Vector3{} : direction;
    }
    Vector3 ChooseDirection() const {
        Player* hero = Player::Instance.Get();
        GameControl* stage = GameControl::Instance.Get();
        if (!hero || !stage || hero->PlayerDied || stage->IsPaused()) return {};
        Vector3 position = hero->object->Position();
        if (stage->EndStageFlag) {
            PortalBack* portal = Scenes::FindFirst<PortalBack>();  // in place of a gate
            NavPath path = Navigation::Find(position, portal ? portal->object->Position() : Gate);
            return path.corners.size() > 1 ? path.corners[1] - position : Vector3::Forward();
        }
        bool isAlone = stage->EnemyDictionary.IsEmpty();
        if (isAlone && position.z < -2.8f) return Vector3::Forward();  // triggers the first wave
        if (standsStill) return {};
        if (Vector3 direction = Dodge(*stage, position); direction != Vector3{}) return direction;
        if (Vector3 direction = Flee(*stage, position); direction != Vector3{}) return direction;
        SceneObject* target = hero->ClossestEnemy.Get();
        if (!target) return {};
        Vector3 towards = (target->Position() - position).Flat();
        auto wall = Physics::SphereCast(position + Vector3{0, 0.5f, 0}, 0.2f, towards,
                                        towards.Length(), LayerMask(Parameters::WallLayer));
        if (!wall && towards.Length() < 7) return {};
        NavPath path = Navigation::Find(position, target->Position());
        Vector3 next = path.corners.size() > 1 ? path.corners[1] - position : Vector3{};
        bool isFree =
            DangerOf(next.Normalized(), FindThreats(*stage), position, next.Length()) == 0;
        return isFree ? next : Vector3{};
    }
    // How far it can go in that direction before an obstacle or spikes.
    static float ClearDistance(Vector3 position, Vector3 direction, float maxDistance) {
        constexpr float radius = 0.3f;
        auto end = Physics::SphereCast(position + Vector3{0, radius, 0}, radius, direction,
                                       maxDistance, Obstacles | OuterWalls);
        return end ? end->distance : maxDistance;
    }
    // Adds up the threats that will hit it in the next moment if it goes that way, but no farther
    // than the given distance.
    float DangerOf(Vector3 direction, const std::vector<Threat>& threats, Vector3 position,
                   float maxDistance = 100) const {
        constexpr float speed = 4.5f, moment = 0.7f;
        for (Vector3 decided : decisions) position += decided.Normalized() * (speed / 60);
        float sum = 0, delay = float(decisions.size()) / 60;
        for (float time = 0; time < moment; time += 0.05f)
            for (const Threat& threat : threats)
                sum += threat.Hits(position + direction * std::min(speed * time, maxDistance),
                                   time + delay);
        return sum;
    }
    // If something is about to hit it, returns the safest direction, preferably towards the middle.
    Vector3 Dodge(const GameControl& stage, Vector3 position) const {
        std::vector<Threat> threats = FindThreats(stage);
        auto danger = [&](Vector3 direction) { return DangerOf(direction, threats, position); };
        Vector3 best, toMiddle = Vector3{5.5f, 0, -4} - position;
        float leastDanger = danger({});
        if (leastDanger == 0) return {};
        for (int yaw = 0; yaw < 360; yaw += 45) {
            Vector3 direction = Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward();
            if (ClearDistance(position, direction, 1) < 1) continue;
            float sum = danger(direction) - Dot(direction, toMiddle) * 0.01f;
            if (sum >= leastDanger) continue;
            best = direction;
            leastDanger = sum;
        }
        return best;
    }
    // Away from enemies that come near and out of the way of attacks, preferably towards the
    // middle.
    static Vector3 Flee(const GameControl& stage, Vector3 position) {
        Vector3 direction, toMiddle = (Vector3{5.5f, 0, -4} - position) * 0.12f;
        bool isCrowded = false;
        for (auto& [object, enemy] : stage.EnemyDictionary) {
            if (!object || dynamic_cast<Crate*>(enemy.Get())) continue;
            Vector3 away = position - object->Position();
            float distance = away.Length();
            isCrowded |= distance < 2.6f;
            bool isTargeted =
                enemy->StartAttacking && distance < 5 && Angle(object->Forward(), away) < 25;
            if (!isTargeted) continue;
            Vector3 side = object->Right();
            direction += Dot(side, away + toMiddle) < 0 ? -side : side;
        }
        if (isCrowded) direction += FindGap(stage, position) * 1.5f;
        return direction == Vector3{} ? direction : direction + toMiddle;
    }
    // The direction that keeps it farthest from all enemies, even if it leads past them.
    static Vector3 FindGap(const GameControl& stage, Vector3 position) {
        constexpr float length = 3;
        auto crowd = [&](Vector3 there) {
            float sum = 0;
            for (auto& [object, enemy] : stage.EnemyDictionary)
                if (object) sum += 1 / (0.1f + (there - object->Position()).SquaredLength());
            return sum;
        };
        Vector3 best;
        float leastDanger = std::numeric_limits<float>::infinity();
        for (int yaw = 0; yaw < 360; yaw += 45) {
            Vector3 direction = Quaternion::Euler(0, float(yaw), 0) * Vector3::Forward();
            Vector3 end = direction * ClearDistance(position, direction, length);
            float danger =
                crowd(position + end * 0.3f) + crowd(position + end * 0.6f) + crowd(position + end);
            if (danger >= leastDanger) continue;
            best = direction;
            leastDanger = danger;
        }
        return best;
    }
    static void ChooseSkill() {
        NewLevelUpScreenRegular* choice = NewLevelUpScreenRegular::Instance.Get();
        if (choice && choice->IsScreenActive && choice->CanClick && FrameNumber() % 20 == 0)
            Input::PostTap("LevelUpScreen/Cards/2");
    }
    static void TapIfShown(const std::string& screen, const std::string& part) {
        SceneObject* shown = Scenes::Find(screen);
        if (!shown || !shown->Get<CustomScreen>()->IsOpen()) return;
        if (shown->FindChild(part)->IsActive()) Input::PostTap(screen + "/" + part);
    }
    static void CloseResult() {
        EndScreen* result = EndScreen::EndScreenInstance.Get();
        if (result && result->canTap && FrameNumber() % 20 == 0)
            Input::PostTap(result->object->name + "/Tap");
    }
    void SkipStory() {
        bool isStoryShown = bool(CinematicScene::Instance);
        if (std::exchange(isTouchingScreen, isStoryShown) != isStoryShown)
            Input::PostTouch(0, {0.5f, 0.5f}, isStoryShown);
    }
    void Steer(Vector3 direction) {
        direction = direction.Normalized();
        Hold(Key::W, direction.z > 0.4f);
        Hold(Key::S, direction.z < -0.4f);
        Hold(Key::D, direction.x > 0.4f);
        Hold(Key::A, direction.x < -0.4f);
    }
    void Hold(Key key, bool isDown) {
        if (std::exchange(held[key], isDown) != isDown) Input::PostKey(key, isDown);
    }
    int framesInMenu = 0, framesMoving = 0;
    std::deque<Vector3> decisions;
    std::map<Key, bool> held;
    bool isTouchingScreen = false;
};
