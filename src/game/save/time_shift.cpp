/*
 * Moves stored times back by `offset`. ApplyToFeatures goes through passes, boosters, spins and
 * boxes, and leaves the arithmetic to the Apply overloads, whose result tells whether a value has
 * changed.
 */
#include "game/save/time_shift.h"

#include "engine/text/text.h"
#include "liveops/passes/pass_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/boxes/box_gacha_manager.h"
#include "meta/spinner/lucky_spinner_manager.h"
#include "meta/spinner/lucky_wheel.h"

namespace Orvale {

bool TimeShift::Apply(std::int64_t& ticks) const {
    // Zero or less means no time. With an offset of 100, 250 becomes 150, but 100 stays, as it
    // would turn into 0.
    if (ticks <= 0 || ticks <= offset) return false;
    ticks -= offset;
    return true;
}

bool TimeShift::Apply(std::optional<engine::DateTime>& date) const {
    // A missing date becomes 0, which Apply refuses.
    std::int64_t ticks = date ? date->Ticks() : 0;
    // The upper limit matters if the offset is negative. The date then stays unchanged.
    if (!Apply(ticks) || ticks > engine::DateTime::kMaxTicks) return false;
    date = engine::DateTime(ticks, date->Kind());
    return true;
}

void TimeShift::ApplyToPass(UserPassData& pass, bool readsTicks) const {
    const auto apply = [&](const std::string& text, std::int64_t& ticks) {
        const auto number = readsTicks ? engine::ParseInt<std::int64_t>(text) : std::nullopt;
        // The text wins over the ticks. If it can't be read, the ticks already there are shifted.
        if (number)
            ticks = *number;
        else if (const auto date = engine::DateTime::Parse(text))
            ticks = date->Ticks();
        Apply(ticks);
    };
    apply(pass.startTime, pass.startTimeInTick);
    apply(pass.endTime, pass.endTimeInTick);
}

void TimeShift::ApplyToFeatures() const {
    PassSystem& passes = *PassSystem::instance();
    ApplyToPass(passes.DailyPassData(), /*readsTicks=*/true);
    ApplyToPass(passes.RaidPassData(), /*readsTicks=*/false);
    passes.SaveAllPassData();

    // Spins and boxes exist twice: in the normal game and in the Outbreak (Space::Event). The lucky wheel
    // exists only in the Outbreak.
    const auto shift = [this](const RefillingStock& stock, Space space) {
        // Nothing is written back unless the time has moved.
        if (auto since = stock.since.Get(space); Apply(since)) stock.since.Set(since, space);
    };
    for (const Space space : {Space::Normal, Space::Event}) {
        BoosterManager::ShiftStoredTimes(*this, space);
        for (const RefillingStock& stock : {LuckySpinnerManager::AdsSpins, LuckySpinnerManager::FreeSpins,
                                            BoxGachaManager::FreeBoxes, BoxGachaManager::AdsBoxes})
            shift(stock, space);
    }
    shift(LuckyWheel::AdsSpins, Space::Event);
}

}  // namespace Orvale
