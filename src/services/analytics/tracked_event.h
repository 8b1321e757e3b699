#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/text/format.h"

namespace Orvale {

// An event for analytics. It tells one thing that the player has done. The source file lists all events, each
// with the keys of its values. The game knows the values of some keys itself, such as the player's money
// (`kCommonValues`). The sender has to give the others:
//
//     TrackedEvent("af_gpuranking").With("af_gpu_name", chip).With(…).Send();
class TrackedEvent {
public:
    using Parameters = engine::OrderedMap<std::string, std::string>;

    // `name` is the event's name in the list. The event is sent with `suffix` behind this name.
    explicit TrackedEvent(std::string_view name, std::string_view suffix = {});

    // Sets a value. A key that the event doesn't have in the list is ignored, so a function can give the same
    // values to several similar events. `pattern` is the format of a number or time, such as "0.00".
    TrackedEvent& With(std::string_view key, const engine::FormatArgument& value,
                       std::string_view pattern = {});
    // Tells which ids of the player the values contain. The log shows only the end of each id.
    TrackedEvent& WithIds(std::vector<std::string> ofPlayer);
    Parameters Send();  // returns everything that was sent

    struct Kind {
        std::string_view name;
        // Separated by spaces, in the order in which they are sent. A key that may be missing ends in "?".
        std::string_view keys;
    };
    static std::span<const Kind> All();
    // The hour goes from 1 to 12, and nothing says whether it is morning or evening.
    static constexpr const char* kLocalTime = "yyyy-MM-dd hh:mm:ss";

private:
    const Kind* kind;
    std::string name;  // with the suffix
    Parameters given;  // the values from With
    std::vector<std::string> ids;
};

}  // namespace Orvale
