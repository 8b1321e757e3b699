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

// Plays clips with the player's speakers. In tests it writes the sound into memory instead.
class SoundDevice {
public:
    static constexpr int kChannels = 32;  // a channel plays one clip at a time

    static std::unique_ptr<SoundDevice> OpenSpeakers();  // null without a sound card
    static std::unique_ptr<SoundDevice> OpenMemory();
    ~SoundDevice();

    // Returns the channel that plays the clip. There must be a free one.
    int Start(const Ref<SoundClip>& clip, double fromSeconds, const Tone& tone);
    void Set(int channel, const Tone& tone);
    void Silence(int channel);  // makes the channel silent and frees it
    void LetEnd(int channel);   // frees the channel, but the end of its clip is still heard

    // False once the speakers have disappeared. This object then stays silent.
    bool IsConnected() const;

    // Writes the sound of so many seconds into memory. Speakers have their own clock and don't need this.
    void Pass(double seconds);
    static constexpr int kRecordRate = 44100;  // samples a second for each ear
    std::vector<float> TakeRecord();           // samples for the left and the right ear in turn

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
        unsigned name;  // OpenAL's number for the buffer
    };
    std::unordered_map<std::uint64_t, Buffer> buffers;  // by the clip's id
    bool writesToMemory = false;
    double samplesDue = 0;  // the part of a sample that Pass has not written yet
    std::vector<float> record;
};

}  // namespace engine
