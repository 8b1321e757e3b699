#include "core/util/product_ids.h"

#include "engine/text/text.h"

namespace Orvale {

std::string DUtil::TrimAppleStorePurchaseId(std::string_view id) {
    constexpr std::string_view kStore = ".appleappstore";
    if (id.find(kStore) != id.npos) id.remove_suffix(kStore.size());
    return std::string(id);
}

std::string DUtil::TrimEventLowPricePurchaseId(std::string_view id) {
    if (id.find(".evtlowprice") == id.npos) return std::string(id);
    std::string kept;
    for (const std::string& part : engine::Split(id, ".")) {
        if (part == "evtlowprice") break;
        kept += part + ".";
    }
    if (kept.empty()) return "";
    // `kept` ends with a dot. A second dot is added so that Replace removes both of them.
    return engine::Replace(kept + ".", "..", "");
}

std::string DUtil::makePurchaseSkuSimple(std::string_view ids) {
    constexpr std::size_t kLettersToDrop = 20;  // fewer than the text that the id has to begin with
    std::string simple;
    for (const std::string& id : engine::Split(ids, ";"))
        if (id.starts_with("com.pellix.zombie.torvane")) simple += id.substr(kLettersToDrop) + ";";
    return simple;
}

}  // namespace Orvale
