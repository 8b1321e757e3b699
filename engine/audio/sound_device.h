#pragma once

#include <AL/alc.h>

#include <array>
#include <cstdint>
#include <memory>
#include <unordered_map>
#include <vector>

#include "engine/audio/sound_clip.h"

namespace engine {

// How a clip is played.
struct Tone {
    float volume = 1;
    float pitch = 1;  // 2 is twice as fast, and an octave higher
    float pan = 0;    // -1 is left, 1 is right
    bool loop = false;
};

// Plays clips with the player's speakers. In tests the device writes the sound into memory instead.
class SoundDevice {
public:
    static constexpr int kChannels = 32;  // a channel plays one clip at a time

    static std::unique_ptr<SoundDevice> OpenSpeakers();  // null without a sound card
    static std::unique_ptr<SoundDevice> OpenMemory();
    ~SoundDevice();

    // Returns the channel that plays the clip. There must be a free one.
    int Start(const Ref<SoundClip>& clip, double fromSeconds, const Tone& tone);
    void Set(int channel, const Tone& tone);  // changes how the clip sounds while it plays
    void Silence(int channel);                // makes the channel silent and frees it
    void LetEnd(int channel);                 // frees the channel, but the end of its clip is still heard

    // False once the speakers have disappeared. This object then stays silent.
    bool IsConnected() const;

    // Writes the sound of the next `seconds` into memory. Speakers have their own clock and don't need this.
    void Pass(double seconds);
    static constexpr int kRecordRate = 44100;  // samples a second for each ear
    // The sound since the last call: samples for the left and the right ear in turn.
    std::vector<float> TakeRecord();

private:
    struct Channel {
        unsigned source = 0;  // OpenAL's number for the channel
        bool taken = false;   // whether a voice uses the channel
    };

    SoundDevice(ALCdevice* device, const int* attributes);  // null `attributes`: OpenAL's defaults
    unsigned BufferOf(const Ref<SoundClip>& clip);          // makes the buffer when the clip is first played

    ALCdevice* device;
    ALCcontext* context;
    std::array<Channel, kChannels> channels;
    struct Buffer {
        Ref<SoundClip> clip;
        unsigned name;  // OpenAL's number for the buffer
    };
    std::unordered_map<std::uint64_t, Buffer> buffers;  // the key is the clip's id
    bool writesToMemory = false;
    double samplesDue = 0;  // the part of a sample that Pass has not written yet
    std::vector<float> record;
};

}  // namespace engine
