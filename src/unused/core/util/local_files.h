#pragma once

#include <optional>
#include <string>
#include <string_view>

// Small texts in the player's data folder.
namespace Orvale::DUtil {

void SaveLogs(std::string_view fileName, std::string_view text);  // as fileName.txt

// Below Resources/Version; the extension begins with its dot. None for a missing file.
std::optional<std::string> LoadFile(std::string_view fileName, std::string_view extension);
void SaveFile(std::string_view fileName, std::string_view text, std::string_view extension);

}  // namespace Orvale::DUtil
