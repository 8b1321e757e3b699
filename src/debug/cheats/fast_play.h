#pragma once

namespace Orvale {

// The developers' console.
class FastPlay {
public:
    static bool& localConfig();  // tables come from the built-in assets, not from bundles
};

}  // namespace Orvale
