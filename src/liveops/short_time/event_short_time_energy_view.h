#pragma once

#include <cstdint>

#include "engine/ui/widgets.h"

namespace Orvale {

// The event's energy on the top bar. A tap on it shows the countdown to the next energy for a few seconds.
class EventShortTimeEnergyView : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static int CurEnergy();
    static void OfferEnergy();  // opens the popup in which the player can get more energy
    void OnEnergyClick();       // shows the countdown
    void OnBuyEnergyClick();    // the button "+": calls OfferEnergy

    // While energy flies to the top bar as icons, the bar counts up with this number. -1: the true energy
    // shows.
    int FakeEnergy = -1;

private:
    // Whether the countdown is hidden, opens, stays open or closes.
    DESCRIBED_NESTED_ENUM(MyState, int, Hide = 0, BeginShow = 1, Show = 2, BeginHide = 3)

    void OnEnable() override;
    void OnFrame() override;
    void MoveCountdown();
    void Begin(MyState next);  // changes the state of the countdown

    engine::Ref<engine::Label> Energy, Countdown;
    engine::Ref<engine::SceneObject> CountdownPanel;
    engine::Ref<engine::Button> AddEnergy;
    engine::Ref<engine::Image> Plus;
    MyState myState = MyState::Hide;  // the state of the countdown
    std::int64_t cacheSec = -1;       // the second for which the texts were last written
    // Grows from 0 to 1 while the countdown opens or closes. While the countdown is open, `counter` grows by
    // 1 each second.
    float counter = 0;
};

}  // namespace Orvale
