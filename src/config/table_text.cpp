#include "config/table_text.h"

#include "core/build_info.h"
#include "core/cutoff_manager.h"
#include "debug/cheats/fast_play.h"
#include "engine/data/resources.h"
#include "engine/data/settings_store.h"
#include "engine/text/text.h"
#include "loading/bundle_util.h"

namespace VAzaveziru {

using engine::SettingsStore;
using Orvale::BuildInfo, Orvale::BundleUtil, Orvale::CutoffManager, Orvale::FastPlay;

namespace {

// The first of three bundles that contains the table, or null. Only tests fill binaryController. firstBundle
// has updates, but CutoffManager can exclude a table from them. abBundles is for the data of events, but
// nothing fills it at the moment.
BundleUtil::Bundle FindTableBundle(const std::string& name) {
    const auto holds = [&](const BundleUtil::Bundle& bundle) { return bundle && bundle->Contains(name); };
    if (holds(BundleUtil::binaryController())) return BundleUtil::binaryController();
    if (holds(BundleUtil::firstBundle()) && !CutoffManager::instance()->ForceLoadFromResource(name))
        return BundleUtil::firstBundle();
    if (BundleUtil::IsLoadFromBundle() && holds(BundleUtil::abBundles())) return BundleUtil::abBundles();
    return nullptr;
}

}  // namespace

std::vector<std::string> TableFiles(std::string_view path) {
    std::vector<std::string> files = engine::Resources::TextsIn(path);
    if (engine::Resources::Text(path)) files.emplace(files.begin(), path);
    return files;
}

std::vector<TableText> FindTableTexts(std::string_view path) {
    const std::string name(path.substr(path.rfind('/') + 1));
    const std::string setting = "config variant: " + engine::ToLower(name) + ".txt";
    if (BuildInfo::BuildFlavor != "live" && SettingsStore::Has(setting))
        return {{SettingsStore::GetText(setting), "the setting \"" + setting + "\""}};
    // localConfig is a switch for developers, with which all tables come from the built-in files.
    if (!FastPlay::localConfig())
        if (const BundleUtil::Bundle bundle = FindTableBundle(name))
            return {{bundle->Text(name), bundle->Name() + "/" + name}};

    std::vector<std::string> files = TableFiles(path);
    if (files.empty()) files.emplace_back(path);  // gives an entry without a text, which the caller reports
    std::vector<TableText> texts;
    for (const std::string& file : files)
        texts.push_back({engine::Resources::Text(file), "assets/" + file + ".txt"});
    return texts;
}

}  // namespace VAzaveziru
