#pragma once

#include <string>

// Small helpers that the whole game uses. The other headers of this folder have more, each on one theme.
namespace Orvale::DUtil {

// The text of this id in the current language; "E:" and the id when there is none.
std::string GetString(int id);

}  // namespace Orvale::DUtil
