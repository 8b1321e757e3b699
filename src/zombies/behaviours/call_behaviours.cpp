// Behaviours for the states in which an enemy calls through a loudspeaker and throws it, and for short states
// in which he changes his speed, gets a parasite or is revived. Values named "normalized" are parts of the
// clip, from 0 to 1.
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "terms/effect_id.h"
#include "terms/equipment_type_new.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/gear/equipment_new_speaker.h"

namespace Orvale {

// The call makes all enemies around the caller faster. When the clip is over, the caller waits for
// `delayTime` seconds and then throws the loudspeaker at the player.
class OnCall : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->SetBool(DAnimParam::InBlockStep, true);
        zombie->ClearBools({DAnimParam::IsDropEquipment, DAnimParam::Throw});
        zombie->EquipmentBuffMoveSpeed(EquipmentTypeNew::L_Speaker);
        counter = 0;
    }
    void Frame(float progress) override {
        const auto speaker = Speaker();
        if (speaker && speaker->IsLive() && moment.ComesNow(progress >= StartEffectNormalized)) {
            speaker->ShowEffect(true);
            zombie->Sound(EffectID::trafficPoliceScream, /*addPitch=*/engine::Random::Range(-0.3f, 0.3f));
        }
        if (speaker && progress >= StopEffectNormalized) speaker->ShowEffect(false);
        if (progress < 1) return;
        counter += engine::Time::Delta();
        if (counter >= delayTime) zombie->SetBool(DAnimParam::Throw, true);
    }
    void Exit() override {
        if (const auto speaker = Speaker()) speaker->ShowEffect(false);
    }
    engine::Ref<EquipmentNew_Speaker> Speaker() const {
        return zombie->GetEquipmentNew(EquipmentTypeNew::L_Speaker).As<EquipmentNew_Speaker>();
    }

    float delayTime = 0.5f, counter = 0;                        // seconds after the clip
    float StartEffectNormalized = 0, StopEffectNormalized = 1;  // when the sound waves show
};
DESCRIBE(OnCall, delayTime, StartEffectNormalized, StopEffectNormalized)

class OnCallThrow : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalized)) zombie->ThrowEquipment(EquipmentTypeNew::L_Speaker);
    }

    float normalized = 0;  // the part of the clip after which the loudspeaker leaves the hand
};
DESCRIBE(OnCallThrow, normalized)

// The enemy goes on without his loudspeaker. This happens in the first frame of the state: unlike in
// OnCallThrow, `normalized` is the last moment at which it may happen.
class OnCallDrop : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress <= normalized)) zombie->DropEquipmentDone();
    }

    float normalized = 1;
};
DESCRIBE(OnCallDrop, normalized)

// The enemy has become faster or slower: chooses the clip for his new speed.
class OnMoveSpeedChange : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        if (!moment.ComesNow(!IsFading())) return;
        constexpr float kFade = 0.2f;  // the fade's share of this state's length
        zombie->CalcularMoveSpeed(/*randomAnim=*/false);
        zombie->SetBool(DAnimParam::MoveSpeedChange, false);
        animator->CrossFade("Move", kFade * State().length);
    }
};
DESCRIBE(OnMoveSpeedChange)

// A parasite takes control of the enemy.
class OnParasitic : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->UpdateParasitic();
        zombie->SetBool(DAnimParam::Parasitic, false);
        zombie->SetAgentIsStopped(true);
    }
};
DESCRIBE(OnParasitic)

// The enemy gets up after a Mad Genius has revived him.
class OnRevive : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->ReviveDone(); }
};
DESCRIBE(OnRevive)

// Does nothing. Controllers can name it at a state.
class OnStartNewAction : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
};
DESCRIBE(OnStartNewAction)

}  // namespace Orvale
