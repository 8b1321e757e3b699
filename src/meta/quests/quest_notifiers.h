#pragma once

#include "ui/parts/notification_dot.h"

namespace Orvale {

// Shows a dot while the player can claim a daily quest, or the big reward for finishing most of them.
class QuestNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

// Shows a dot while the player can claim a reward of the quest pass.
class QuestPassNotifier : public Notifier {
public:
    using Notifier::Notifier;
    bool IsHaveNoti() override;
};

}  // namespace Orvale
