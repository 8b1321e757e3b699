#include "engine/audio/mixer.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/core/frame_loop.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"

namespace engine {

namespace {

PerRun<Mixer> mixer;  // a new one for each run of the game

const FrameJob passTime(FramePart::Input, [] { mixer->Pass(Time::UnscaledDelta()); });
const FrameJob makeHeard(FramePart::Draw, [] { mixer->Output(); });

constexpr double kRounding = 1e-6;     // seconds; how far a sum of many small steps may be wrong
constexpr float kInaudible = 0.0005f;  // the highest volume that nobody hears

}  // namespace

Mixer& Mixer::Current() { return *mixer; }

void Mixer::OpenSpeakers() {
    wantsSpeakers = true;
    device = SoundDevice::OpenSpeakers();
    if (!device) log::Info("There is no sound card: the game is silent.");
}

// Headphones can run out of power or be unplugged during the game. The sound then moves to other speakers, as
// soon as there are any.
void Mixer::LookForSpeakers(double seconds) {
    constexpr double kBetweenSearches = 3;  // seconds
    untilNextSearch -= seconds;
    const bool hasSpeakers = device && device->IsConnected();
    if (!wantsSpeakers || hasSpeakers || untilNextSearch > 0) return;
    untilNextSearch = kBetweenSearches;
    for (const auto& voice : voices) voice->channel = -1;  // Output starts them on the new device
    device.reset();
    device = SoundDevice::OpenSpeakers();
}

void Mixer::Rest() {
    for (const auto& voice : voices) Silence(*voice);
}

std::shared_ptr<Voice> Mixer::Start(Ref<SoundClip> clip) {
    const auto voice = std::make_shared<Voice>();
    voice->clip = std::move(clip);
    voices.push_back(voice);
    return voice;
}

void Mixer::Pass(double seconds) {
    LookForSpeakers(seconds);
    if (device) device->Pass(seconds);
    for (const auto& voice : voices) {
        if (!voice->hasSeenOutput || voice->paused || voice->ended) continue;
        if (voice->delay > 0) {
            voice->delay -= seconds;
            if (voice->delay < kRounding) voice->delay = 0;
            continue;
        }
        const double length = voice->clip->Length();
        voice->time += seconds * voice->tone.pitch;
        if (voice->time < length - kRounding) continue;
        if (voice->tone.loop && length > 0) {
            voice->time = std::fmod(voice->time, length);
            continue;
        }
        voice->ended = true;
        if (voice->channel < 0) continue;
        device->LetEnd(voice->channel);
        voice->channel = -1;
    }
}

void Mixer::Output() {
    std::vector<Voice*> heard;
    std::vector<Voice*> loudestNew;  // the loudest voice of each clip that starts in this frame
    for (const auto& voice : voices) {
        const bool isNew = !voice->hasSeenOutput;
        voice->hasSeenOutput = true;
        const bool isRunning = !voice->ended && !voice->paused && voice->delay <= 0 && voice->tone.pitch > 0;
        // A drowned voice stays silent until its end. A loop has no end, so it is never drowned.
        if (isNew && isRunning && !voice->tone.loop) {
            const auto twin = std::ranges::find(loudestNew, voice->clip, &Voice::clip);
            if (twin == loudestNew.end()) {
                loudestNew.push_back(voice.get());
            } else if ((*twin)->tone.volume < voice->tone.volume) {
                (*twin)->isDrowned = true;
                *twin = voice.get();
            } else {
                voice->isDrowned = true;
            }
        }
        if (isRunning && voice->tone.volume > kInaudible)
            heard.push_back(voice.get());
        else
            Silence(*voice);
    }
    std::erase_if(voices, [](const auto& voice) { return voice->ended; });
    if (!device) return;
    std::erase_if(heard, [](const Voice* voice) { return voice->isDrowned; });

    if (heard.size() > SoundDevice::kChannels) {
        // A voice that was heard in the last frame counts twice, because the player would notice its end.
        const auto weight = [](const Voice* voice) {
            return voice->tone.volume * (voice->channel >= 0 ? 2.0f : 1.0f);
        };
        const auto end = heard.begin() + SoundDevice::kChannels;
        // Moves the voices with the greatest weight in front of `end`.
        std::ranges::nth_element(heard, end, std::greater(), weight);
        std::for_each(end, heard.end(), [this](Voice* voice) { Silence(*voice); });
        heard.erase(end, heard.end());
    }
    for (Voice* voice : heard) {
        if (voice->channel < 0)
            voice->channel = device->Start(voice->clip, voice->time, voice->tone);
        else
            device->Set(voice->channel, voice->tone);
    }
}

void Mixer::Silence(Voice& voice) {
    if (voice.channel < 0) return;
    device->Silence(voice.channel);
    voice.channel = -1;
}

}  // namespace engine
