#pragma once

#include "ui/parts/notification_dot.h"

namespace Orvale {

// A daily quest or the big reward can be claimed.
class QuestNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

// A tier of the quest pass has a reward to claim.
class QuestPassNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

}  // namespace Orvale
