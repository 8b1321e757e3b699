/*
 * Turns described records into lines of text and back, with the cells in the order in which
 * EachField gives the fields. Loading fills a new record from each line, while saving builds the
 * whole text before Write is reached, so a refused record can't leave half a file.
 */
#include "unused/ui/assets/file_handler.h"

#include <filesystem>

#include "engine/data/user_files.h"
#include "engine/text/text.h"

namespace Orvale {

std::string FileHandler::GetWritablePath(const std::string& name) { return engine::UserFiles::Path(name); }

void FileHandler::CreateWritablePathIfNotExist() {
    std::filesystem::create_directories(engine::UserFiles::Folder());
}

// Empty lines are dropped, so the line break that Save puts after the last record yields no extra
// one.
std::vector<std::string> FileHandler::LinesOf(const std::string& name) {
    return engine::Split(engine::UserFiles::Read(name).value_or(""), "\n", engine::EmptyParts::Drop);
}

void FileHandler::Write(const std::string& name, const std::string& text) {
    CreateWritablePathIfNotExist();
    engine::UserFiles::Write(name, text);
}

void FileHandler::ReadLine(void* record, const engine::TypeInfo& type, const std::string& line) {
    const auto cells = engine::Split(line, "\t");
    std::size_t column = 0;
    type.EachField([&](const engine::Field& field) {
        // Too few cells raise an error; cells beyond the last field are ignored.
        if (column == cells.size())
            throw engine::Error("a " + type.name + " lacks its " + field.name + ": " + line);
        field.type->readCell(field.In(record), cells[column++]);
    });
}

std::string FileHandler::LineOf(const void* record, const engine::TypeInfo& type) {
    std::vector<std::string> cells;
    type.EachField([&](const engine::Field& field) {
        const engine::Value value = field.type->write(field.In(record));
        cells.push_back(value.IsText() ? value.AsText() : value.ToJson());
        // Nothing is escaped, so a separator inside a cell would shift the columns or split the
        // record when read back.
        if (cells.back().find_first_of("\t\n") != std::string::npos)
            throw engine::Error(type.name + "." + field.name + " holds a separator");
    });
    return engine::Join(cells, "\t");
}

}  // namespace Orvale
