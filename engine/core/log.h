#pragma once

#include <functional>
#include <string>
#include <string_view>

// The log of the engine and the game. It can be used at any time, even before main begins. If there was an
// error, the process ends with the exit code 1.
namespace engine::log {

enum class Level { Info, Warning, Error };

void Info(std::string_view text);
void Warning(std::string_view text);
void Error(std::string_view text);

// Leaves out all lines below this level. Each run of the game begins with Info, which leaves out nothing.
void SetLeast(Level least);

// The filter gets each line before it is written. If the filter returns true, the line is left out, and an
// error doesn't count. There is only one filter at a time. Tests use it to check for errors.
void SetFilter(std::function<bool(Level, std::string_view)> filter);

// Listeners get each line that was written. AddListener returns a token for RemoveListener.
using Listener = std::function<void(Level, std::string_view)>;
int AddListener(Listener listener);
void RemoveListener(int token);

int ErrorCount();  // since the process began

}  // namespace engine::log
