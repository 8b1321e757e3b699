#include "config/config_loader.h"

#include "config/config_data_table.h"
#include "config/config_manager.h"
#include "engine/core/log.h"
#include "engine/core/per_run.h"
#include "engine/text/text.h"
#include "loading/bundle_util.h"
#include "services/analytics/ab_test_info.h"
#include "services/analytics/ab_test_manager.h"

namespace VAzaveziru {

using Orvale::ABTestInfo, Orvale::ABTestManager, Orvale::BundleUtil, Orvale::ConfigManager;

namespace {

// The tables being loaded, outermost first: a table may ask for others while it loads.
engine::PerRun<std::vector<std::string>> tablesInLoading;

struct TableInLoading {
    explicit TableInLoading(const std::string& path) { tablesInLoading->push_back(path); }
    ~TableInLoading() { tablesInLoading->pop_back(); }
};

std::string TableNameOf(const std::string& path) {
    const std::vector<std::string> parts = engine::Split(path, "/", engine::EmptyParts::Drop);
    return parts.empty() ? std::string() : parts.back();
}

// What the player's variant adds to the names of a campaign's tables; nothing for the tables of everybody.
std::string VariantSuffix(const ABTestInfo* campaign) {
    const std::string variant = ABTestManager::GetABTestVariant(campaign);
    return variant == "base" || variant == "no_ab_test" ? "" : "__" + variant;
}

void LoadUnlessFilled(ConfigSlotBase& slot, const std::vector<std::string>& paths) {
    if (slot.Table()) return;
    IConfigDataTable& table = slot.NewTable();
    table.BeginLoadAppend();
    for (const std::string& path : paths) table.LoadFromAssetPath(path);
    table.EndLoadAppend();
}

// Leaves the slot empty when the bundle lacks one of the tables.
void LoadFromVariantBundle(ConfigSlotBase& slot, const std::vector<std::string>& paths) {
    const BundleUtil::Bundle bundle = BundleUtil::abBundles2024();
    if (!bundle) return;
    for (const std::string& path : paths)
        if (!bundle->Contains(TableNameOf(path))) return;
    IConfigDataTable& table = slot.NewTable();
    table.BeginLoadAppend();
    for (const std::string& path : paths) {
        const std::string name = TableNameOf(path);
        table.LoadFromAsset(bundle->Text(name), bundle->Name() + "/" + name);
    }
    table.EndLoadAppend();
}

void LogFailedLoad(const char* start, const ConfigSlotBase& slot, const std::string& firstPath,
                   const std::exception& error) {
    engine::log::Error(start + (slot.Table() ? slot.Table()->GetName() : firstPath) +
                       " Error = " + error.what() + "; Stack = " + engine::Join(*tablesInLoading, " > "));
}

}  // namespace

void ConfigLoader::LoadDataConfig(ConfigSlotBase& slot, std::vector<std::string> paths) {
    const std::vector<std::string> basePaths = paths;
    const std::string first = paths.empty() ? slot.Name() : paths.front();
    const TableInLoading inLoading(first);
    const ABTestInfo* campaign = nullptr;  // of the last path: it counts for all
    try {
        for (std::string& path : paths) {
            const std::string name = TableNameOf(path);
            campaign = ABTestManager::GetABTestInfo(name);
            path = engine::Replace(path, name, name + VariantSuffix(campaign));
        }
        if (VariantSuffix(campaign).empty())
            paths = basePaths;
        else
            LoadFromVariantBundle(slot, paths);
        LoadUnlessFilled(slot, paths);
    } catch (const std::exception& error) {
        LogFailedLoad("--> load config: ", slot, paths.empty() ? first : paths.front(), error);
        if (!campaign) return;
        try {
            slot.Drop();
            const std::vector<std::string> tables = campaign->GetConfigList();
            ABTestManager::Leave(*campaign);
            ConfigManager::instance()->UnLoadConfigsInList(tables);
            LoadUnlessFilled(slot, basePaths);
        } catch (const std::exception& second) {
            LogFailedLoad("[ABTest]Load Config [2nd] ", slot, first, second);
        }
    }
}

void ConfigLoader::LoadConfigDirect(ConfigSlotBase& slot, const engine::ContentBundle& bundle,
                                    const std::string& name) {
    const ABTestInfo* campaign = ABTestManager::GetABTestInfo(name);
    const std::string suffix = VariantSuffix(campaign);
    std::string asset = name + suffix;
    if (suffix.empty() || !bundle.Contains(asset)) {
        asset = name;
        if (campaign) ABTestManager::Leave(*campaign);
    }
    if (!bundle.Contains(asset)) return;
    slot.Replace(bundle.Text(asset), bundle.Name() + "/" + asset);
}

engine::Routine<> ConfigLoader::LoadConfigAsync(ConfigSlotBase* slot, const engine::ContentBundle* bundle,
                                                std::string name) {
    co_await engine::NextFrame();
    LoadConfigDirect(*slot, *bundle, name);
}

}  // namespace VAzaveziru
