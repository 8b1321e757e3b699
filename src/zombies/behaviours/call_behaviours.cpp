// The loudspeaker's call, and the short states in which an enemy changes its pace, becomes a parasite's host
// or gets up again.
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "terms/effect_id.h"
#include "terms/equipment_type_new.h"
#include "zombies/behaviours/zombie_state_behaviour.h"
#include "zombies/gear/equipment_new_speaker.h"

namespace Orvale {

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
            zombie->Sound(EffectID::trafficPoliceScream, engine::Random::Range(-0.3f, 0.3f));
        }
        if (speaker && progress >= StopEffectNormalized) speaker->ShowEffect(false);
        if (progress >= 1 && (counter += engine::Time::Delta()) >= delayTime)
            zombie->SetBool(DAnimParam::Throw, true);
    }
    void Exit() override {
        if (const auto speaker = Speaker()) speaker->ShowEffect(false);
    }
    engine::Ref<EquipmentNew_Speaker> Speaker() const {
        return zombie->GetEquipmentNew(EquipmentTypeNew::L_Speaker).As<EquipmentNew_Speaker>();
    }

    float delayTime = 0.5f, StartEffectNormalized = 0, StopEffectNormalized = 1, counter = 0;
};
DESCRIBE(OnCall, delayTime, StartEffectNormalized, StopEffectNormalized)

class OnCallThrow : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress >= normalized)) zombie->ThrowEquipment(EquipmentTypeNew::L_Speaker);
    }

    float normalized = 0;
};
DESCRIBE(OnCallThrow, normalized)

class OnCallDrop : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float progress) override {
        if (moment.ComesNow(progress <= normalized)) zombie->DropEquipmentDone();
    }

    float normalized = 1;
};
DESCRIBE(OnCallDrop, normalized)

class OnMoveSpeedChange : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Frame(float) override {
        if (!moment.ComesNow(!IsFading())) return;
        zombie->CalcularMoveSpeed(false);
        zombie->SetBool(DAnimParam::MoveSpeedChange, false);
        animator->CrossFade("Move", 0.2f * State().length);
    }
};
DESCRIBE(OnMoveSpeedChange)

class OnParasitic : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        zombie->UpdateParasitic();
        zombie->SetBool(DAnimParam::Parasitic, false);
        zombie->SetAgentIsStopped(true);
    }
};
DESCRIBE(OnParasitic)

class OnRevive : public ZombieStateBehaviour<> {
    DESCRIBED(engine::StateBehaviour)
    void Exit() override { zombie->ReviveDone(); }
};
DESCRIBE(OnRevive)

// Does nothing: a name that a controller can give to a state.
class OnStartNewAction : public engine::StateBehaviour {
    DESCRIBED(engine::StateBehaviour)
};
DESCRIBE(OnStartNewAction)

}  // namespace Orvale
