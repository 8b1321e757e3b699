// What is heard while the view is with whom the player has beaten last: the music fades, and this swells
// until the fanfare ends it, or the music comes back for somebody who must still be shot.

#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/events/fight_goes_on.h"
#include "game/events/user_data_events.h"
#include "ui/game_director.h"

namespace Orvale {

using namespace engine;

class SwellOfTheFall : public Component {
    DESCRIBED(Component)
    void OnEnable() override {
        DSystem::Events().AddEventHandler<&SwellOfTheFall::OnLastFall>(this);
        DSystem::Events().AddEventHandler<&SwellOfTheFall::OnFightGoesOn>(this);
        GameDirector::Events().AddEventHandler<&SwellOfTheFall::OnSoundChange>(this);
    }
    void OnDisable() override {
        DSystem::Events().RemoveEventHandler<&SwellOfTheFall::OnLastFall>(this);
        DSystem::Events().RemoveEventHandler<&SwellOfTheFall::OnFightGoesOn>(this);
        GameDirector::Events().RemoveEventHandler<&SwellOfTheFall::OnSoundChange>(this);
    }

    void OnLastFall(const LastFallEvent&) {
        SoundManager::instance()->SetBackSoundVolume(0);
        isOver = true;
        Get<SoundSource>()->SetVolume(1);
        Get<SoundSource>()->Play();
    }

    void OnFightGoesOn(const FightGoesOnEvent&) {
        SoundManager::instance()->SetBackSoundVolume(1);
        isOver = false;
    }

    // The end of a pause brings the music back.
    void OnSoundChange(const SoundChangeEvent&) {
        if (isOver && !DSystem::instance()->isGameEnded) SoundManager::instance()->SetBackSoundVolume(0);
    }

    void OnFrame() override {
        constexpr float kFadeSeconds = 0.3f;
        const auto swell = Get<SoundSource>();
        if (!isOver || DSystem::instance()->isGameEnded)
            swell->SetVolume(std::max(swell->Volume() - Time::UnscaledDelta() / kFadeSeconds, 0.0f));
    }

    bool isOver = false;  // the fight
};
DESCRIBE(SwellOfTheFall)

}  // namespace Orvale
