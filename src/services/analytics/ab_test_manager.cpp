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

// The player's variants by the ids of the tests; nullptr while the game has no save.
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
    // This game is older than the list, and could misunderstand it.
    engine::log::Info("--> abtest: BreakVersionL > CurrentVersion -> Remove ABTestData");
    return {};
}

// A player who may not join now never will, because CheckABTest notes this in his save. That also happens if
// the game starts without a network.
bool MayJoin(const ABTestInfo& campaign) {
    const DSystem& game = *DSystem::instance();
    const std::string& country = game.countryAutoDetect;
    const auto isIn = [&](const std::string& countries) {
        return countries.find(country) != std::string::npos;
    };
    const auto& platforms = campaign.Platforms;
    if (!game.isNetworkAvailable()) return false;
    if (!campaign.AllowOldUser && !game.IsNewRegisterUser) return false;
    if (!platforms.empty() && !IsOneOf(engine::ToText(BMUtility::GetRuntimePlatform()), platforms))
        return false;
    if (!campaign.Version.empty() && CurrentVersion() < ABTestInfoData::VersionNumber(campaign.Version))
        return false;
    if (campaign.IncludedCountries.empty() && campaign.ExcludedCountries.empty()) return true;
    if (country.empty()) return false;  // the player's country is not known
    return (campaign.IncludedCountries.empty() || isIn(campaign.IncludedCountries)) &&
           (campaign.ExcludedCountries.empty() || !isIn(campaign.ExcludedCountries));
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

// ---- Giving variants to the player

void ABTestManager::ForceReloadConfig() {
    engine::log::Info("--> abtest: force reload config abtest");
    campaigns = engine::Ref<ABTestInfoData>();
    if (!ABTestData()) return;
    for (const ABTestInfo& campaign : ABTestData()->ABTests)
        ConfigManager::instance()->UnLoadConfigsInList(campaign.GetConfigList());
}

// First removes tests that have ended from the player's save. Then it goes through the tests that run. A
// player keeps the variant that he has, unless the test now gives one variant to everybody (`Applied`). If he
// is not in the test yet, he joins with a random variant, or is noted as somebody who doesn't take part.
void ABTestManager::CheckABTest() {
    ForceReloadConfig();
    auto& variants = *PlayersVariants();  // the game has a save when it checks the tests
    const std::vector<ABTestInfo> current = ABTestData() ? ABTestData()->ABTests : std::vector<ABTestInfo>();
    const auto oldVariants = variants;
    for (const auto& [id, variant] : oldVariants) {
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

// ---- Reports. ToAFLLog writes "na" (not available) if the player doesn't take part in a test. ToDebugLog
// writes "na" only if his save doesn't mention the test, and "no_ab_test" if he doesn't take part.

std::string ABTestManager::ToAFLLog() {
    const auto* variants = PlayersVariants();
    if (!variants || variants->empty() || !ABTestData() || ABTestData()->ABTests.empty()) return {};
    engine::Value tests;
    for (const ABTestInfo& campaign : ABTestData()->ABTests) {
        const std::string* variant = variants->Find(campaign.Id());
        const bool takesPart = variant && *variant != kNoTest;
        tests.Add(engine::Value::Members{{"test_id", campaign.Id()},
                                         {"test_variant", takesPart ? *variant : "na"}});
    }
    return tests.ToJson();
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
