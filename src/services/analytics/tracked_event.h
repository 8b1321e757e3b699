#pragma once

#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/ordered_map.h"
#include "engine/text/format.h"

namespace Orvale {

// One report of what the player does. The list in the source file names them all, with their keys in order.
// What many carry (how far he is, his money, his time) fills itself in, and the sender gives the rest:
//
//     TrackedEvent("af_gpuranking").With("af_gpu_name", chip).With(…).Send();
class TrackedEvent {
public:
    using Parameters = engine::OrderedMap<std::string, std::string>;

    // The suffix is for one that goes by another name at times.
    explicit TrackedEvent(std::string_view name, std::string_view suffix = {});

    // A key that this event doesn't have is passed over, so that similar ones can share what they know.
    TrackedEvent& With(std::string_view key, const engine::FormatArgument& value,
                       std::string_view pattern = {});
    TrackedEvent& WithIds(std::vector<std::string> ofPlayer);  // that the values hold
    Parameters Send();                                         // gives what was sent

    struct Kind {
        std::string_view name, keys;  // a key that may be missing ends in "?"
    };
    static std::span<const Kind> All();
    // "hh" goes from 1 to 12, without a mark.
    static constexpr const char* kLocalTime = "yyyy-MM-dd hh:mm:ss";

private:
    const Kind* kind;
    std::string name;
    Parameters given;
    std::vector<std::string> ids;
};

}  // namespace Orvale
