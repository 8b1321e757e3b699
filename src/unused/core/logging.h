#pragma once

#include <string_view>

namespace Orvale {

// Traces of what bosses do. Silent until a boss that wants them loads a logger; from then on for the whole
// run.
class Logging {
public:
    using Logger = void (*)(std::string_view text);
    static void BossLogger(std::string_view text);  // to the log, as information

    static void LoadLoggers(Logger log);
    static void Log(std::string_view str);
};

}  // namespace Orvale
