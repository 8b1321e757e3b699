#include "services/analytics/ab_test_manager.h"

#include <algorithm>

#include "engine/core/per_run.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/save/save_text.h"
#include "game/user_data.h"
#include "services/analytics/ab_test_info.h"

namespace Orvale {

namespace {

engine::PerRun<engine::Ref<ABTestInfoData>> campaigns;

engine::OrderedMap<int, std::string>* PlayersVariants() {
    return DSystem::instance() ? &DSystem::instance()->userData->abTestUserData : nullptr;
}

}  // namespace

const engine::Ref<ABTestInfoData>& ABTestManager::ABTestData() {
    if (!*campaigns) campaigns = engine::Assets::Load<ABTestInfoData>("ABTest/ABTestInfoData");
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
    const std::string* variant = campaign && variants ? variants->Find(campaign->Campaign) : nullptr;
    return variant ? *variant : "base";
}

void ABTestManager::Leave(const ABTestInfo& campaign) {
    if (auto* variants = PlayersVariants()) (*variants)[campaign.Campaign] = "no_ab_test";
    SaveData();
}

std::string ABTestManager::ToAFLLog() {
    const auto* variants = PlayersVariants();
    if (!variants || variants->begin() == variants->end()) return {};
    engine::Value all = engine::Value::List();
    for (const auto& [campaign, variant] : *variants)
        all.Add(engine::Value::Members{{"test_id", campaign}, {"test_variant", variant}});
    return all.ToJson();
}

void ABTestManager::SaveData() {
    const auto* variants = PlayersVariants();
    if (variants) engine::SettingsStore::SetText("abTestUserData", SaveText::Of(*variants));
}

}  // namespace Orvale
