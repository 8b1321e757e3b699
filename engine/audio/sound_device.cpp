#include "engine/audio/sound_device.h"

#include <AL/al.h>
#include <AL/alext.h>
#include <fcntl.h>
#include <unistd.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>
#include <utility>

#include "engine/data/resources.h"

// A sound that stops or starts in the middle of a wave makes a click. OpenAL changes the volume gradually. So
// a channel is silenced by setting its volume to 0, and its clip runs on unheard until its end.
namespace engine {

namespace {

// Switches standard error off as long as this object exists. Without a sound card the sound libraries would
// write ten lines there, while the game's log needs only one.
class QuietErrors {
public:
    QuietErrors() : originalErrors(dup(STDERR_FILENO)) {
        const int nowhere = open("/dev/null", O_WRONLY);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
    ~QuietErrors() {
        dup2(originalErrors, STDERR_FILENO);
        close(originalErrors);
    }

private:
    int originalErrors;
};

// Finds a function that only some versions of OpenAL have.
template <class Function>
Function Extension(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

}  // namespace

std::unique_ptr<SoundDevice> SoundDevice::OpenSpeakers() {
    // This file allows the system to move the game's sound to headphones that the player plugs in.
    setenv("ALSOFT_CONF", (Resources::Folder() + "/openal.conf").c_str(), /*overwrite=*/false);
    const QuietErrors quiet;
    ALCdevice* const defaultDevice = alcOpenDevice(nullptr);
    if (!defaultDevice) return nullptr;
    return std::unique_ptr<SoundDevice>(new SoundDevice(defaultDevice, /*attributes=*/nullptr));
}

std::unique_ptr<SoundDevice> SoundDevice::OpenMemory() {
    // Each attribute is followed by its value, and 0 ends the list. HRTF is an effect for headphones.
    const int attributes[] = {ALC_FORMAT_CHANNELS_SOFT,
                              ALC_STEREO_SOFT,
                              ALC_FORMAT_TYPE_SOFT,
                              ALC_FLOAT_SOFT,
                              ALC_FREQUENCY,
                              kRecordRate,
                              ALC_HRTF_SOFT,
                              ALC_FALSE,
                              0};
    ALCdevice* device = Extension<LPALCLOOPBACKOPENDEVICESOFT>("alcLoopbackOpenDeviceSOFT")(nullptr);
    std::unique_ptr<SoundDevice> memory(new SoundDevice(device, attributes));
    memory->writesToMemory = true;
    return memory;
}

SoundDevice::SoundDevice(ALCdevice* device, const int* attributes)
    : device(device), context(alcCreateContext(device, attributes)) {
    alcMakeContextCurrent(context);
    alDistanceModel(AL_NONE);  // SoundSource has already reduced the volume of distant sounds
    for (Channel& channel : channels) {
        alGenSources(1, &channel.source);
        alSourcei(channel.source, AL_SOURCE_RELATIVE, AL_TRUE);  // places are relative to the listener
        alSourcef(channel.source, AL_MAX_GAIN, 100);             // allows volumes above 1
    }
}

SoundDevice::~SoundDevice() {
    for (const Channel& channel : channels) alDeleteSources(1, &channel.source);
    for (const auto& [id, buffer] : buffers) alDeleteBuffers(1, &buffer.name);
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context);
    alcCloseDevice(device);
}

unsigned SoundDevice::BufferOf(const Ref<SoundClip>& clip) {
    const auto [entry, isNew] = buffers.try_emplace(clip.Id(), Buffer{clip, 0});
    unsigned& name = entry->second.name;
    if (isNew) {
        alGenBuffers(1, &name);
        // The length is in bytes, and each sample has two.
        alBufferData(name, clip->Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                     clip->Samples().data(), static_cast<int>(clip->Samples().size() * 2), clip->Rate());
    }
    return name;
}

int SoundDevice::Start(const Ref<SoundClip>& clip, double fromSeconds, const Tone& tone) {
    // A free channel can still play the end of its last clip. Such a channel is only used if no other one is
    // free.
    const auto isFree = [](const Channel& channel) { return !channel.taken; };
    const auto isFreeAndQuiet = [](const Channel& channel) {
        int state = 0;
        alGetSourcei(channel.source, AL_SOURCE_STATE, &state);
        return !channel.taken && state != AL_PLAYING;
    };
    auto channel = std::ranges::find_if(channels, isFreeAndQuiet);
    if (channel == channels.end()) channel = std::ranges::find_if(channels, isFree);

    const int number = static_cast<int>(channel - channels.begin());
    channel->taken = true;
    alSourceStop(channel->source);
    alSourcei(channel->source, AL_BUFFER, static_cast<int>(BufferOf(clip)));
    alSourcef(channel->source, AL_SEC_OFFSET, static_cast<float>(fromSeconds));
    Set(number, tone);
    const bool startsInTheMiddle = fromSeconds > 0;
    if (startsInTheMiddle) alSourcef(channel->source, AL_GAIN, 0);  // the next Set makes it louder gradually
    alSourcePlay(channel->source);
    return number;
}

void SoundDevice::Set(int channel, const Tone& tone) {
    const unsigned source = channels[channel].source;
    alSourcef(source, AL_GAIN, tone.volume);
    alSourcef(source, AL_PITCH, tone.pitch);
    // Small values of `pan` are increased, so that an enemy at the edge of the screen is clearly heard from
    // that side. All sounds come from in front of the listener (z is -1), so that each ear hears something.
    const float side = tone.pan * (1.6f - 0.6f * std::abs(tone.pan));
    alSource3f(source, AL_POSITION, side, 0, -1);
    alSourcei(source, AL_LOOPING, tone.loop);
}

void SoundDevice::Silence(int channel) {
    alSourcef(channels[channel].source, AL_GAIN, 0);
    LetEnd(channel);
}

void SoundDevice::LetEnd(int channel) {
    alSourcei(channels[channel].source, AL_LOOPING, AL_FALSE);
    channels[channel].taken = false;
}

bool SoundDevice::IsConnected() const {
    int isConnected = 0;
    alcGetIntegerv(device, ALC_CONNECTED, 1, &isConnected);
    return isConnected;
}

void SoundDevice::Pass(double seconds) {
    if (!writesToMemory) return;
    static const auto render = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    samplesDue += seconds * kRecordRate;
    const int count = static_cast<int>(samplesDue);
    samplesDue -= count;
    const std::size_t numbers = 2 * static_cast<std::size_t>(count);  // two for each moment: left and right
    record.resize(record.size() + numbers);
    render(device, record.data() + record.size() - numbers, count);
}

std::vector<float> SoundDevice::TakeRecord() { return std::exchange(record, {}); }

}  // namespace engine
