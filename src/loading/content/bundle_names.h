#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class ContentBundle;
}

namespace Orvale {

// Returns the bundle files in a list such as "ListBundlePreDownload". A list is a text with one file name on
// each line. It is taken from BundleUtil::firstBundle(), or else from assets/Config.
// tools/make_bundle_lists.py writes the lists.
std::vector<std::string> ListedBundles(std::string_view list);

// If the file is the loaded bundle of a gun's skin, adds the skin's picture and materials to BundleUtil,
// where screens and guns look for them.
void KeepSkin(const std::string& file);
// Adds only the materials, for skins of guns and drones. Skins of hands have none.
void KeepSkinMaterials(const engine::ContentBundle& bundle, const std::string& skin);

}  // namespace Orvale
