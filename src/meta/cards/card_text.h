#pragma once

#include <initializer_list>
#include <string>

namespace Orvale {

// The description of a card in the player's language. {0}, {1} and {2} in the text are replaced by the card's
// values. A card with fewer values passes 0 for the rest. If the first value is 0, the text is not changed at
// all.
std::string CardText(int id, std::initializer_list<float> values);

}  // namespace Orvale
