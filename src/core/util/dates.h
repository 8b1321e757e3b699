#pragma once

#include "engine/data/date_time.h"

namespace Orvale::DUtil {

// How many months lie between two dates, whichever is the earlier; days don't count.
int DiffMonth(const engine::DateTime& a, const engine::DateTime& b);

}  // namespace Orvale::DUtil
