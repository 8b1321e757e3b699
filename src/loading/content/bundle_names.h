#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace engine {
class ContentBundle;
}

namespace Orvale {

// A list of bundle files, one a line: of the first bundle, else of the game's own tables.
// tools/make_bundle_lists.py writes them.
std::vector<std::string> ListedBundles(std::string_view list);

// Makes the picture and the materials of a fetched skin known to all. Nothing happens for other bundles.
void KeepSkin(const std::string& file);
void KeepSkinMaterials(const engine::ContentBundle& bundle, const std::string& skin);

}  // namespace Orvale
