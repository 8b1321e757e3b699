#include "services/analytics/ab_test_info.h"

#include <limits>

#include "engine/core/random.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(ABTestConfig, ConfigField, ConfigPaths)
DESCRIBE(ABTestInfo, System, Campaign, Variants, Configs, Platforms, AllowOldUser, Version, IncludedCountries,
         ExcludedCountries, Applied)
DESCRIBE(ABTestInfoData, BreakVersion, ABTests)

std::vector<std::string> ABTestInfo::GetConfigList() const {
    std::vector<std::string> fields;
    for (const ABTestConfig& config : Configs) fields.push_back(config.ConfigField);
    return fields;
}

std::string ABTestInfo::RandomVariant() const {
    const float random = engine::Random::Value();  // from 0 to 1
    float sum = 0;
    for (std::size_t i = 0; i < Variants.size(); ++i) {
        sum += Variants[i];
        if (random > sum) continue;
        const auto letter = static_cast<char>('A' + i - 1);
        return i == 0 ? "base" : std::string(1, letter);
    }
    return "base";  // the probabilities add up to less than 1
}

std::int64_t ABTestInfoData::VersionNumber(std::string_view version) {
    constexpr std::int64_t kNoVersion = std::numeric_limits<std::int64_t>::max();
    const std::vector<std::string> parts = engine::Split(version, ".", engine::EmptyParts::Drop);
    std::int64_t number = 0;
    for (const std::string& part : parts) {
        const auto value = engine::ParseInt(part);
        if (!value) return kNoVersion;
        number = number * 1000 + *value;
    }
    return parts.size() == 3 ? number : kNoVersion;
}

std::string ABTestInfoData::ToText() const {
    if (ABTests.empty()) return "empty";
    std::string text = engine::Format("ABTest Data v{0}-{1}:", BreakVersion, VersionNumber(BreakVersion));
    for (const ABTestInfo& campaign : ABTests) {
        std::vector<std::string> probabilities;
        for (const float probability : campaign.Variants)
            probabilities.push_back(engine::ToText(probability));
        text +=
            engine::Format("\n---\n+ System: {0}\n+ CampaignName: {1}\n+ Variants: [{2}]\n+ Configs: [{3}]\n",
                           campaign.System, campaign.Campaign, engine::Join(probabilities, ", "),
                           engine::Join(campaign.GetConfigList(), ", "));
    }
    return text;
}

}  // namespace Orvale
