#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The built-in assets: all files below `assets/`, found once at start. An asset is named by its path
// without extension, in any letter case: "Config/Gun". Paths from outside are safe to look up: none leads
// out of the folder.
class Resources {
public:
    // None when there is no such asset.
    static std::optional<std::string> Text(std::string_view path);  // from .txt, else .json
    static std::optional<std::string> Bytes(std::string_view path, std::string_view extension);

    // The file of an asset, with the first of these extensions (".png") that there is; empty when none.
    static std::string File(std::string_view path, std::initializer_list<std::string_view> extensions);

    // Paths of the text assets right in a folder, and of all below it, in the order of their names.
    static std::vector<std::string> TextsIn(std::string_view folder);
    static std::vector<std::string> TextsBelow(std::string_view folder);

    // All files below a folder, with their extensions, by their paths from there.
    static std::vector<std::string> FilesBelow(std::string_view folder);

    // For content bundles: until it is unmounted or the run ends, Text and Bytes give these bytes for the
    // file.
    static void Mount(std::string_view file, std::string bytes);
    static void Unmount(std::string_view folder);

    // Takes other assets than those beside the program (or in the folder that ORVALE_ASSETS names).
    static void SetRoot(const std::string& folder);
    static std::string Folder();
};

}  // namespace engine
