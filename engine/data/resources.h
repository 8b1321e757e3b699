#pragma once

#include <initializer_list>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The built-in assets: all files below the folder `assets/`, which is searched once, at the first use. An
// asset is named by its path without the extension, and letter case doesn't matter: "Config/Gun". Paths from
// a server or a table are safe, because no path leads out of the folder.
class Resources {
public:
    // Both give no value when there is no such asset. Text reads the file that ends with ".txt", or else
    // ".json". For Bytes, `extension` is like ".png".
    static std::optional<std::string> Text(std::string_view path);
    static std::optional<std::string> Bytes(std::string_view path, std::string_view extension);

    // The full path of a built-in asset's file, or an empty text when there is none. `extensions` are like
    // ".png". The first one for which there is a file counts. Mounted files (see Mount) have no path.
    static std::string File(std::string_view path, std::initializer_list<std::string_view> extensions);

    // The asset paths of all texts in a folder, sorted by name. TextsBelow also looks into its sub-folders.
    static std::vector<std::string> TextsIn(std::string_view folder);
    static std::vector<std::string> TextsBelow(std::string_view folder);

    // All files in a folder and its sub-folders. Their paths begin at the folder and have extensions.
    static std::vector<std::string> FilesBelow(std::string_view folder);

    // For downloaded content bundles. Text and Bytes give these bytes for the file, until its folder is
    // unmounted or the run ends.
    static void Mount(std::string_view file, std::string bytes);
    static void Unmount(std::string_view folder);

    // Uses the assets in another folder. An empty text brings back the usual one, which is the folder that
    // the environment variable ORVALE_ASSETS names, or else `assets` beside or above the program.
    static void SetRoot(const std::string& folder);
    static std::string Folder();  // the folder in use; empty if none was found
};

}  // namespace engine
