// The sound after the last kill of a battle. While the camera shows the fallen enemy, the music fades out and
// this sound plays. It fades when the result screen brings its own music. It also fades when another enemy
// appears and the fight goes on; the battle's music then comes back.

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

    // After a pause the game starts the music again, but it has to stay silent during this sound.
    void OnSoundChange(const SoundChangeEvent&) {
        if (isOver && !DSystem::instance()->isGameEnded) SoundManager::instance()->SetBackSoundVolume(0);
    }

    void OnFrame() override {
        constexpr float kFadeSeconds = 0.3f;
        const auto swell = Get<SoundSource>();
        if (!isOver || DSystem::instance()->isGameEnded)
            swell->SetVolume(std::max(swell->Volume() - Time::UnscaledDelta() / kFadeSeconds, 0.0f));
    }

    bool isOver = false;  // whether the last enemy has fallen; OnFightGoesOn takes this back
};
DESCRIBE(SwellOfTheFall)

}  // namespace Orvale
