#pragma once

#include <string>

// The game's texts.
namespace Orvale::DUtil {

// The text of this id in the current language; "E:" and the id when there is none.
std::string GetString(int id);

}  // namespace Orvale::DUtil
