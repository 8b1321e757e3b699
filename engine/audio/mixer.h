#pragma once

#include <memory>
#include <vector>

#include "engine/audio/sound_device.h"

namespace engine {

// One clip on its way to the speakers. Whoever started it changes it at any time and ends it with `ended`.
struct Voice {
    Ref<SoundClip> clip;
    double delay = 0;  // seconds until it begins
    double time = 0;   // seconds into the clip
    Tone tone;
    bool paused = false, ended = false;

private:
    friend class Mixer;
    int channel = -1;        // of the device, while it is among the loudest
    bool isNoted = false;    // time runs for it from the end of the frame in which it started
    bool isDrowned = false;  // by another one of the same clip that began in the same frame
};

// Plays any number of voices, of which the device makes the loudest audible. Of what begins many times at
// once, like the pellets that hit, one is heard: together they would only be louder. When a voice ends
// depends on the game's clock alone, so everything goes the same way without a sound card.
class Mixer {
public:
    static Mixer& Current();

    // Goes on in silence without a sound card, and looks now and then whether there is one.
    void OpenSpeakers();
    // For tests: sound goes to memory as the game's time passes.
    void OpenMemory() { device = SoundDevice::OpenMemory(); }
    std::vector<float> TakeRecord() { return device->TakeRecord(); }

    std::shared_ptr<Voice> Start(Ref<SoundClip> clip);

    // Of all sources without a group.
    float Volume() const { return volume; }
    void SetVolume(float zeroToOne) { volume = zeroToOne; }

    // No frames come for a while: silence until the next one, from which all goes on.
    void Rest();

    // Driven by the frame loop, at a frame's start and end.
    void Pass(double seconds);
    void Output();

private:
    void Silence(Voice& voice);
    void LookForSpeakers(double seconds);

    std::vector<std::shared_ptr<Voice>> voices;
    std::unique_ptr<SoundDevice> device;
    bool wantsSpeakers = false;
    double untilNextLook = 0;  // seconds
    float volume = 1;
};

}  // namespace engine
