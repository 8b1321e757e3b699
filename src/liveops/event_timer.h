#pragma once

#include <cstdint>
#include <optional>

#include "engine/ui/widgets.h"

namespace Orvale {

// A label that counts down to a moment of the trusted clock. All timers on a screen change in the same frame,
// because each of them changes when the clock's second does.
class EventTimer : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `moment` is in seconds since 1970; if it is empty, the timer hides. `text` is the number of a text that
    // contains the time as {0}; if it is 0, only the time is shown.
    void CountTo(std::optional<std::int64_t> moment, int text = 0);

private:
    void OnEnable() override { shownSecond = 0; }
    void OnFrame() override;

    engine::Ref<engine::Label> Text;
    std::optional<std::int64_t> moment;
    int textId = 0;
    std::int64_t shownSecond = 0;  // the clock's second when the label last changed; 0: it must change now
};

}  // namespace Orvale
