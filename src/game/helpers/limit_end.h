#pragma once

#include <type_traits>

namespace Orvale {

// These functions correct times that were saved while the device's clock was wrong. They work with any type
// and unit of time, and return true if they had to change something.

// An end after `latest` can't be right, so it becomes `latest`.
template <class Moment>
bool LimitEnd(Moment& end, const std::type_identity_t<Moment>& latest) {
    if (end <= latest) return false;
    end = latest;
    return true;
}

// A start in the future becomes `now`.
template <class Moment>
bool LimitStart(Moment& start, const std::type_identity_t<Moment>& now) {
    return LimitEnd(start, now);
}

}  // namespace Orvale
