#include "config/table_text.h"

#include "debug/cheats/fast_play.h"
#include "engine/data/resources.h"
#include "loading/bundle_util.h"
#include "ui/cutoff_manager.h"

namespace VAzaveziru {

using Orvale::BundleUtil, Orvale::CutoffManager, Orvale::FastPlay;

namespace {

const engine::ContentBundle* FindTableBundle(const std::string& name) {
    const auto holds = [&](const std::shared_ptr<engine::ContentBundle>& bundle) {
        return bundle && bundle->Contains(name);
    };
    if (holds(*BundleUtil::binaryController)) return BundleUtil::binaryController->get();
    if (holds(*BundleUtil::firstBundle) && !CutoffManager::instance()->ForceLoadFromResource(name))
        return BundleUtil::firstBundle->get();
    if (BundleUtil::IsLoadFromBundle() && holds(*BundleUtil::abBundles)) return BundleUtil::abBundles->get();
    return nullptr;
}

}  // namespace

TableText FindTableText(std::string_view path) {
    const std::string name(path.substr(path.rfind('/') + 1));
    if (!*FastPlay::localConfig)
        if (const engine::ContentBundle* bundle = FindTableBundle(name))
            return {bundle->Text(name), bundle->Name() + "/" + name};
    return {engine::Resources::Text(path), "assets/" + std::string(path) + ".txt"};
}

}  // namespace VAzaveziru
