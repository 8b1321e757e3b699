#pragma once

#include <memory>
#include <vector>

#include "engine/audio/sound_device.h"

namespace engine {

// A clip that plays. The code that started it can change all public fields at any time, and sets `ended` to
// stop the clip.
struct Voice {
    Ref<SoundClip> clip;
    double delay = 0;  // seconds until the clip begins
    double time = 0;   // seconds into the clip
    Tone tone;
    bool paused = false, ended = false;

private:
    friend class Mixer;
    int channel = -1;  // the channel of the sound device; -1 while the voice can't be heard
    // Whether the frame in which the voice started is over. Only from then on does its time pass.
    bool hasSeenOutput = false;
    bool isDrowned = false;  // whether a louder voice of the same clip began in the same frame
};

// Plays any number of voices. If the sound device has too few channels, only the loudest voices are heard. If
// a clip starts several times in a frame, as with the pellets of a shotgun, only its loudest voice is heard,
// because together they would only be louder. The end of a voice depends only on the game's clock, so the
// game behaves in the same way without a sound card.
class Mixer {
public:
    static Mixer& Current();

    // Without a sound card the game is silent, and the mixer looks for a card every few seconds.
    void OpenSpeakers();
    // For tests: stores the sound in memory instead of playing it.
    void OpenMemory() { device = SoundDevice::OpenMemory(); }
    // The sound since the last call, only after OpenMemory. See SoundDevice::TakeRecord.
    std::vector<float> TakeRecord() { return device->TakeRecord(); }

    std::shared_ptr<Voice> Start(Ref<SoundClip> clip);

    // The volume of all sound sources without a group.
    float Volume() const { return volume; }
    void SetVolume(float zeroToOne) { volume = zeroToOne; }

    // Call this when no frames run for a while, as when the window is hidden. All voices are silent until the
    // next frame, and then continue.
    void Rest();

    // ---- For the frame loop
    void Pass(double seconds);  // at the start of a frame: lets time pass for all voices
    void Output();              // at the end of a frame: makes the loudest voices heard

private:
    void Silence(Voice& voice);  // frees the voice's channel; the voice itself goes on
    void LookForSpeakers(double seconds);

    std::vector<std::shared_ptr<Voice>> voices;
    std::unique_ptr<SoundDevice> device;  // null without a sound card
    bool wantsSpeakers = false;           // whether OpenSpeakers was called
    double untilNextSearch = 0;           // seconds
    float volume = 1;
};

}  // namespace engine
