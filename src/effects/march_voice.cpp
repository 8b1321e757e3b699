// The melody that a place sings to the march of its battles: a second source, as long as the march, that
// keeps step with it. To other music it is silent.

#include <cmath>

#include "effects/music_source.h"

namespace Orvale {

using namespace engine;

class MarchVoice : public Component {
    DESCRIBED(Component)
public:
    float SecondsApart() const {
        const auto music = MusicSource();
        return std::remainder(voice->PlayTime() - music->PlayTime(), music->Clip()->Length());
    }

private:
    void OnCreate() override {
        voice = Get<SoundSource>();
        voice->SetGroup(MusicGroup());
    }

    void OnLateFrame() override {
        const auto music = MusicSource();
        if (!music || !music->IsPlaying() || music->Clip() != march) return voice->Pause();
        voice->SetVolume(music->Volume());
        if (!voice->IsPlaying()) voice->Play();
        constexpr float kUnheard = 0.02f;  // a clip that is moved clicks
        if (std::abs(SecondsApart()) > kUnheard) voice->SetPlayTime(music->PlayTime());
    }

    Ref<SoundClip> march;
    Ref<SoundSource> voice;
};
DESCRIBE(MarchVoice, march, SecondsApart)

}  // namespace Orvale
