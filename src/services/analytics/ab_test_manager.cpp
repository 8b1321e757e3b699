#include "services/analytics/ab_test_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "core/build_info.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/save/save_text.h"
#include "game/user_data.h"
#include "loading/bundle_util.h"
#include "loading/content/bm_urls.h"
#include "services/analytics/ab_test_info.h"

namespace Orvale {

using engine::Format;

namespace {

constexpr auto kNoTest = "no_ab_test";

engine::PerRun<engine::Ref<ABTestInfoData>> campaigns;

engine::OrderedMap<int, std::string>* PlayersVariants() {
    return DSystem::instance() ? &DSystem::instance()->userData->abTestUserData : nullptr;
}

std::int64_t CurrentVersion() { return ABTestInfoData::VersionNumber(BuildInfo::BuildVersion); }

engine::Ref<ABTestInfoData> DownloadedCampaigns() {
    const auto& bundle = BundleUtil::abBundles2024();
    if (!bundle) return {};
    engine::log::Info("--> abtest: Load ABTestData from bundle");
    const auto data = bundle->Load<ABTestInfoData>("ABTestInfoData");
    if (!data || ABTestInfoData::VersionNumber(data->BreakVersion) <= CurrentVersion()) return data;
    engine::log::Info("--> abtest: BreakVersionL > CurrentVersion -> Remove ABTestData");
    return {};
}

bool MayJoin(const ABTestInfo& campaign) {
    const DSystem& game = *DSystem::instance();
    const std::string& country = game.countryAutoDetect;
    const auto names = [&](const std::string& countries) {
        return !country.empty() && countries.find(country) != std::string::npos;
    };
    const auto& platforms = campaign.Platforms;
    return game.isNetworkAvailable() && (campaign.AllowOldUser || game.IsNewRegisterUser) &&
           (platforms.empty() || IsOneOf(engine::ToText(BMUtility::GetRuntimePlatform()), platforms)) &&
           (campaign.Version.empty() ||
            CurrentVersion() >= ABTestInfoData::VersionNumber(campaign.Version)) &&
           (campaign.IncludedCountries.empty() || names(campaign.IncludedCountries)) &&
           (campaign.ExcludedCountries.empty() || (!country.empty() && !names(campaign.ExcludedCountries)));
}

}  // namespace

const engine::Ref<ABTestInfoData>& ABTestManager::ABTestData() {
    if (!*campaigns) *campaigns = DownloadedCampaigns();
    if (!*campaigns) {
        engine::log::Info("--> abtest: Load ABTestData from local resources");
        *campaigns = engine::Assets::Load<ABTestInfoData>("ABTest/ABTestInfoData");
    }
    return *campaigns;
}

void ABTestManager::SetABTestData(engine::Ref<ABTestInfoData> data) { campaigns = std::move(data); }

const ABTestInfo* ABTestManager::GetABTestInfo(std::string_view configName) {
    if (!ABTestData()) return nullptr;
    for (const ABTestInfo& campaign : ABTestData()->ABTests)
        for (const ABTestConfig& config : campaign.Configs)
            if (std::ranges::find(config.ConfigPaths, configName) != config.ConfigPaths.end())
                return &campaign;
    return nullptr;
}

std::string ABTestManager::GetABTestVariant(const ABTestInfo* campaign) {
    const auto* variants = PlayersVariants();
    const std::string* variant = campaign && variants ? variants->Find(campaign->Id()) : nullptr;
    return variant ? *variant : "base";
}

void ABTestManager::Leave(const ABTestInfo& campaign) {
    if (auto* variants = PlayersVariants()) (*variants)[campaign.Id()] = kNoTest;
    SaveData();
}

// ---- Who gets what

void ABTestManager::ForceReloadConfig() {
    engine::log::Info("--> abtest: force reload config abtest");
    campaigns = engine::Ref<ABTestInfoData>();
    if (!ABTestData()) return;
    for (const ABTestInfo& campaign : ABTestData()->ABTests)
        ConfigManager::instance()->UnLoadConfigsInList(campaign.GetConfigList());
}

void ABTestManager::CheckABTest() {
    ForceReloadConfig();
    auto& variants = *PlayersVariants();
    const std::vector<ABTestInfo> current = ABTestData() ? ABTestData()->ABTests : std::vector<ABTestInfo>();
    const auto before = variants;
    for (const auto& [id, variant] : before) {
        if (IsOneOf(id, current, &ABTestInfo::Id)) continue;
        engine::log::Info(Format("--> abtest: remove campaign {0}", id));
        variants.erase(id);
    }
    PrintCurrentABTestData();
    for (const ABTestInfo& campaign : current) {
        if (!campaign.Applied.empty()) {
            engine::log::Info(
                Format("--> abtest: apply campaign {0} value {1}", campaign.Id(), campaign.Applied));
            variants[campaign.Id()] = campaign.Applied;
        } else if (!variants.contains(campaign.Id())) {
            engine::log::Info(Format("--> abtest: create new campaign {0}", campaign.Id()));
            variants[campaign.Id()] = MayJoin(campaign) ? campaign.RandomVariant() : kNoTest;
        }
    }
    SaveData();
}

void ABTestManager::ChangABTestVariant(int campaign, const std::string& variant) {
    auto* variants = PlayersVariants();
    if (!variants || !variants->contains(campaign)) return;
    (*variants)[campaign] = variant;
    ForceReloadConfig();
    SaveData();
}

void ABTestManager::SaveData() {
    const auto* variants = PlayersVariants();
    if (variants) engine::SettingsStore::SetText("abTestUserData", SaveText::Of(*variants));
}

// ---- Reports

std::string ABTestManager::ToAFLLog() {
    const auto* variants = PlayersVariants();
    if (!variants || variants->empty() || !ABTestData() || ABTestData()->ABTests.empty()) return {};
    engine::Value all;
    for (const ABTestInfo& campaign : ABTestData()->ABTests) {
        const std::string* variant = variants->Find(campaign.Id());
        all.Add(engine::Value::Members{{"test_id", campaign.Id()},
                                       {"test_variant", variant && *variant != kNoTest ? *variant : "na"}});
    }
    return all.ToJson();
}

std::string ABTestManager::ToDebugLog() {
    const auto* variants = PlayersVariants();
    std::string text;
    if (!ABTestData() || !variants) return text;
    for (const ABTestInfo& campaign : ABTestData()->ABTests) {
        const std::string* variant = variants->Find(campaign.Id());
        text += Format("{0}(id {1}): {2}\n", campaign.Campaign, campaign.Id(), variant ? *variant : "na");
    }
    return text;
}

void ABTestManager::PrintCurrentABTestData() {
    std::string text = "--> abtest: current local abtest data: ";
    for (const auto& [campaign, variant] : *PlayersVariants())
        text += Format("({0} : {1})", campaign, variant);
    engine::log::Info(text);
    engine::log::Info("--> abtest: config abtest: " +
                      (ABTestData() ? engine::ToJson(*ABTestData()) : "null"));
}

}  // namespace Orvale
