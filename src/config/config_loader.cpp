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

// The paths of the tables that are being loaded now. There can be several, because a table may need another
// table while it loads. Error messages show this list, the outermost table first.
engine::PerRun<std::vector<std::string>> tablesInLoading;

// Keeps a path in `tablesInLoading` as long as the object exists.
struct TableInLoading {
    explicit TableInLoading(const std::string& path) { tablesInLoading->push_back(path); }
    ~TableInLoading() { tablesInLoading->pop_back(); }
};

std::string TableNameOf(const std::string& path) {
    const std::vector<std::string> parts = engine::Split(path, "/", engine::EmptyParts::Drop);
    return parts.empty() ? std::string() : parts.back();
}

// What follows the names of tables in the player's variant of a campaign (an A/B test), for example "__A".
// The text is empty if the player gets the usual tables: he has the variant "base", has left the campaign
// ("no_ab_test"), or there is no campaign.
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

// Loads the player's variant from the bundle that contains such variants. The slot stays empty if the bundle
// is missing, or if one of the tables is not in it.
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
    const std::string nameInLog = paths.empty() ? slot.Name() : paths.front();
    const TableInLoading inLoading(nameInLog);
    // The campaign of the last path. It decides for all paths: if there is none, or if the player has no
    // variant in it, all tables are the usual ones.
    const ABTestInfo* campaign = nullptr;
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
        LoadUnlessFilled(slot, paths);  // a variant that is not in its bundle may be among the other assets
    } catch (const std::exception& error) {
        LogFailedLoad("--> load config: ", slot, paths.empty() ? nameInLog : paths.front(), error);
        if (!campaign) return;  // without a campaign, there is no other version of the tables to try
        // The variant may be broken. So the player leaves the campaign, and all tables of the campaign are
        // dropped. When they are next used, their usual versions are read.
        try {
            slot.Drop();
            const std::vector<std::string> tables = campaign->GetConfigList();
            ABTestManager::Leave(*campaign);
            ConfigManager::instance()->UnLoadConfigsInList(tables);
            LoadUnlessFilled(slot, basePaths);
        } catch (const std::exception& secondError) {
            LogFailedLoad("[ABTest]Load Config [2nd] ", slot, nameInLog, secondError);
        }
    }
}

void ConfigLoader::LoadConfigDirect(ConfigSlotBase& slot, const engine::ContentBundle& bundle,
                                    const std::string& name) {
    const ABTestInfo* campaign = ABTestManager::GetABTestInfo(name);
    const std::string suffix = VariantSuffix(campaign);
    std::string asset = name + suffix;
    const bool isUsualTable = suffix.empty() || !bundle.Contains(asset);
    if (isUsualTable) {
        asset = name;
        // From now on, the player also gets the usual version of the campaign's other tables.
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
