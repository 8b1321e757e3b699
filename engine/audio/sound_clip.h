#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/scene/asset.h"

namespace engine {

// A sound in memory, from the file assets/PATH.wav.
class SoundClip final : public Asset {
    DESCRIBED(Asset)
public:
    static constexpr bool kToleratesAbsence = true;  // a missing sound is silence

    // Takes the content of a WAV file with 16 bits a sample and one or two channels. Raises an error for any
    // other.
    void Read(std::string_view wav);

    float Length() const;  // in seconds
    int Rate() const { return rate; }
    int Channels() const { return channels; }
    const std::vector<std::int16_t>& Samples() const { return samples; }

protected:
    bool Load() override;

private:
    int rate = 44100, channels = 1;
    std::vector<std::int16_t> samples;
};

}  // namespace engine
