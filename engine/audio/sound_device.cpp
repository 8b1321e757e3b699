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

// A source that stops or starts in the middle of a wave clicks. OpenAL lets a changed volume swell or fade,
// so channels are silenced by their volume and run out unheard.
namespace engine {

namespace {

// Without a sound card the sound libraries write ten lines to standard error; our log says it in one.
class QuietErrors {
public:
    QuietErrors() : kept(dup(STDERR_FILENO)) {
        const int nowhere = open("/dev/null", O_WRONLY);
        dup2(nowhere, STDERR_FILENO);
        close(nowhere);
    }
    ~QuietErrors() {
        dup2(kept, STDERR_FILENO);
        close(kept);
    }

private:
    int kept;
};

template <class Function>
Function Extension(const char* name) {
    return reinterpret_cast<Function>(alcGetProcAddress(nullptr, name));
}

}  // namespace

std::unique_ptr<SoundDevice> SoundDevice::OpenSpeakers() {
    // The system may move our sound to the headphones that the player puts on.
    setenv("ALSOFT_CONF", (Resources::Folder() + "/openal.conf").c_str(), false);
    const QuietErrors quiet;
    ALCdevice* device = alcOpenDevice(nullptr);
    return std::unique_ptr<SoundDevice>(device ? new SoundDevice(device, nullptr) : nullptr);
}

std::unique_ptr<SoundDevice> SoundDevice::OpenMemory() {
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
    memory->records = true;
    return memory;
}

SoundDevice::SoundDevice(ALCdevice* device, const int* attributes)
    : device(device), context(alcCreateContext(device, attributes)) {
    alcMakeContextCurrent(context);
    alDistanceModel(AL_NONE);
    for (Channel& channel : channels) {
        alGenSources(1, &channel.source);
        alSourcei(channel.source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(channel.source, AL_MAX_GAIN, 100);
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
        alBufferData(name, clip->Channels() == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16,
                     clip->Samples().data(), static_cast<int>(clip->Samples().size() * 2), clip->Rate());
    }
    return name;
}

int SoundDevice::Start(const Ref<SoundClip>& clip, double fromSeconds, const Tone& tone) {
    // Rather one that is quiet already than one whose last clip still fades.
    const auto isFree = [](const Channel& channel) { return !channel.taken; };
    const auto isQuiet = [](const Channel& channel) {
        int state = 0;
        alGetSourcei(channel.source, AL_SOURCE_STATE, &state);
        return !channel.taken && state != AL_PLAYING;
    };
    auto channel = std::ranges::find_if(channels, isQuiet);
    if (channel == channels.end()) channel = std::ranges::find_if(channels, isFree);

    const int number = static_cast<int>(channel - channels.begin());
    channel->taken = true;
    alSourceStop(channel->source);
    alSourcei(channel->source, AL_BUFFER, static_cast<int>(BufferOf(clip)));
    alSourcef(channel->source, AL_SEC_OFFSET, static_cast<float>(fromSeconds));
    Set(number, tone);
    if (fromSeconds > 0) alSourcef(channel->source, AL_GAIN, 0);  // swells with the next Set
    alSourcePlay(channel->source);
    return number;
}

void SoundDevice::Set(int channel, const Tone& tone) {
    const unsigned source = channels[channel].source;
    alSourcef(source, AL_GAIN, tone.volume);
    alSourcef(source, AL_PITCH, tone.pitch);
    // Who stands at the edge of the screen is heard from there; yet no ear hears nothing.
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
    if (!records) return;
    static const auto render = Extension<LPALCRENDERSAMPLESSOFT>("alcRenderSamplesSOFT");
    owed += seconds * kRecordRate;
    const int frames = static_cast<int>(owed);
    owed -= frames;
    record.resize(record.size() + 2 * static_cast<std::size_t>(frames));
    render(device, record.data() + record.size() - 2 * static_cast<std::size_t>(frames), frames);
}

std::vector<float> SoundDevice::TakeRecord() { return std::exchange(record, {}); }

}  // namespace engine
