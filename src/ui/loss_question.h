#pragma once

#include <functional>
#include <string_view>

namespace Orvale {

// A question before something goes for good: green is the answer that keeps it.
void AskAboutLoss(std::string_view title, std::string_view caption, std::function<void()> yesAction);
void PreferNo();  // the same for the question that the message box shows

}  // namespace Orvale
