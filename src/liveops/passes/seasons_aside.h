#pragma once

#include <algorithm>
#include <utility>
#include <vector>

#include "game/save/stored_value.h"
#include "liveops/passes/pass_system.h"

namespace Orvale {

// Seasons that a wrong clock has ended or put off. Each goes on when its time is there again, with what was
// paid for meanwhile.
template <class Season>
struct SeasonsAside {
    // `isCutShort`: the clock went back, so the next one began without this one's end.
    void Put(Season season, bool isCutShort) const {
        constexpr std::size_t kMost = 6;
        season.isCutShort = isCutShort;
        std::vector<Season> seasons = stored.Get();
        seasons.push_back(std::move(season));
        if (seasons.size() > kMost) seasons.erase(seasons.begin());
        stored.Set(seasons);
    }

    template <class IsDue>
    bool Return(Season& season, EventID pass, IsDue isDue) const {
        std::vector<Season> seasons = stored.Get();
        const auto due = std::ranges::find_if(seasons, isDue);
        if (due == seasons.end()) return false;
        Season back = std::move(*due);
        seasons.erase(due);
        PassPremiumType paid = PassPremiumType::None;
        if (back.seasonId == season.seasonId) {  // it only had other dates
            season.startTimeInTick = back.startTimeInTick;
            season.endTimeInTick = back.endTimeInTick;
        } else {
            Season left = std::exchange(season, std::move(back));
            const bool wasWrong = left.seasonId > season.seasonId || std::exchange(season.isCutShort, false);
            if (wasWrong && left.passPremium_Type > season.passPremium_Type)
                paid = PassPremiumType{std::exchange(left.passPremium_Type, 0)};
            seasons.push_back(std::move(left));
        }
        stored.Set(seasons);
        if (paid != PassPremiumType::None) PassSystem::instance()->BuyPass(paid, pass);
        return true;
    }

    StoredJson<std::vector<Season>> stored;
};

}  // namespace Orvale
