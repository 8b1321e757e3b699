#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string_view>

#include "engine/scene/asset.h"

namespace engine {

// A sound, from the file assets/PATH.wav: 16 bits a sample, one or two channels.
class SoundClip final : public Asset {
    DESCRIBED(Asset)
public:
    static constexpr bool kToleratesAbsence = true;  // a missing sound is silence

    float Length() const;              // in seconds
    int Rate() const { return rate; }  // samples a second in each channel
    int Channels() const { return channels; }
    std::span<const std::int16_t> Samples() const { return samples; }

protected:
    bool Load() override;

private:
    int rate = 44100, channels = 1;
    // The file is only mapped into memory and not read as a whole, because music is long.
    std::shared_ptr<const std::string_view> file;
    std::span<const std::int16_t> samples;  // the sound: one channel, or the left and the right one in turn
};

}  // namespace engine
