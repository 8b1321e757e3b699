#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/data/date_time.h"
#include "engine/ui/text_widget.h"

namespace Orvale {

// Writes on a label how long something still lasts, and tells when it is over.
//
//     Countdown::On(*txtTime).Start({.left = Countdown::UntilDevice(end), .onEnd = [this] { Close(); }});
class Countdown : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Left = std::function<std::optional<engine::TimeSpan>()>;  // none while the clock isn't known
    static Left UntilDevice(engine::DateTime end);

    struct Rule {
        Left left;
        std::string (*form)(std::int64_t ticks) =
            nullptr;                       // DUtil::TimeToStringFull, unless another is given
        std::function<void()> onEnd = {};  // in a later frame
    };
    static Countdown& On(engine::Label& label);
    void Start(Rule next);
    void Stop() { rule = {}; }
    bool IsRunning() const { return static_cast<bool>(rule.left); }

private:
    void OnFrame() override;
    bool Write();  // false when it is over

    Rule rule;
};

}  // namespace Orvale
