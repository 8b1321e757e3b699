#pragma once

#include <cstdint>

#include "engine/ui/widgets.h"

namespace Orvale {

// The event's energy on the top bar. A tap shows for a while when the next one comes.
class EventShortTimeEnergyView : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static int CurEnergy();
    static void OfferEnergy();  // queues the popup that refills it
    void OnEnergyClick();
    void OnBuyEnergyClick();

    int FakeEnergy = -1;  // shown in place of the true one

private:
    DESCRIBED_NESTED_ENUM(MyState, int, Hide = 0, BeginShow = 1, Show = 2, BeginHide = 3)

    void OnEnable() override;
    void OnFrame() override;
    void MoveCountdown();
    void Begin(MyState next);

    engine::Ref<engine::Label> Energy, Countdown;
    engine::Ref<engine::SceneObject> CountdownPanel;
    engine::Ref<engine::Button> AddEnergy;
    engine::Ref<engine::Image> Plus;
    MyState myState = MyState::Hide;
    std::int64_t cacheSec = -1;
    float counter = 0;
};

}  // namespace Orvale
