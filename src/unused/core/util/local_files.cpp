/*
 * Reads and writes small texts through UserFiles, under paths built from the given names.
 */
#include "unused/core/util/local_files.h"

#include "engine/data/user_files.h"
#include "engine/text/format.h"

namespace Orvale::DUtil {

using engine::UserFiles;

namespace {
// Loading and saving share this path, so one finds what the other wrote: "a" and ".txt" give
// "Resources/Version/a.txt".
std::string VersionFile(std::string_view fileName, std::string_view extension) {
    return engine::Format("Resources/Version/{0}{1}", fileName, extension);
}
}  // namespace

void SaveLogs(std::string_view fileName, std::string_view text) {
    // Not below Resources/Version, so LoadFile does not look here.
    UserFiles::Write(std::string(fileName) + ".txt", text);
}

std::optional<std::string> LoadFile(std::string_view fileName, std::string_view extension) {
    return UserFiles::Read(VersionFile(fileName, extension));
}

void SaveFile(std::string_view fileName, std::string_view text, std::string_view extension) {
    UserFiles::Write(VersionFile(fileName, extension), text);
}

}  // namespace Orvale::DUtil
