#pragma once

#include <string>
#include <vector>

#include "engine/core/type_info.h"

namespace Orvale {

// Lists of described records among the player's files: one record a line, its fields between tabs.
class FileHandler {
public:
    static std::string GetWritablePath(const std::string& name);
    static void CreateWritablePathIfNotExist();

    // Empty without such a file. Raises an error for one that can't be read.
    template <class T>
    static std::vector<T> Load(const std::string& name) {
        std::vector<T> records;
        for (const std::string& line : LinesOf(name))
            ReadLine(&records.emplace_back(), T::DescribedType(), line);
        return records;
    }
    // Raises an error, and leaves the file as it was, for a text with a tab or a line break.
    template <class T>
    static void Save(const std::vector<T>& records, const std::string& name) {
        std::string text;
        for (const T& record : records) text += LineOf(&record, T::DescribedType()) + "\n";
        Write(name, text);
    }

private:
    static std::vector<std::string> LinesOf(const std::string& name);
    static void Write(const std::string& name, const std::string& text);
    static void ReadLine(void* record, const engine::TypeInfo& type, const std::string& line);
    static std::string LineOf(const void* record, const engine::TypeInfo& type);
};

}  // namespace Orvale
