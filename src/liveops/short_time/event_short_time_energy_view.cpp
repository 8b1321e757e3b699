#include "liveops/short_time/event_short_time_energy_view.h"

#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(EventShortTimeEnergyView, Energy, Countdown, CountdownPanel, AddEnergy, Plus, OnEnergyClick,
         OnBuyEnergyClick)

int EventShortTimeEnergyView::CurEnergy() { return EventShortTimeEnergyController::instance()->CurEnergy(); }

void EventShortTimeEnergyView::OnFrame() {
    const auto& energy = *EventShortTimeEnergyController::instance();
    const std::int64_t now = RealTimeController::Seconds();
    const bool isNewSecond = now != cacheSec;
    cacheSec = now;
    if (isNewSecond) {
        Energy->SetText(energy.GetEnergyString());
        Countdown->SetText(energy.GetCountdownString());
        // The player can't buy more energy than he can use before the event ends.
        const bool hasEnough = EventShortTimeBattleController::HasEnoughEnergy();
        AddEnergy->SetInteractable(!hasEnough);
        Plus->SetGrey(hasEnough);
    }
    if (FakeEnergy >= 0) Energy->SetText(energy.GetFakeEnergyString(FakeEnergy));
    MoveCountdown();
}

void EventShortTimeEnergyView::OnEnable() {
    cacheSec = -1;
    Begin(MyState::Hide);
}

void EventShortTimeEnergyView::Begin(MyState next) {
    const bool wasHidden = myState == MyState::Hide;
    myState = next;
    counter = 0;
    CountdownPanel->SetActive(next != MyState::Hide);
    if (wasHidden) CountdownPanel->SetLocalScale({1, 0, 1});  // the panel opens from a flat line
}

void EventShortTimeEnergyView::MoveCountdown() {
    constexpr float kSpeed = 4;  // the countdown opens and closes in a quarter of a second
    // The countdown closes when `counter` reaches this value. `counter` is 1 when the countdown has opened,
    // so the countdown stays open for 2 seconds.
    constexpr float kShownSeconds = 3;
    if (myState == MyState::Hide) return;
    if (myState == MyState::Show) {
        counter += engine::Time::Delta();
        if (counter > kShownSeconds) Begin(MyState::BeginHide);
        return;
    }
    const bool opens = myState == MyState::BeginShow;
    counter += kSpeed * engine::Time::Delta();
    const float height = CountdownPanel->LocalScale().y;
    CountdownPanel->SetLocalScale({1, engine::Lerp(height, opens ? 1.0f : 0.0f, counter), 1});
    if (counter >= 1 && opens) myState = MyState::Show;
    if (counter >= 1 && !opens) Begin(MyState::Hide);
}

// A tap on the energy opens the countdown, or keeps an open countdown open for 3 more seconds.
void EventShortTimeEnergyView::OnEnergyClick() {
    Begin(myState == MyState::Show ? MyState::Show : MyState::BeginShow);
}

void EventShortTimeEnergyView::OnBuyEnergyClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Plus_Cash);
    OfferEnergy();
}

// The queue of popups has no name for the energy popup, so GAMERATING is used. That is the name of the popup
// that asks for a rating.
void EventShortTimeEnergyView::OfferEnergy() {
    using Popups = PopupController;
    Popups::Instance()->Push(
        [](const ViewParams&) { GUIManager::instance()->ShowView<Popup_EST_EnergyView>(); },
        Popups::POPUP_NAME::GAMERATING, Popups::POPUP_TYPE::CONTROLLER, Popups::DISPLAY_TYPE::ANYWHERE);
}

}  // namespace Orvale
