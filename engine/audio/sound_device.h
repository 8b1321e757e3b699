#pragma once

#include <AL/alc.h>

#include <array>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/audio/sound_clip.h"

namespace engine {

struct Tone {
    float volume = 1, pitch = 1;
    float pan = 0;  // -1 is left, 1 is right
    bool loop = false;
};

// What makes sounds audible: the player's speakers, or memory in their place, where a test can look at them.
class SoundDevice {
public:
    static constexpr int kChannels = 32;  // clips that it plays at a time

    static std::unique_ptr<SoundDevice> OpenSpeakers();  // nothing without a sound card
    static std::unique_ptr<SoundDevice> OpenMemory();
    ~SoundDevice();

    // Gives the channel; there must be a free one.
    int Start(const Ref<SoundClip>& clip, double fromSeconds, const Tone& tone);
    void Set(int channel, const Tone& tone);
    void Silence(int channel);  // and frees it
    void LetEnd(int channel);   // frees it, but the last bit still sounds

    bool IsConnected() const;  // once it isn't, it stays silent

    // Time passes: memory records as much sound. Speakers keep time themselves.
    void Pass(double seconds);
    static constexpr int kRecordRate = 44100;
    std::vector<float> TakeRecord();  // left and right in turn

private:
    struct Channel {
        unsigned source = 0;
        bool taken = false;
    };

    SoundDevice(ALCdevice* device, const int* attributes);
    unsigned BufferOf(const Ref<SoundClip>& clip);

    ALCdevice* device;
    ALCcontext* context;
    std::array<Channel, kChannels> channels;
    struct Buffer {
        Ref<SoundClip> clip;
        unsigned name;
    };
    std::unordered_map<std::uint64_t, Buffer> buffers;  // by the clip's id
    bool records = false;
    double owed = 0;  // samples
    std::vector<float> record;
};

}  // namespace engine
