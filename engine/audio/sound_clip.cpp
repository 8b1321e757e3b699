#include "engine/audio/sound_clip.h"

#include <cstring>

#include "engine/core/error.h"
#include "engine/data/asset_view.h"

namespace engine {

DESCRIBE(SoundClip)

namespace {

template <class Number>
Number NumberAt(std::string_view bytes, std::size_t at) {
    Number number{};
    if (bytes.size() < at + sizeof number) throw Error("the sound is cut off");
    std::memcpy(&number, bytes.data() + at, sizeof number);  // WAV files are little-endian, as we are
    return number;
}

// The content of a part of the file, such as "data".
std::string_view Chunk(std::string_view wav, std::string_view name) {
    for (std::size_t at = 12; at + 8 <= wav.size();) {
        const auto size = NumberAt<std::uint32_t>(wav, at + 4);
        if (wav.substr(at, 4) == name) return wav.substr(at + 8, size);
        at += 8 + std::size_t{size} + size % 2;
    }
    throw Error("the sound has no part \"" + std::string(name) + "\"");
}

}  // namespace

bool SoundClip::Load() {
    file = ViewAsset(Path(), ".wav");
    if (!file) return false;
    const std::string_view wav = *file;
    if (!wav.starts_with("RIFF") || wav.substr(0, 12).substr(8) != "WAVE")
        throw Error("this is not a WAV file");
    const std::string_view format = Chunk(wav, "fmt ");
    const auto kind = NumberAt<std::uint16_t>(format, 0), channelCount = NumberAt<std::uint16_t>(format, 2);
    const auto frequency = NumberAt<std::uint32_t>(format, 4);
    if (kind != 1 || NumberAt<std::uint16_t>(format, 14) != 16 || channelCount < 1 || channelCount > 2 ||
        frequency < 1000 || frequency > 192000)
        throw Error("only plain 16 bit sounds with one or two channels can be played");

    const std::string_view data = Chunk(wav, "data");
    channels = channelCount;
    rate = static_cast<int>(frequency);
    const auto* first = reinterpret_cast<const std::int16_t*>(data.data());  // parts begin at even places
    samples = {first, data.size() / 2 / channelCount * channelCount};
    return true;
}

float SoundClip::Length() const {
    return static_cast<float>(samples.size() / static_cast<std::size_t>(channels)) / static_cast<float>(rate);
}

}  // namespace engine
