#pragma once

#include "engine/core/per_run.h"

namespace Orvale {

// Lets the player choose a name. There is no such screen yet, only its rule.
class ChangeNameView {
public:
    static inline engine::PerRun<std::function<void()>> OnHide;

    static bool IsValidName(std::string_view name);
};

}  // namespace Orvale
