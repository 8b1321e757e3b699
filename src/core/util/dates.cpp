#include "core/util/dates.h"

#include <cstdlib>

namespace Orvale {

int DUtil::DiffMonth(const engine::DateTime& a, const engine::DateTime& b) {
    return std::abs(12 * (a.Year() - b.Year()) + a.Month() - b.Month());
}

}  // namespace Orvale
