#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class ContentBundle;
}

namespace Orvale {

// The files that a list names, one a line. The list lies in BundleUtil::firstBundle(), or else in
// assets/Config. tools/make_bundle_lists.py writes them.
std::vector<std::string> ListedBundles(std::string_view list);

// Makes the picture and the materials of a fetched skin known to all. Nothing happens for other bundles.
void KeepSkin(const std::string& file);
void KeepSkinMaterials(const engine::ContentBundle& bundle, const std::string& skin);

}  // namespace Orvale
