// Plays the sound of its object when the object is switched on, unless another object has started the same
// clip less than `pause` seconds ago. Some things appear in large numbers, and would be too loud together.
// The object's SoundSource needs "playOnEnable": false.

#include <map>

#include "engine/audio/sound_source.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"

namespace Orvale {

using namespace engine;

class SparseSound : public Component {
    DESCRIBED(Component)
    void OnEnable() override {
        static PerRun<std::map<std::uint64_t, float>> lastStarts;  // when each clip began last, by its id
        const auto source = Get<SoundSource>();
        const auto [last, isFirst] = lastStarts->try_emplace(source->Clip().Id(), Time::UnscaledNow());
        if (!isFirst && Time::UnscaledNow() - last->second < pause) return;
        last->second = Time::UnscaledNow();
        source->Play();
    }
    float pause = 0.1f;  // real seconds
};
DESCRIBE(SparseSound, pause)

}  // namespace Orvale
