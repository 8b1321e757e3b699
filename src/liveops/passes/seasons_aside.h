#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "game/save/stored_value.h"
#include "liveops/passes/pass_system.h"

namespace Orvale {

// Seasons that a wrong clock has ended or put off. Each goes on when its time is there again, with what was
// paid for meanwhile. Where the clock goes back, either time may be the wrong one: what was paid for then
// counts in both seasons.
template <class Season>
struct SeasonsAside {
    // `isCutShort`: the clock went back, so the next one began without this one's end.
    void Put(Season season, bool isCutShort) const {
        constexpr std::size_t kMost = 6;
        std::vector<Season> seasons = stored.Get();
        // Once a season has ended by itself, those from before it no longer count as cut short.
        for (Season& other : seasons) other.isCutShort &= isCutShort;
        season.isCutShort = isCutShort;
        seasons.push_back(std::move(season));
        if (seasons.size() > kMost) {  // the oldest, if none was for free
            const auto unpaid = std::ranges::find(seasons, 0, &Season::passPremium_Type);
            seasons.erase(unpaid == seasons.end() ? seasons.begin() : unpaid);
        }
        stored.Set(seasons);
    }

    // The pass that he bought in the season that he leaves, when it counts in the one that comes back, too.
    static PassPremiumType PaidForBoth(const Season& left, const Season& back) {
        const bool wentBack = left.seasonId > back.seasonId;
        const bool isPaidSince = left.passPremium_Type > left.premiumBefore;
        if (!wentBack && !(back.isCutShort && isPaidSince)) return PassPremiumType::None;
        return left.passPremium_Type > back.passPremium_Type ? PassPremiumType{left.passPremium_Type}
                                                             : PassPremiumType::None;
    }

    // Of several that are due, the one that was paid for.
    template <class IsDue>
    bool Return(Season& season, EventID pass, IsDue isDue) const {
        std::vector<Season> seasons = stored.Get();
        const auto due = std::ranges::max_element(
            seasons, {}, [&](const Season& one) { return isDue(one) ? one.passPremium_Type : -1; });
        if (due == seasons.end() || !isDue(*due)) return false;
        Season back = std::move(*due);
        seasons.erase(due);
        PassPremiumType paid = PassPremiumType::None;
        const bool isSame =
            back.seasonId == season.seasonId && back.passPremium_Type <= season.passPremium_Type;
        if (isSame) {  // it only had other dates
            season.startTimeInTick = back.startTimeInTick;
            season.endTimeInTick = back.endTimeInTick;
        } else {
            Season left = std::exchange(season, std::move(back));
            const bool wentBack = left.seasonId > season.seasonId;
            paid = PaidForBoth(left, season);
            left.isCutShort = wentBack;
            season.isCutShort = false;
            season.premiumBefore = wentBack ? season.passPremium_Type : 0;
            seasons.push_back(std::move(left));
        }
        stored.Set(seasons);
        if (paid != PassPremiumType::None) PassSystem::instance()->BuyPass(paid, pass);
        return true;
    }

    StoredJson<std::vector<Season>> stored;
};

}  // namespace Orvale
