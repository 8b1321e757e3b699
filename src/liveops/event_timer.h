#pragma once

#include <cstdint>
#include <optional>

#include "engine/ui/widgets.h"

namespace Orvale {

// Counts down to a moment of the trusted clock. All that are on a screen change in the same frame.
class EventTimer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // In seconds since 1970; without one it hides. A text takes the time as its {0}.
    void CountTo(std::optional<std::int64_t> moment, int text = 0);

private:
    void OnEnable() override { shownSecond = 0; }
    void OnFrame() override;

    engine::Ref<engine::Label> Text;
    std::optional<std::int64_t> moment;
    int textId = 0;
    std::int64_t shownSecond = 0;
};

}  // namespace Orvale
