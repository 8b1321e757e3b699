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
    // The numbers can be copied as they are: WAV files store the lowest byte first, like our processors.
    std::memcpy(&number, bytes.data() + at, sizeof number);
    return number;
}

// A WAV file begins with "RIFF", its size and "WAVE". Then come parts ("chunks"), each with a name of four
// letters and its size in front. Chunk returns the content of a part, such as "data".
std::string_view Chunk(std::string_view wav, std::string_view name) {
    constexpr std::size_t kFileHeader = 12, kChunkHeader = 8;  // bytes
    std::size_t at = kFileHeader;
    while (at + kChunkHeader <= wav.size()) {
        const auto size = NumberAt<std::uint32_t>(wav, at + 4);
        if (wav.substr(at, 4) == name) return wav.substr(at + kChunkHeader, size);
        const std::size_t padding = size % 2;  // parts begin at even places
        at += kChunkHeader + std::size_t{size} + padding;
    }
    throw Error("the sound has no part \"" + std::string(name) + "\"");
}

}  // namespace

bool SoundClip::Load() {
    file = ViewAsset(Path(), ".wav");
    if (!file) return false;
    const std::string_view wav = *file;
    if (!wav.starts_with("RIFF") || wav.substr(0, 12).substr(8) != "WAVE")  // bytes 8 to 11
        throw Error("this is not a WAV file");
    const std::string_view format = Chunk(wav, "fmt ");
    const auto kind = NumberAt<std::uint16_t>(format, 0), channelCount = NumberAt<std::uint16_t>(format, 2);
    const auto frequency = NumberAt<std::uint32_t>(format, 4);
    constexpr int kUncompressed = 1;
    constexpr std::size_t kBitsOfSample = 14;  // the position in `format` of the number of bits
    const bool isPlain16Bit = kind == kUncompressed && NumberAt<std::uint16_t>(format, kBitsOfSample) == 16;
    if (!isPlain16Bit || channelCount < 1 || channelCount > 2 || frequency < 1000 || frequency > 192000)
        throw Error("only plain 16 bit sounds with one or two channels can be played");

    const std::string_view data = Chunk(wav, "data");
    channels = channelCount;
    rate = static_cast<int>(frequency);
    const auto* first = reinterpret_cast<const std::int16_t*>(data.data());  // `data` is at an even place
    const std::size_t samplesInEachChannel = data.size() / sizeof(std::int16_t) / channelCount;
    samples = {first, samplesInEachChannel * channelCount};
    return true;
}

float SoundClip::Length() const {
    return static_cast<float>(samples.size() / static_cast<std::size_t>(channels)) / static_cast<float>(rate);
}

}  // namespace engine
