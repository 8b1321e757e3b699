#include "ui/framework/config/base_config.h"

#include <charconv>

#include "core/build_info.h"
#include "core/is_one_of.h"
#include "ui/framework/bundle_system.h"
#include "ui/framework/config/ab_testing.h"

namespace PimLibs {

DESCRIBE(ChildIndexInfo, Name, Index, Total)
DESCRIBE(BaseConfig, ChangeVersion, DataSource, DataSourceChilds, DataSourceChildIndex)

std::int64_t VersionNumber(std::string_view text) {
    std::int64_t number = 0;
    std::int64_t weight = 1'000'000;  // each part weighs a thousandth of the part before it
    for (const std::string& part : engine::Split(text, ".", engine::EmptyParts::Drop)) {
        int value = 0;
        std::from_chars(part.data(), part.data() + part.size(), value);
        number += value * weight;
        weight /= 1000;
    }
    return number;
}

std::pair<int, int> BaseConfig::PlaceChild(const std::string& child, int total, int rowCount) {
    const auto entry = std::ranges::find(DataSourceChildIndex, child, &ChildIndexInfo::Name);
    if (entry == DataSourceChildIndex.end()) {  // a new source: its rows go to the end of the table
        DataSourceChildIndex.push_back({.Name = child, .Index = rowCount, .Total = total});
        return {rowCount, 0};
    }
    const int oldTotal = std::exchange(entry->Total, total);
    // The rows of the later sources move, because this source has more or fewer rows now.
    for (auto later = entry + 1; later != DataSourceChildIndex.end(); ++later)
        later->Index += total - oldTotal;
    return {entry->Index, oldTotal};
}

// ---- A/B tests

namespace {
// The list that ABTestingInfo has returned last.
struct TestInForce {
    engine::Ref<ABTestingInfoData> info;
    bool isOld = false;  // whether the next call of ABTestingInfo has to load `info` again
};
engine::PerRun<TestInForce> testInForce;
}  // namespace

std::int64_t BaseConfig::CurrentVersion() { return VersionNumber(Orvale::BuildInfo::BuildVersion); }
void BaseConfig::NeedToReloadConfig() { testInForce->isOld = true; }

engine::Ref<ABTestingInfoData> BaseConfig::ABTestingInfo() {
    auto& [info, isOld] = *testInForce;
    if (info && !isOld) return info;
    info = nullptr;
    // The bundle "configs" can bring a newer list than the built-in one. A list whose version is higher than
    // that of the game is meant for a later build.
    if (const auto& bundles = Delivery::BundleSystem::Instance)
        if (const auto& loaded = bundles->GetBundle("configs")->Value)
            info = loaded->Load<ABTestingInfoData>("ABTestingInfo");
    if (info && info->VersionL() > CurrentVersion()) info = nullptr;
    if (!info) info = engine::Assets::Load<ABTestingInfoData>("ABTestingInfo");
    isOld = false;
    return info;
}

const ABTestingInfo* BaseConfig::GetABTestingInfo(const std::string& table) {
    if (const auto test = ABTestingInfo())
        for (const PimLibs::ABTestingInfo& info : test->Info)
            if (Orvale::IsOneOf(table, info.Configs)) return &info;
    return nullptr;
}

std::vector<std::string> BaseConfig::GetABTestingVariants(const std::string& table) {
    const auto* info = GetABTestingInfo(table);
    return info ? info->Variants : std::vector<std::string>();
}

}  // namespace PimLibs
