#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/math/vector.h"
#include "terms/event_id.h"

namespace Orvale {

struct Prize;

// One reward of a pass: what a tier, of the tower a floor, gives on one of its tracks. All that shows,
// explains, claims or counts a reward asks here, so what is shown is what is paid. One that was made in a
// season is void after it.
struct PassReward {
    enum class Status { Available, Claimed, Locked };
    // Tracks: for everybody, with the pass, with the tower's other one.
    static constexpr int kFree = 1, kPaid = 2, kThirdStar = 3;
    static constexpr int kLoop = 0;  // in place of a tier: what comes again after the last one

    static PassReward At(EventID pass, int tier, int track);

    Prize Gives() const;
    std::string Description() const;  // ids of the texts that tell its abilities, where it gives such
    Status GetStatus() const;
    bool Claim(const std::optional<engine::Vec3>& from = {}) const;  // false when nothing was due

    static std::vector<Prize> PaidSkinsOf(EventID pass);  // of this season; gold in place of what he owns

    // The words of a pass's table: "Cash", "Gold", "Box" with its id, "Card" with the rarity, "Skin" with its
    // name; or a skin's name alone.
    static Prize Named(const std::string& kind, int amount, const std::string& item);

    EventID pass;
    int season;  // 0 for the tower
    int tier, track;
};

}  // namespace Orvale
