#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "game/save/stored_value.h"
#include "liveops/passes/pass_system.h"

namespace Orvale {

// Keeps seasons that the player had to leave, because a wrong clock may have ended them too early. When the
// time of such a season is there again, it goes on, with all tiers and claims that the player had in it.
//
// When the clock goes back to an earlier season, the game can't know which of the two times was the wrong
// one. So a pass that the player has bought in one of the two seasons counts in the other one, too.
//
// `Season` is the player's record of a season: UserDailyPassData or UserRaidPassData.
template <class Season>
struct SeasonsAside {
    // Keeps a season that the player leaves. `isCutShort` means that the season didn't come to its end,
    // because the clock went back.
    void Put(Season season, bool isCutShort) const {
        constexpr std::size_t kMostSeasons = 6;
        std::vector<Season> seasons = stored.Get();
        // When a season comes to its regular end, the earlier ones no longer count as cut short.
        for (Season& other : seasons) other.isCutShort &= isCutShort;
        season.isCutShort = isCutShort;
        seasons.push_back(std::move(season));
        if (seasons.size() > kMostSeasons) {
            // Drops the oldest season without a paid pass, or if all were paid for, the oldest of all.
            const auto unpaid = std::ranges::find(seasons, 0, &Season::passPremium_Type);
            seasons.erase(unpaid == seasons.end() ? seasons.begin() : unpaid);
        }
        stored.Set(seasons);
    }

    // The player leaves the season `left`, and `back` goes on. Returns the pass that he has bought in `left`
    // if it must count in `back`, too. It must do so in two cases:
    // - The clock goes back right now.
    // - The clock went back earlier, which cut `back` short, and he has bought the pass since then.
    // The result is None in all other cases, and if he has as good a pass in `back` already.
    static PassPremiumType PaidForBoth(const Season& left, const Season& back) {
        const bool wentBack = left.seasonId > back.seasonId;
        const bool isPaidSince = left.passPremium_Type > left.premiumBefore;
        if (!wentBack && !(back.isCutShort && isPaidSince)) return PassPremiumType::None;
        return left.passPremium_Type > back.passPremium_Type ? PassPremiumType{left.passPremium_Type}
                                                             : PassPremiumType::None;
    }

    // Looks for a kept season that is due, and puts it in the place of `season`. `isDue` decides whether a
    // kept season should run now. If several are due, the one with the best pass goes on. False if none is
    // due.
    template <class IsDue>
    bool Return(Season& season, EventID pass, IsDue isDue) const {
        constexpr int kNotDue = -1;  // less than any PassPremiumType
        std::vector<Season> seasons = stored.Get();
        const auto due = std::ranges::max_element(
            seasons, {}, [&](const Season& kept) { return isDue(kept) ? kept.passPremium_Type : kNotDue; });
        if (due == seasons.end() || !isDue(*due)) return false;
        Season back = std::move(*due);
        seasons.erase(due);
        PassPremiumType paid = PassPremiumType::None;
        // If the kept record is of the same season and has no better pass, only its dates are of use.
        const bool isSameSeason =
            back.seasonId == season.seasonId && back.passPremium_Type <= season.passPremium_Type;
        if (isSameSeason) {
            season.startTimeInTick = back.startTimeInTick;
            season.endTimeInTick = back.endTimeInTick;
        } else {
            Season left = std::exchange(season, std::move(back));
            const bool wentBack = left.seasonId > season.seasonId;
            paid = PaidForBoth(left, season);
            left.isCutShort = wentBack;
            season.isCutShort = false;
            // Later PaidForBoth sees from `premiumBefore` whether the player has bought a pass since then.
            season.premiumBefore = wentBack ? season.passPremium_Type : 0;
            seasons.push_back(std::move(left));
        }
        stored.Set(seasons);
        if (paid != PassPremiumType::None) PassSystem::instance()->BuyPass(paid, pass);  // costs nothing
        return true;
    }

    StoredJson<std::vector<Season>> stored;  // the kept seasons; the one that was left last is at the end
};

}  // namespace Orvale
