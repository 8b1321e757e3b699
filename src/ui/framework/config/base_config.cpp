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
    std::int64_t number = 0, weight = 1'000'000;
    for (const std::string& part : engine::Split(text, ".", engine::EmptyParts::Drop)) {
        int value = 0;
        std::from_chars(part.data(), part.data() + part.size(), value);
        number += value * weight;
        weight /= 1000;
    }
    return number;
}

std::pair<int, int> BaseConfig::PlaceChild(const std::string& child, int total, int rowCount) {
    const auto known = std::ranges::find(DataSourceChildIndex, child, &ChildIndexInfo::Name);
    if (known == DataSourceChildIndex.end()) {
        DataSourceChildIndex.push_back({child, rowCount, total});
        return {rowCount, 0};
    }
    const int old = std::exchange(known->Total, total);
    for (auto later = known + 1; later != DataSourceChildIndex.end(); ++later) later->Index += total - old;
    return {known->Index, old};
}

// ---- The test of variants

namespace {
struct TestInForce {
    engine::Ref<ABTestingInfoData> info;
    bool isOld = false;
};
engine::PerRun<TestInForce> testInForce;
}  // namespace

std::int64_t BaseConfig::CurrentVersion() { return VersionNumber(Orvale::BuildInfo::BuildVersion); }
void BaseConfig::NeedToReloadConfig() { testInForce->isOld = true; }

engine::Ref<ABTestingInfoData> BaseConfig::ABTestingInfo() {
    auto& [info, isOld] = *testInForce;
    if (info && !isOld) return info;
    info = nullptr;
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
