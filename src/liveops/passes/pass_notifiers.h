#pragma once

#include <utility>

#include "engine/core/per_run.h"
#include "terms/event_id.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// These notifiers show a red dot while the player has unclaimed rewards of a pass. They show none before the
// guide has introduced the pass.

// Whether the player can claim a reward of any tier. For the quest pass and the raid pass.
bool HasClaimableTier(EventID pass);

// For the rewards of the raid pass, including the loop reward, which comes again and again after the last
// tier.
class RaidPassNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

private:
    // Whether all bundles that the raid needs are downloaded. Once this is true, it is not checked again.
    static inline engine::PerRun<bool> isBundleCached;
};

// For the rewards of the tower pass.
class TowerPassNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void SetNotiRange(int from, int to) { range = {from, to}; }  // chooses the floors; see `range`
    bool IsHaveNoti() override;

private:
    std::pair<int, int> range{1, 100};  // the first and the last floor whose rewards count for this dot
};

}  // namespace Orvale
