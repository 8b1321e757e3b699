// Lets the sound of its object be heard as it appears, unless another one of the same clip began a moment
// ago: of some things many come at once. The source says "playOnEnable": false.

#include <map>

#include "engine/audio/sound_source.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"

namespace Orvale {

using namespace engine;

class SparseSound : public Component {
    DESCRIBED(Component)
    void OnEnable() override {
        static PerRun<std::map<std::uint64_t, float>> heard;
        const auto source = Get<SoundSource>();
        const auto [last, isFirst] = heard->try_emplace(source->Clip().Id(), Time::UnscaledNow());
        if (!isFirst && Time::UnscaledNow() - last->second < pause) return;
        last->second = Time::UnscaledNow();
        source->Play();
    }
    float pause = 0.1f;  // seconds
};
DESCRIBE(SparseSound, pause)

}  // namespace Orvale
