#pragma once

namespace Orvale {

// A share of 0 to 1 for a bar; what is too little to be seen is none.
inline float VisibleShare(float share) { return share < 0.001f ? 0 : share; }

}  // namespace Orvale
