#pragma once

#include <type_traits>

namespace Orvale {

// Moments, in any unit, that a wrong clock has set count anew from now. Both are true when it was so.

// What would last longer than it can ends at `latest`.
template <class Moment>
bool LimitEnd(Moment& end, const std::type_identity_t<Moment>& latest) {
    if (end <= latest) return false;
    end = latest;
    return true;
}

// What began later than now begins now.
template <class Moment>
bool LimitStart(Moment& start, const std::type_identity_t<Moment>& now) {
    return LimitEnd(start, now);
}

}  // namespace Orvale
