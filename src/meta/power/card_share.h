#pragma once

#include <map>

namespace Orvale {

using CardLevels = std::map<int, int>;  // of the owned cards, by id

// An estimate of what cards add in battle, as a share of the damage that the reference gun does in a battle
// of 90 seconds. It is only shown.
double CardShareOf(const CardLevels& cards);

}  // namespace Orvale
