#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/vector.h"
#include "terms/event_id.h"

namespace Orvale {

struct Prize;

// One reward of the quest pass, the raid pass or the tower pass. Screens, banners and claims all ask this
// class, so the player gets exactly what he was shown.
//
// A tier has a reward on each track: one for everybody, and one for players who have bought the pass. In the
// tower pass a tier is a floor, and there are two passes to buy, so there are three tracks. The number
// of each track is that of the stars. A reward of the other two passes can't be claimed any more when its
// season is over.
struct PassReward {
    enum class Status { Available, Claimed, Locked };
    static constexpr int kFree = 1;       // the track for everybody
    static constexpr int kPaid = 2;       // the track of the pass; in the tower, that of the "2 stars" pass
    static constexpr int kThirdStar = 3;  // the track of the tower's "3 stars" pass
    // Stands in place of a tier for the loop reward, which comes again and again after the last tier.
    static constexpr int kLoop = 0;

    static PassReward At(EventID pass, int tier, int track);  // a reward of the present season

    Prize Gives() const;  // what the player gets when he claims the reward
    // The ids of the texts that explain the abilities which this reward brings, such as "28830;28831". Empty
    // for a reward with a prize.
    std::string Description() const;
    Status GetStatus() const;
    // Pays the reward if it can be claimed, else returns false. Money flies from the place `from`. Without
    // `from`, the caller has to show the money.
    bool Claim(const std::optional<engine::Vec3>& from = {}) const;

    // The skins that this season's pass brings. If the player already had all skins when the season's
    // skins were chosen, the prizes are gold.
    static std::vector<Prize> PaidSkinsOf(EventID pass);

    // Makes a prize from the words of a pass's table. `kind` is one of these:
    // - "Cash" or "Gold".
    // - "Box": `item` is the box's id.
    // - "Card": `item` is the cards' rarity.
    // - "Skin": `item` is the skin's name, such as "AK47_50".
    // - The skin's name itself.
    static Prize Named(const std::string& kind, int amount, const std::string& item);

    EventID pass;
    int season;  // the season in which this reward was asked for; 0 for the tower, which has no seasons
    int tier, track;
};

}  // namespace Orvale
