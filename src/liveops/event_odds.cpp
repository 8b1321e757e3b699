#include "liveops/event_odds.h"

#include "game/helpers/decimals.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(EventOdds, rarities, rates)

namespace {

// Lets the number run from the old value to the new one. The label grows while the number runs, and then
// shrinks again.
void CountTo(engine::Label& label, float from, float to) {
    using engine::Tween, engine::Vec3;
    constexpr float kPause = 0.35f, kCount = 0.5f, kShrink = 0.25f;  // seconds
    constexpr float kLargest = 1.5f;                                 // times the usual size
    constexpr bool kInRealTime = true;
    Tween::KillAllOf(label.Object());
    engine::Sequence(label.Object())
        .AppendWait(kPause)
        .Append(Tween::Run(
            label, kCount,
            [&label, from, to](float t) { label.SetText(DUtil::PercentText(from + (to - from) * t)); }))
        .Join(Tween::Scale(label.Object(), Vec3::One() * kLargest, kCount).Ease(engine::Ease::InExpo))
        .Append(Tween::Scale(label.Object(), Vec3::One(), kShrink))
        .Play(kInRealTime);
}

}  // namespace

void EventOdds::OnFrame() {
    const bool mustWait = !isNew && (wanted == shown || GUIManager::HasPopup());
    if (mustWait) return;  // nothing has changed, or a popup covers the screen
    for (std::size_t i = 0; i < rates.size(); ++i) {
        const auto rarity = engine::Index(rarities[i]);
        if (isNew)
            rates[i]->SetText(DUtil::PercentText(wanted[rarity]));
        else if (wanted[rarity] != shown[rarity])
            CountTo(*rates[i], shown[rarity], wanted[rarity]);
    }
    shown = wanted;
    isNew = false;
}

}  // namespace Orvale
