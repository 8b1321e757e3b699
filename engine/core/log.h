#pragma once

#include <functional>
#include <string>
#include <string_view>

// The engine's log. It always works; errors go to standard error and make the process end with 1.
namespace engine::log {

enum class Level { Info, Warning, Error };

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);

// Leaves out what matters less. Each run begins with everything.
void SetLeast(Level least);

using Listener = std::function<void(Level, std::string_view)>;

// Hears every line before it is written; true swallows it. One at a time, for tests and the log window.
void SetFilter(std::function<bool(Level, std::string_view)> filter);
int AddListener(Listener listener);
void RemoveListener(int token);

int ErrorCount();

}  // namespace engine::log
