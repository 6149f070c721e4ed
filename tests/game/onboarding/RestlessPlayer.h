// Plays the first run as nobody should: taps anywhere, steers in circles, pauses, leaves, loses the
// connection, skips the tutorial or restarts the game, while the backend may refuse requests or
// answer late. The misbehaviour starts in a random room. After a few minutes it ends, and then the
// menu must be reached soon, the first run from there must be a normal one, and the tutorial must
// never return.
#pragma once

#include "engine/Steps.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Joystick.h"
#include "engine/services/RealtimeService.h"
#include "game/CharacterInfoData.h"
#include "game/onboarding/TutorialManager.h"
#include "game/services/LocalizationController.h"
#include "game/stage/PrefabManager.h"
#include "game/stage/StagePause.h"
#include "standins/Ping.h"
#include "tests/game/ScriptedPlayer.h"
#include "tests/game/backend/TestSession.h"

class RestlessPlayer {
public:
    explicit RestlessPlayer(unsigned seed) : random(seed) {
        Chance().Seed(seed);
        PingService::Instance = &network;
        session.services.device.options.answerTime = 0.5f;
        listener = AddLogListener([this](LogLevel level, const std::string& line) {
            if (level == LogLevel::Error && !IsExpected(line)) ReportProblem(line);
        });
    }
    ~RestlessPlayer() {
        RemoveLogListener(listener);
        PingService::Instance = nullptr;
    }
    RestlessPlayer(const RestlessPlayer&) = delete;

    // Returns what went wrong and what the player had done before that, or "" if all is well.
    std::string Play() {
        DelayBackend();
        while (!hasReachedMenu && scene != misbehaviourStart) Advance();
        for (int end = frames + random.Range(20, 150) * 60; !hasReachedMenu && frames < end;)
            Misbehave();
        CalmDown();
        for (int end = frames + 5 * 60 * 60; !hasReachedMenu; Advance())
            if (frames > end) return Report("never reaches the menu");
        CheckMenu();
        if (!PlayOn()) return Report("cannot play the first run");
        const auto& played = GameSettings::SelectedCharacterInfo;
        bool isChosenHero = played && played->CharacterName == hero &&
                            PrefabManager::Instance->PlayerPrefab == played->PlayerPrefab;
        if (!isChosenHero) ReportProblem("plays somebody else than " + hero);
        RestartGame();
        hasReachedMenu = false;
        for (int end = frames + 600; !hasReachedMenu; Advance())
            if (frames > end || TutorialManager::Instance) return Report("has to begin once more");
        return problems.empty() ? "" : Report("");
    }

private:
    // ---- Misbehaviour ----

    // Lets the backend answer late, perhaps only after the tutorial, or refuse the first requests.
    void DelayBackend() {
        RecordingBackend& backend = *session.backend;
        if (random.Chance(0.3f)) WaitForBackend();
        backend.failsOnce = random.Chance(0.2f);
        if (random.Chance(0.2f))
            backend.signInReplies = {
                {.HasErrors = true, .Errors = Json{{"ERROR", "BUSY"}}, .ScriptData = {}}};
    }
    void Misbehave() {
        static const std::vector<std::pair<const char*, void (RestlessPlayer::*)()>> actions{
            {"taps", &RestlessPlayer::TapAnywhere},
            {"taps buttons", &RestlessPlayer::TapButtons},
            {"taps buttons", &RestlessPlayer::TapButtons},
            {"holds", &RestlessPlayer::Hold},
            {"presses keys", &RestlessPlayer::PressKeys},
            {"pauses", &RestlessPlayer::Pause},
            {"stands still", &RestlessPlayer::StandStill},
            {"runs in circles", &RestlessPlayer::RunInCircles},
            {"minimises", &RestlessPlayer::Minimise},
            {"kills", &RestlessPlayer::Kill},
            {"changes the language", &RestlessPlayer::ChangeLanguage},
            {"loses the connection", &RestlessPlayer::LoseConnection},
            {"waits for the backend", &RestlessPlayer::WaitForBackend},
            {"skips", &RestlessPlayer::Skip},
            {"starts again", &RestlessPlayer::RestartGame}};
        for (int left = random.Range(0, 300); left > 0 && !hasReachedMenu; --left) Advance();
        if (hasReachedMenu) return;
        auto [name, act] = random.Pick(actions);
        Note(name);
        (this->*act)();
    }
    void CalmDown() {
        Input::Reset();
        player = {};
        Note("calms down");
    }

    void TapAnywhere() {
        for (int taps = random.Range(1, 20); taps > 0; --taps) {
            Vector2 position{random.Range(0.0f, 1.0f), random.Range(0.0f, 1.0f)};
            Input::PostTouch(0, position, true);
            WaitFrames(random.Range(1, 12));
            Input::PostTouch(0, position, false);
            WaitFrames(random.Range(1, 20));
        }
    }
    void TapButtons() {
        for (int taps = random.Range(1, 8); taps > 0; --taps) {
            std::vector<Button*> buttons = Scenes::FindAll<Button>();
            std::erase_if(buttons, [](Button* button) { return !IsInteractable(*button->object); });
            if (!buttons.empty()) Input::PostTap(*random.Pick(buttons)->object);
            WaitFrames(random.Range(1, 40));
        }
    }
    void Hold() {
        Vector2 position{random.Range(0.1f, 0.9f), random.Range(0.1f, 0.9f)};
        Input::PostTouch(0, position, true);
        for (int moves = random.Range(1, 10); moves > 0; --moves) {
            WaitFrames(random.Range(1, 60));
            position += Vector2{random.Range(-0.2f, 0.2f), random.Range(-0.2f, 0.2f)};
            Input::PostTouch(0, position, true);
        }
        Input::PostTouch(0, position, false);
    }
    void PressKeys() {
        for (int keys = random.Range(1, 20); keys > 0; --keys) {
            Key key = Key(random.Range(int(Key::A), int(Key::F1)));
            if (random.Chance(0.3f)) key = Key::Escape;
            Input::PostKey(key, true);
            WaitFrames(random.Range(1, 20));
            Input::PostKey(key, false);
            WaitFrames(random.Range(1, 10));
        }
    }
    void Pause() {
        Input::PostTap("GameHUD/PauseButton");
        WaitFrames(random.Range(1, 90));
    }
    void StandStill() { WaitFrames(random.Range(60, 20 * 60)); }
    void RunInCircles() {
        player.play = [angle = 0.0f]() mutable {
            return Quaternion::Euler(0, angle += 4, 0) * Vector3::Forward();
        };
        for (int left = random.Range(60, 15 * 60); left > 0 && !hasReachedMenu; --left) Advance();
        player.play = nullptr;
    }
    void Minimise() {
        Steps::NotifyPause(true);
        session.now += random.Range(0, 600) * 1000;
        Steps::NotifyPause(false);
    }
    void Kill() {
        if (GameControl::Instance) GameControl::Instance->KillAllEnemies();
    }
    void ChangeLanguage() {
        LocalizationController::SetLanguage(LanguageCodes(random.Range(0, 14)));
    }
    void LoseConnection() {
        session.backend->SetAvailable(false);
        WaitFrames(random.Range(1, 600));
        session.backend->SetAvailable(true);
    }
    void WaitForBackend() {
        session.backend->isSlow = true;
        replyFrame = frames + random.Range(1, 240 * 60);
    }
    void Skip() {
        Pause();
        Input::PostTap("PauseScreen/Elements/Window/SkipTutorialButton");
        WaitFrames(2);
    }
    void RestartGame() {
        if (random.Chance(0.5f)) Steps::NotifyQuit();  // otherwise the game has crashed
        session.Restart();
        player = {};
    }

    // ---- Sensible play ----

    // Closes whatever covers the menu, then plays until the second room.
    bool PlayOn() {
        for (int left = 60 * 60; left > 0 && SceneControl::CurrentScene < 2; --left) {
            if (left % 60 == 0 && !GameControl::Instance) PressPlay();
            Advance();
        }
        return SceneControl::CurrentScene == 2;
    }
    static void PressPlay() {
        for (Button* button : Scenes::FindAll<Button>()) {
            bool isWayBack = button->object->name == "Close" || button->object->name == "Back";
            if (isWayBack && IsInteractable(*button->object))
                return Input::PostTap(*button->object);
        }
        Input::PostTap("WorldScreen/PlayAtOnce");
    }
    static void ResumeIfPaused() {
        if (FrameNumber() % 30 != 0) return;
        SceneObject* pause = Scenes::Find("PauseScreen");
        for (const char* path : {"PauseSettings/Window/Back", "HomeScreenPopup/Window/Stay",
                                 "Elements/Window/Buttons/GoOn"}) {
            SceneObject* button = pause ? pause->FindChild(path) : nullptr;
            if (button && IsInteractable(*button)) return Input::PostTap(*button);
        }
    }

    void WaitFrames(int count) {
        while (count-- > 0) {
            ::AdvanceFrame();
            Watch();
        }
    }
    void Advance() {
        ResumeIfPaused();
        player.AdvanceFrame();
        Watch();
        if (frames % 200 == 0) CheckJoystick();
    }

    // ---- Checks ----

    void Watch() {
        if (++frames == replyFrame) {
            session.backend->isSlow = false;
            session.backend->ReleaseReplies();
        }
        if (scene != Scenes::ActiveName()) {
            previousScene = std::exchange(scene, Scenes::ActiveName());
            Note("comes");
        }
        const TutorialManager* tutorial = TutorialManager::Instance.Get();
        hasReachedMenu |= IsSignedIn() && !tutorial && scene == "MenuScene";
        if (tutorial && tutorial->CharacterSelection > 0)
            hero = tutorial->CharacterSelection == 1 ? "Zid" : "Derov";
        if (tutorial && Player::Instance && Player::Instance->PlayerDied)
            ReportProblem("the hero falls");
        // The joystick may disappear briefly while the hero speaks.
        framesWithoutJoystick = !IsStageRunning() || FindJoystick() ? 0 : framesWithoutJoystick + 1;
        if (framesWithoutJoystick == 4 * 60)
            ReportProblem("the stage runs, and the joystick is away");
    }
    static bool IsStageRunning() {
        return TutorialManager::Instance && GameControl::Instance && Player::Instance &&
               !IsStagePaused() && Scenes::ActiveName().starts_with("TutorialLevel") &&
               !SceneControl::Instance->IsScreenDarkening();
    }
    static Joystick* FindJoystick() {
        Joystick* stick = Scenes::FindFirst<Joystick>();
        return stick && stick->IsEnabled() && IsInteractable(*stick->object) ? stick : nullptr;
    }
    void CheckJoystick() {
        if (!IsStageRunning() || !FindJoystick() || !Input::Touches().empty()) return;
        Input::PostTouch(0, {0.5f, 0.25f}, true);
        WaitFrames(2);
        Input::PostTouch(0, {0.5f, 0.35f}, true);
        WaitFrames(2);
        Joystick* stick = FindJoystick();
        if (IsStageRunning() && stick && stick->Vertical() < 0.5f)
            ReportProblem("the joystick does not work");
        Input::PostTouch(0, {0.5f, 0.35f}, false);
    }
    void CheckMenu() {
        WaitFrames(60);
        if (!DataLoader::DataLoadedSucessfully) ReportProblem("the menu lacks its tables");
        bool wasNameAccepted = previousScene == "AfterTutorialInit" && !session.backend->failsOnce;
        if (wasNameAccepted && GamesparksData::PlayerData.DisplayName.empty())
            ReportProblem("the name is lost");
        if (RealtimeService::Instance->ApplicationId.empty()) ReportProblem("he can meet nobody");
    }

    // True for errors that the misbehaviour itself causes.
    static bool IsExpected(const std::string& error) {
        return error.ends_with(" to tap") ||
               std::ranges::any_of(std::array{"UNKNOWN EVENT", "BUSY", "INSUFFICIENT_CURRENCY"},
                                   [&](auto part) { return error.find(part) != error.npos; });
    }
    void Note(const std::string& what) {
        history += Text("  ", frames / 60, " s, ", Scenes::ActiveName(), ": ", what, "\n");
    }
    void ReportProblem(const std::string& what) {
        if (problems.find(what) != problems.npos) return;
        problems += Text("  ", frames / 60, " s, ", Scenes::ActiveName(), ": ", what, "\n");
    }
    std::string Report(const std::string& end) const {
        std::string open;
        for (CustomScreen* screen : Scenes::FindAll<CustomScreen>())
            if (screen->IsOpen()) open += " " + screen->object->name;
        return Text(end, "\n", problems, " after this:\n", history, " open:", open,
                    IsStagePaused() ? ", paused\n" : "\n");
    }

    TestSession session{true};
    LocalPing network;
    Random random;
    const std::string misbehaviourStart = random.Pick(std::vector<std::string>{
        // the scene where the misbehaviour starts
        "Start", "MenuScene", "TutorialLevel_01", "TutorialLevel_02", "TutorialLevel_03",
        "TutorialLevel_04", "TutorialLevel_05", "Cinematic_PrivateChoppy", "TutorialLevel_06"});
    ScriptedPlayer player;
    int listener = 0, frames = 0, replyFrame = 0, framesWithoutJoystick = 0;
    bool hasReachedMenu = false;
    std::string scene, previousScene, hero, problems, history;
};
