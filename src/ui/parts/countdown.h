#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/data/date_time.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// Shows on a label how much time is left, and calls a function when the time is over.
//
//     Countdown::On(*txtTime).Start({.left = Countdown::UntilDevice(end), .onEnd = [this] { Close(); }});
class Countdown : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Returns the time left. Without a value, the right time isn't known yet, and the label shows dashes.
    using Left = std::function<std::optional<engine::TimeSpan>()>;
    static Left UntilDevice(engine::DateTime end);  // the time until `end` by the device's clock

    struct Rule {
        Left left;
        // Turns the time left into the label's text. Null stands for DUtil::TimeToStringFull.
        std::string (*form)(std::int64_t ticks) = nullptr;
        std::function<void()> onEnd = {};  // never called by Start itself, only in a later frame
    };
    static Countdown& On(engine::Label& label);  // the label's countdown; added if it is missing
    void Start(Rule next);
    void Stop() { rule = {}; }
    bool IsRunning() const { return static_cast<bool>(rule.left); }

private:
    void OnFrame() override;
    bool Write();  // updates the label; false when the time is over

    Rule rule;
};

}  // namespace Orvale
