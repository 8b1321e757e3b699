#include "engine/core/log.h"

#include <atomic>
#include <cstdio>
#include <map>
#include <mutex>
#include <utility>

namespace engine::log {

namespace {

struct State {
    std::recursive_mutex mutex;  // recursive, because a listener may write to the log itself
    std::function<bool(Level, std::string_view)> filter;
    std::map<int, Listener> listeners;
    int nextToken = 1;
    std::atomic<int> errors = 0;
    std::atomic<Level> least = Level::Info;
};

State& Shared() {
    static State state;
    return state;
}

void Write(Level level, std::string_view text) {
    State& state = Shared();
    if (level < state.least) return;
    const std::scoped_lock lock(state.mutex);
    if (state.filter && state.filter(level, text)) return;
    if (level == Level::Error) ++state.errors;
    const char* label = level == Level::Error ? "error: " : level == Level::Warning ? "warning: " : "";
    std::fprintf(level == Level::Info ? stdout : stderr, "%s%.*s\n", label, static_cast<int>(text.size()),
                 text.data());
    const auto listeners = state.listeners;  // a copy, because a listener may remove itself
    for (const auto& [token, listener] : listeners) listener(level, text);
}

}  // namespace

void Info(std::string_view text) { Write(Level::Info, text); }
void Warning(std::string_view text) { Write(Level::Warning, text); }
void Error(std::string_view text) { Write(Level::Error, text); }

void SetLeast(Level least) { Shared().least = least; }

void SetFilter(std::function<bool(Level, std::string_view)> filter) {
    const std::scoped_lock lock(Shared().mutex);
    Shared().filter = std::move(filter);
}

int AddListener(Listener listener) {
    const std::scoped_lock lock(Shared().mutex);
    const int token = Shared().nextToken++;
    Shared().listeners.emplace(token, std::move(listener));
    return token;
}

void RemoveListener(int token) {
    const std::scoped_lock lock(Shared().mutex);
    Shared().listeners.erase(token);
}

int ErrorCount() { return Shared().errors; }

}  // namespace engine::log
