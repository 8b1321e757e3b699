#pragma once

#include "engine/core/enum_info.h"

namespace Orvale {

// Pending: the task has not begun yet.
DESCRIBED_ENUM(ProgressableStatus, int, Pending = 0, Running = 1, Finished = 2)

// A task whose progress UILoadingController can show.
class IProgressable {
public:
    virtual float GetProgress() const = 0;  // from 0 to 1
    virtual ProgressableStatus GetProgressStatus() const = 0;

protected:
    ~IProgressable() = default;
};

}  // namespace Orvale
