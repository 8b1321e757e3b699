#include "config/config_data_table.h"

#include <algorithm>
#include <typeinfo>
#include <unordered_map>
#include <utility>

#include "config/table_text.h"
#include "engine/core/error.h"
#include "engine/core/log.h"

namespace VAzaveziru {

using engine::Error, engine::Field;

// A text that was loaded: its records are one array, and `lines` has the line number of each record.
struct IConfigDataTable::Text {
    std::string source;
    std::size_t recordSize;  // bytes
    std::unique_ptr<void, void (*)(void*)> records;
    std::vector<int> lines;
};

// The index of a field. Records with the same value in this field form a group. Depending on the field's
// type, either `numbers` or `texts` has the group of each value, and the other map stays empty.
struct IConfigDataTable::FieldIndex {
    // Allows a search in `texts` by a string_view, without a copy of the text.
    struct TextHash {
        using is_transparent = void;
        std::size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
    };

    std::string field;
    bool byText;
    std::unordered_map<std::int64_t, Group> numbers;
    std::unordered_map<std::string, Group, TextHash, std::equal_to<>> texts;
};

namespace {

// Raised when OnDataLoaded can't use a record, for example because a cell contains an unknown name.
// FinishLoad then takes the record out of the table.
class BadRecord : public Error {
public:
    BadRecord(const void* record, const std::string& what) : Error(what), record(record) {}
    const void* const record;
};

void LogLeftOut(const std::string& error) { engine::log::Error(error + "; this row is left out"); }

struct TableLine {
    int number;
    std::string_view text;
};

// A line ends with LF, CR LF or CR. If the text ends with a line break, no empty line follows.
std::vector<TableLine> SplitTableLines(std::string_view text) {
    std::vector<TableLine> lines;
    lines.reserve(std::ranges::count(text, '\n') + 1);
    while (!text.empty()) {
        const auto end = std::min(text.find_first_of("\r\n"), text.size());
        lines.push_back({static_cast<int>(lines.size()) + 1, text.substr(0, end)});
        const std::size_t breakLength = text.substr(end, 2) == "\r\n" ? 2 : 1;
        text.remove_prefix(std::min(end + breakLength, text.size()));
    }
    return lines;
}

bool IsComment(std::string_view line, std::string_view marker) {
    const auto start = line.find_first_not_of(" \t");
    return !marker.empty() && start != line.npos && line.substr(start).starts_with(marker);
}

void ReadTableCell(const Field& column, void* record, std::string_view cell) {
    const bool isText = column.type->isText;
    // A cell that contains only spaces is empty, except in a text column.
    const bool isEmpty = isText ? cell.empty() : cell.find_first_not_of(' ') == cell.npos;
    if (isEmpty) {
        if (column.emptyCell)
            cell = column.emptyCell;
        else if (!isText)
            throw Error("the cell must not be empty");
    }
    column.type->readCell(column.In(record), cell);
}

void ReadTableLine(const std::vector<const Field*>& columns, void* record, std::string_view line) {
    const std::size_t cells = std::ranges::count(line, '\t') + 1;
    if (cells != columns.size()) {
        std::string message = std::to_string(cells) + " cells instead of " + std::to_string(columns.size());
        if (cells < columns.size()) message += ": no cell for \"" + std::string(columns[cells]->name) + "\"";
        throw Error(message);
    }
    for (std::size_t i = 0; i < columns.size(); ++i) {
        const auto end = std::min(line.find('\t'), line.size());
        try {
            ReadTableCell(*columns[i], record, line.substr(0, end));
        } catch (const Error& error) {
            throw Error("column " + std::to_string(i + 1) + " (" + columns[i]->name + "): " + error.what());
        }
        line.remove_prefix(std::min(end + 1, line.size()));
    }
}

const Field& FieldOfRecord(const engine::TypeInfo& type, std::string_view name) {
    if (const Field* field = type.FindField(name)) return *field;
    throw Error("Field [" + std::string(name) + "] not found");
}

// Whether the record has this value in the field. For a field with numbers, `key` must be a number, too.
bool HoldsKey(const Field& field, const void* record, const IndexKey& key) {
    if (field.type->isText) return *static_cast<const std::string*>(field.In(record)) == key.text;
    return field.type->number(field.In(record)) == key.number;
}

// Raises an error if the field is neither a text nor a whole number, for example a float.
void CheckKeyField(const Field& field) {
    if (!field.type->isText && !field.type->number)
        throw Error("records can't be looked up by \"" + std::string(field.name) +
                    "\": it holds neither a whole number nor a text");
}

}  // namespace

IConfigDataTable::IConfigDataTable(std::string name) : name(std::move(name)) {}
IConfigDataTable::~IConfigDataTable() = default;

const std::string& IConfigDataTable::GetName() const {
    if (name.empty()) name = engine::ShortTypeName(typeid(*this).name());
    return name;
}

// ---- Loading

void IConfigDataTable::BeginLoadAppend() { appending = true; }

void IConfigDataTable::EndLoadAppend() {
    if (!appending) return;
    appending = false;
    FinishLoad();
}

// If OnDataLoaded raises a BadRecord, this record is taken out of the table, and OnDataLoaded runs again for
// the others. If no other record is left, the error is raised instead.
void IConfigDataTable::FinishLoad() {
    loaded = true;
    for (;;) try {
            return OnDataLoaded();
        } catch (const BadRecord& bad) {
            if (Count() == 1) throw;
            LogLeftOut(bad.what());
            std::vector<void*> goodRecords;
            for (std::size_t i = 0; i < Count(); ++i)
                if (At(i) != bad.record) goodRecords.push_back(At(i));
            Empty();
            for (void* record : goodRecords) Put(Count(), record);
        }
}

void IConfigDataTable::LoadFromString(std::string_view text, const std::string& source) {
    if (text.empty()) throw Error("Content is null or empty (" + source + ")");
    if (!appending && loaded) Clear();
    Read(text, source);
    if (!appending) FinishLoad();
}

void IConfigDataTable::LoadFromAsset(const std::optional<std::string>& text, const std::string& source) {
    if (!text) throw Error("Asset data is invalid (" + source + ")");
    LoadFromString(*text, source);
}

void IConfigDataTable::LoadFromAssetPath(std::string_view path) {
    if (path.empty()) throw Error("Asset path is null or empty");
    const std::vector<TableText> newTexts = FindTableTexts(path);
    if (!appending && loaded) Clear();
    // Read only adds records. LoadFromAsset adds those of the last text, and then calls OnDataLoaded.
    // LoadFromAsset doesn't clear the table, because `loaded` is false now or the table is appending. Only a
    // text that is alone in the list can be absent, so value() never fails.
    for (std::size_t i = 0; i + 1 < newTexts.size(); ++i) Read(newTexts[i].text.value(), newTexts[i].source);
    LoadFromAsset(newTexts.back().text, newTexts.back().source);
}

void IConfigDataTable::Clear() {
    Empty();
    loaded = false;
}

void IConfigDataTable::LeaveEmpty() {
    emptyOnPurpose = true;
    loaded = true;
}

// Adds the records of a text to the table. Wrong rows are logged, unless all rows are wrong: then this raises
// the error of the first row.
void IConfigDataTable::Read(std::string_view text, const std::string& source) {
    const RecordKind kind = Kind();
    std::vector<const Field*> columns;
    kind.type.EachField([&](const Field& field) { columns.push_back(&field); });

    std::vector<TableLine> lines = SplitTableLines(text);
    lines.erase(lines.begin(), lines.begin() + std::min<std::size_t>(kind.headerLines, lines.size()));
    std::erase_if(lines, [&](const TableLine& line) { return IsComment(line.text, kind.comment); });

    auto newText =
        std::make_unique<Text>(Text{source, kind.type.size, {kind.make(lines.size()), kind.free}, {}});
    std::byte* record = static_cast<std::byte*>(newText->records.get());
    std::vector<std::string> errors;
    for (const TableLine& line : lines) {
        try {
            ReadTableLine(columns, record, line.text);
            Put(Count(), record);
        } catch (const Error& error) {
            errors.push_back(source + ":" + std::to_string(line.number) + ": " + error.what());
        }
        newText->lines.push_back(line.number);  // a wrong row keeps its place in the array, too
        record += kind.type.size;
    }
    texts.push_back(std::move(newText));
    const bool areAllWrong = !errors.empty() && errors.size() == lines.size();
    if (areAllWrong) throw Error(errors.front());
    for (const std::string& error : errors) LogLeftOut(error);
}

std::string IConfigDataTable::PlaceOf(const void* record) const {
    for (const auto& text : texts) {
        // The record belongs to this text if its address is inside of the text's array.
        const auto offset =
            static_cast<const std::byte*>(record) - static_cast<std::byte*>(text->records.get());
        const auto index = static_cast<std::size_t>(offset) / text->recordSize;
        if (offset >= 0 && index < text->lines.size())
            return text->source + ":" + std::to_string(text->lines[index]);
    }
    return GetName();  // the record was not read from a text
}

void IConfigDataTable::FailAt(const void* record, const std::exception& error) const {
    throw BadRecord(record, PlaceOf(record) + ": " + error.what());
}

// ---- Look-ups

// Sorts pointers to all records into one list, in which records with the same key stand together: the group
// with the table's first record comes first. The first loop counts the records of each group, the second one
// gives each group its place in the list, and the third one puts the records there.
void IConfigDataTable::RebuildIndexField(std::string_view name) {
    std::erase_if(indexes, [&](const auto& old) { return old->field == name; });
    if (isEmpty()) return;  // without an index, look-ups raise an error: see LeaveEmpty
    const Field& field = FieldOfRecord(Kind().type, name);
    CheckKeyField(field);

    auto index = std::make_unique<FieldIndex>();
    index->field = name;
    index->byText = field.type->isText;
    std::vector<Group*> groups(Count());  // the group of each record
    for (std::size_t i = 0; i < Count(); ++i) {
        const void* key = field.In(static_cast<const void*>(At(i)));
        groups[i] = index->byText ? &index->texts[*static_cast<const std::string*>(key)]
                                  : &index->numbers[field.type->number(key)];
        ++groups[i]->count;
    }

    auto list = std::make_unique<std::byte[]>(Count() * sizeof(void*));
    std::size_t nextFree = 0;
    for (Group* group : groups) {
        const bool hasPlace = group->list;
        if (hasPlace) continue;
        group->list = list.get();
        group->first = nextFree;
        nextFree += group->count;
        group->count = 0;  // the next loop counts the records again while it puts them in
    }
    std::vector<void*> sorted(Count());
    for (std::size_t i = 0; i < Count(); ++i) {
        Group& group = *groups[i];
        sorted[group.first + group.count] = At(i);
        ++group.count;
    }
    FillList(list.get(), sorted);
    lists.push_back(std::move(list));
    indexes.push_back(std::move(index));
}

const IConfigDataTable::FieldIndex* IConfigDataTable::FindIndex(std::string_view field) const {
    for (const auto& index : indexes)
        if (index->field == field) return index.get();
    return nullptr;
}

bool IConfigDataTable::IsFieldIndexed(std::string_view field) const { return FindIndex(field) != nullptr; }

IConfigDataTable::Group IConfigDataTable::Find(std::string_view name, IndexKey key, bool forList) const {
    const FieldIndex* index = FindIndex(name);
    if (!index) {
        if (emptyOnPurpose) return {};
        // The number in the message tells which function was called: 1 is FindRecordByIndex, 2 is
        // FindRecordsByIndex. After the 2, the index's name follows without a separator.
        std::string text = forList ? "Index not found 2" : "Index not found 1";
        text += name.empty() ? "." : (forList ? "" : ": ") + std::string(name);
        const std::string file = texts.empty() ? "nothing was loaded" : texts.back()->source;
        throw Error(text + " (" + GetName() + (isEmpty() ? " has no rows: " : ": ") + file + ")");
    }
    if (index->byText != key.isText)
        throw Error(forList ? "Index type mismatch" : "Index type and search key mismatch");
    if (index->byText) {
        const auto group = index->texts.find(key.text);
        return group == index->texts.end() ? Group() : group->second;
    }
    const auto group = index->numbers.find(key.number);
    return group == index->numbers.end() ? Group() : group->second;
}

const void* IConfigDataTable::FindRow(std::string_view name, IndexKey value) const {
    const Field& field = FieldOfRecord(Kind().type, name);
    CheckKeyField(field);
    for (std::size_t i = 0; i < Count(); ++i)
        if (HoldsKey(field, At(i), value)) return At(i);
    return nullptr;
}

void IConfigDataTable::OverrideBy(const IConfigDataTable& other, std::string_view name) {
    const Field& field = FieldOfRecord(Kind().type, name);
    CheckKeyField(field);
    for (std::size_t i = 0; i < other.Count(); ++i) {
        const void* key = field.In(static_cast<const void*>(other.At(i)));
        const IndexKey wanted = field.type->isText ? IndexKey(*static_cast<const std::string*>(key))
                                                   : IndexKey(field.type->number(key));
        for (std::size_t position = 0; position < Count(); ++position)
            if (HoldsKey(field, At(position), wanted)) Put(position, other.At(i));
    }
    if (IsFieldIndexed(name)) RebuildIndexField(name);
}

}  // namespace VAzaveziru
