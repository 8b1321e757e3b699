/*
 * Puts a prefix before boss traces and passes them to one shared logger function. LoadLoggers has
 * to set it first, for example to BossLogger; until then Log drops its text.
 */
#include "unused/core/logging.h"

#include <string>

#include "engine/core/log.h"
#include "engine/core/per_run.h"

namespace Orvale {

namespace {
engine::PerRun<Logging::Logger> loadedLogger(nullptr);
}

void Logging::BossLogger(std::string_view text) { engine::log::Info(text); }

void Logging::LoadLoggers(Logger log) { loadedLogger = log; }

void Logging::Log(std::string_view str) {
    if (const Logger log = loadedLogger) log("BossLogger:" + std::string(str));
}

}  // namespace Orvale
