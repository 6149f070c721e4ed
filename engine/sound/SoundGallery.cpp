#include "engine/sound/SoundGallery.h"

#include "engine/Content.h"
#include "engine/Input.h"
#include "engine/canvas/Label.h"
#include "engine/sound/MusicPlayer.h"
#include "engine/sound/SoundItem.h"

DESCRIBE(SoundGallery, Component, label)

void SoundGallery::OnFirstFrame() {
    sounds = SoundItems::Names();
    themes = Content::Names("music");
    PlaySound();
}

void SoundGallery::OnFrame() {
    left -= FrameTime();
    if (Input::IsTapped() || left <= 0 || Input::WentDown(Key::Space)) {
        sound = (sound + 1) % sounds.size();
        PlaySound();
    }
    if (Input::WentDown(Key::R)) PlaySound();
    if (Input::WentDown(Key::M)) {
        theme = (theme + 1) % themes.size();
        level = 1;
        PlayMusic();
    }
    if (Input::WentDown(Key::L)) {
        level = level % 3 + 1;
        PlayMusic();
    }
}

void SoundGallery::PlaySound() {
    auto item = SoundItems::Find(sounds[sound]);
    playing.Stop(0.1f);
    playing = Sound::Play(item->name);
    left = item->loop > 0 ? 3 : item->Duration() + 0.6f;
    label->SetText(Text(item->name, "\n", item->category));
}

void SoundGallery::PlayMusic() {
    MusicRequest request;
    request.theme = themes[theme];
    request.level = level;
    object->Get<MusicPlayer>()->Queue(request);
    label->SetText(Text(request.theme, "\nlevel ", level));
}
