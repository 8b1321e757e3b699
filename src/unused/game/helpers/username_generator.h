#pragma once

#include <string>
#include <string_view>

#include "core/string_util.h"
#include "engine/core/routine.h"

namespace Orvale {

// Names for opponents who are bots. A web service makes them up; its address is the text
// Config/UsernameService. Without an address, or when it fails, they come from ConfigUsername.
struct UsernameGenerator {
    static engine::Routine<> GenerateName();  // three new ones in place of those that are left
    static std::string GetName();             // the oldest, which is gone then; empty without any

    static void CreateDefaultNames(int amount);
    static void AddUsername(std::string_view name);
    static std::string FirstLetterToUpper(std::string_view text) {
        return StringUtil::FirstLetterToUpper(text);
    }
};

}  // namespace Orvale
