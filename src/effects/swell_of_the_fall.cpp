// What is heard while the view is with whom the player has beaten last: the music fades, and this swells
// until the fanfare ends it.

#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"

namespace Orvale {

using namespace engine;

class SwellOfTheFall : public Component {
    DESCRIBED(Component)
    void OnEnable() override { DSystem::Events().AddEventHandler<&SwellOfTheFall::OnLastFall>(this); }
    void OnDisable() override { DSystem::Events().RemoveEventHandler<&SwellOfTheFall::OnLastFall>(this); }

    void OnLastFall(const LastFallEvent&) {
        SoundManager::instance()->SetBackSoundVolume(0);
        Get<SoundSource>()->Play();
    }

    void OnFrame() override {
        constexpr float kFadeSeconds = 0.3f;
        const auto swell = Get<SoundSource>();
        if (DSystem::instance()->isGameEnded)
            swell->SetVolume(std::max(swell->Volume() - Time::UnscaledDelta() / kFadeSeconds, 0.0f));
    }
};
DESCRIBE(SwellOfTheFall)

}  // namespace Orvale
