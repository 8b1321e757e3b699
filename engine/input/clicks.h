#pragma once

namespace engine {

// The last row of clicks: at one place, each within a second of the one before. Those that come while input
// is blocked belong to it, too.
namespace Clicks {

bool AreOnOneWidget();          // false once two of them have met different ones
void Meet(const void* widget);  // for who routes them

}  // namespace Clicks

}  // namespace engine
