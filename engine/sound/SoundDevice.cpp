#include "engine/sound/SoundDevice.h"

#include <SDL.h>

#include "engine/Log.h"
#include "engine/sound/Mixer.h"

static std::unique_ptr<Mixer> mixer;
static SDL_AudioDeviceID device = 0;

static void Fill(void* output, Uint8* bytes, int size) {
    static_cast<Mixer*>(output)->Render(reinterpret_cast<float*>(bytes),
                                        size / int(2 * sizeof(float)));
}

static bool OpenWith(const char* driver) {
    if (driver) SDL_SetHint(SDL_HINT_AUDIODRIVER, driver);
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0) return false;
    SDL_AudioSpec wanted{};
    wanted.freq = SampleRate;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 512;
    wanted.callback = Fill;
    wanted.userdata = mixer.get();
    // The audio system also starts on machines without a sound card, and opening a device there
    // would fill the terminal with error messages.
    if (SDL_GetNumAudioDevices(0) != 0)
        device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (device == 0) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return device != 0;
}

bool SoundDevice::Open() {
    if (device) return true;
    mixer = std::make_unique<Mixer>();
    if (!OpenWith(nullptr)) {
        LogInfo("there is no sound device: the game is silent");
        if (!OpenWith("dummy")) {
            mixer.reset();
            return false;
        }
    }
    SDL_PauseAudioDevice(device, 0);
    return true;
}

void SoundDevice::OpenOffline() {
    Close();
    mixer = std::make_unique<Mixer>();
}

void SoundDevice::Close() {
    if (device) {
        SDL_CloseAudioDevice(device);  // waits for the last call of Fill
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
        device = 0;
    }
    mixer.reset();
}

void SoundDevice::Pause(bool isPaused) {
    if (device) SDL_PauseAudioDevice(device, isPaused);
}

Mixer* SoundDevice::Output() {
    return mixer.get();
}
