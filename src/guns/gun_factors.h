#pragma once

#include <map>
#include <string>
#include <string_view>

namespace Orvale {

// What changes one of a gun's values for a while: each source has a factor of its own, and their product
// holds, also after a reload.
class GunFactors {
public:
    void Set(std::string_view source, double factor) {  // 1 ends it
        bySource.insert_or_assign(std::string(source), factor);
    }
    double Product() const {
        double product = 1;
        for (const auto& [source, factor] : bySource) product *= factor;
        return product;
    }
    void Clear() { bySource.clear(); }

private:
    std::map<std::string, double, std::less<>> bySource;
};

}  // namespace Orvale
