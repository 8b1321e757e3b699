#pragma once

#include <initializer_list>
#include <string>

namespace Orvale {

// What a card does, in the player's language, with its values filled in. The first value that is not above 0
// ends them; without any, the text stays as it is written.
std::string CardText(int id, std::initializer_list<float> values);

}  // namespace Orvale
