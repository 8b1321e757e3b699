#pragma once

#include <utility>

#include "engine/core/per_run.h"
#include "terms/event_id.h"
#include "ui/parts/notification_dot.h"

namespace Orvale {

// A tier of the season's pass that he has reached holds a reward that he may take and has not.
bool HasClaimableTier(EventID pass);

// A tier of the raid pass, or what comes after the last one, can be claimed.
class RaidPassNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;

private:
    static inline engine::PerRun<bool> isBundleCached;  // once so, it is not asked again
};

// A floor that he has passed has a reward of the tower's pass to claim.
class TowerPassNotifier : public Notifier {
public:
    using Notifier::Notifier;
    void SetNotiRange(int from, int to) { range = {from, to}; }
    bool IsHaveNoti() override;

private:
    std::pair<int, int> range{1, 100};
};

}  // namespace Orvale
