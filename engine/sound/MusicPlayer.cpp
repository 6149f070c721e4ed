#include "engine/sound/MusicPlayer.h"

#include "engine/Content.h"
#include "engine/sound/AudioSource.h"
#include "engine/sound/Mixer.h"
#include "engine/sound/MusicTheme.h"
#include "engine/sound/SampleStore.h"
#include "engine/sound/Sound.h"
#include "engine/sound/SoundDevice.h"

DESCRIBE(MusicRequest, void, theme, level, waitTime, isNow, stinger)
DESCRIBE(MusicPlayer, Component)

static std::map<std::string, std::shared_ptr<const MusicScore>> scores;

static Ref<MusicPlayer> activePlayer;  // the one whose request is playing; others have no effect

static void ForgetScores() {
    scores.clear();
}

MusicPlayer::MusicPlayer() {
    static const bool isListening = (Content::reloaded.Add(ForgetScores), true);
    (void)isListening;
}

MusicPlayer::~MusicPlayer() = default;

void MusicPlayer::Queue(const MusicRequest& request) {
    latest = request;
    writer.reset();
    activePlayer = this;
    volume = -1;
    SendPlayState(IsActiveAndEnabled());
    if (!SoundDevice::Output()) return;
    if (scores.contains(request.theme)) return Begin();
    if (Content::FindFile("music", request.theme))
        writer = std::make_unique<ScoreWriter>(request.theme);
    else
        LogWarning("there is no music \"", request.theme, '"');
}

void MusicPlayer::Begin() {
    MusicCommand command;
    command.score = scores[latest.theme];
    command.level = latest.level;
    command.wait = latest.waitTime;
    command.isNow = latest.isNow;
    if (auto stinger = SoundItems::Find(latest.stinger))
        command.stinger = SampleStore::Get(*stinger);
    SoundDevice::Output()->Send(std::move(command));
}

void MusicPlayer::SendPlayState(bool isPlaying) const {
    Mixer* mixer = SoundDevice::Output();
    if (mixer && activePlayer == this)
        mixer->Send({.kind = isPlaying ? MusicCommand::Continue : MusicCommand::Pause});
}

void MusicPlayer::OnEnable() {
    SendPlayState(true);
}

void MusicPlayer::OnDisable() {
    SendPlayState(false);
}

void MusicPlayer::OnLateFrame() {
    Mixer* mixer = SoundDevice::Output();
    if (!mixer || activePlayer != this) return;
    if (writer && writer->Continue()) {
        for (const std::string& error : writer->Errors()) LogError(error);
        scores[latest.theme] = writer->Score();
        writer.reset();
        Begin();
    }
    AudioSource* source = object->Get<AudioSource>();
    float wanted = (source ? source->volume : 1) * Sound::Volume();
    if (wanted == volume) return;
    volume = wanted;
    mixer->Send({.kind = MusicCommand::Volume, .volume = volume});
}
