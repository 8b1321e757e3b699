// The music of battles without a boss is a march. Some places add a melody of their own to the march. The
// melody has the same length and is kept in time with the march. It is silent while other music plays.

#include <cmath>

#include "effects/music_source.h"

namespace Orvale {

using namespace engine;

class MarchVoice : public Component {
    DESCRIBED(Component)
public:
    // The seconds by which the melody is ahead of the march. A negative number means that it is behind.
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
        // Setting the play time makes a click, so a difference that nobody hears is left as it is.
        constexpr float kUnheardSeconds = 0.02f;
        if (std::abs(SecondsApart()) > kUnheardSeconds) voice->SetPlayTime(music->PlayTime());
    }

    Ref<SoundClip> march;    // the music that the melody belongs to
    Ref<SoundSource> voice;  // plays the melody
};
DESCRIBE(MarchVoice, march, SecondsApart)

}  // namespace Orvale
