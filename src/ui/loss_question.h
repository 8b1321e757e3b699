#pragma once

#include <functional>
#include <string_view>

namespace Orvale {

// Asks before the player loses something for good, for example a saved game. Usually "Yes" is green in a
// question. Here "Yes" is red and "No" is green, so that nobody answers "Yes" out of habit.
void AskAboutLoss(std::string_view title, std::string_view caption, std::function<void()> yesAction);
// Makes "Yes" red and "No" green in the question that the message box shows at the moment.
void PreferNo();

}  // namespace Orvale
