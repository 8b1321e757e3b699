#pragma once

#include <cstdint>
#include <exception>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

#include "config/config_slot.h"
#include "engine/core/describe.h"

namespace VAzaveziru {

// What a record is looked up by. Whole numbers of any width and enumerations are numbers.
struct IndexKey {
    template <class Number>
    requires std::is_integral_v<Number> || std::is_enum_v<Number> IndexKey(Number number)
        : number(static_cast<std::int64_t>(number)) {}
    IndexKey(std::string_view text) : text(text), isText(true) {}
    IndexKey(const std::string& text) : text(text), isText(true) {}
    IndexKey(const char* text) : text(text), isText(true) {}

    std::string_view text;
    std::int64_t number = 0;
    bool isText = false;
};

// A table of static game data, whatever its records are: all that needs no record type is done here, once.
//
// A table is text: a header line, then one record a line, its cells separated by single tabs in the order in
// which the record's fields are described. There is no quoting. An empty cell of a column that is no text
// is what its DESCRIBE gives beside the field, `(price, "0")`, or an error. A wrong row is left out; a text
// that has no right one is an error.
//
// Records and lists that a table handed out live as long as the table, whatever is loaded into it later.
class IConfigDataTable {
public:
    virtual ~IConfigDataTable();
    IConfigDataTable(const IConfigDataTable&) = delete;
    IConfigDataTable& operator=(const IConfigDataTable&) = delete;

    const std::string& GetName() const;  // given to the constructor, else the name of the table's type
    int count() const { return static_cast<int>(Count()); }
    bool isEmpty() const { return Count() == 0; }
    bool isLoaded() const { return loaded; }

    // Loads between these two gather the records of several texts in one table.
    void BeginLoadAppend();
    void EndLoadAppend();

    // Replaces the records, or adds to them while appending. Errors name `source`, the line and the column.
    void LoadFromString(std::string_view text, const std::string& source = "a text");
    void LoadFromAsset(const std::optional<std::string>& text, const std::string& source = "an asset");
    void LoadFromAssetPath(std::string_view path);  // "Config/Gacha/ConfigBoxDetail"
    void Clear();

    // Look-ups by a field need its index; every load rebuilds those that the table's OnDataLoaded names.
    void RebuildIndexField(std::string_view field);
    bool IsFieldIndexed(std::string_view field) const;

    // For tables that are meant to stay without records: look-ups find nothing, instead of an error.
    void LeaveEmpty();

    // For whoever shows or checks tables of any kind.
    const engine::TypeInfo& RecordType() const { return Kind().type; }
    std::string PlaceOf(const void* record) const;  // its file and line
    const void* Row(int position) const { return At(static_cast<std::size_t>(position)); }

    // The first record whose described field has this value; none without one. Needs no index.
    const void* FindRow(std::string_view field, IndexKey value) const;
    // Puts each record of `other` in the place of those that have the same value in a field.
    void OverrideBy(const IConfigDataTable& other, std::string_view field);

protected:
    explicit IConfigDataTable(std::string name);

    // Runs after each completed load: builds the indexes, then whatever is derived from the columns.
    virtual void OnDataLoaded() {}

    // How the shared code handles records of one type.
    struct RecordKind {
        const engine::TypeInfo& type;
        int headerLines;
        std::string_view comment;  // lines that begin with it are skipped; none when empty
        void* (*make)(std::size_t count);
        void (*free)(void* records);
    };
    virtual RecordKind Kind() const = 0;
    virtual std::size_t Count() const = 0;
    virtual void* At(std::size_t index) const = 0;
    virtual void Put(std::size_t index, void* record) = 0;  // at the end of the list: adds it
    virtual void Empty() = 0;
    // Writes an array of pointers to these records.
    virtual void FillList(void* memory, const std::vector<void*>& records) const = 0;

    struct Group {
        void* list = nullptr;  // an array that FillList wrote
        std::size_t first = 0;
        std::size_t count = 0;
    };
    Group Find(std::string_view index, IndexKey key, bool forList) const;
    [[noreturn]] void FailAt(const void* record, const std::exception& error) const;

private:
    struct FieldIndex;
    struct Text;

    void FinishLoad();
    const FieldIndex* FindIndex(std::string_view field) const;
    void Read(std::string_view text, const std::string& source);

    mutable std::string name;
    bool loaded = false;
    bool appending = false;
    bool emptyOnPurpose = false;
    std::vector<std::unique_ptr<FieldIndex>> indexes;
    std::vector<std::unique_ptr<Text>> texts;
    std::vector<std::unique_ptr<std::byte[]>> lists;
};

// The base of every table: the records in file order, and look-ups by indexed fields.
template <class T>
class GConfigDataTable : public IConfigDataTable {
public:
    using List = std::span<T* const>;

    std::vector<T*> records;

    auto begin() const { return records.begin(); }
    auto end() const { return records.end(); }

    // The first record with this key, and all of them, in file order; nothing without one.
    T* FindRecordByIndex(std::string_view index, IndexKey key) const {
        const Group group = Find(index, key, false);
        return group.count ? static_cast<T**>(group.list)[group.first] : nullptr;
    }
    List FindRecordsByIndex(std::string_view index, IndexKey key) const {
        const Group group = Find(index, key, true);
        return {static_cast<T**>(group.list) + group.first, group.count};
    }

    // The same for any condition, without an index: these look at every record.
    template <class Condition>
    T* FindFirst(Condition holds) const {
        for (T* record : records)
            if (holds(*record)) return record;
        return nullptr;
    }
    template <class Condition>
    T* FindLast(Condition holds) const {
        for (std::size_t i = records.size(); i-- > 0;)
            if (holds(*records[i])) return records[i];
        return nullptr;
    }
    template <class Condition>
    std::vector<T*> FindAll(Condition holds) const {
        std::vector<T*> found;
        for (T* record : records)
            if (holds(*record)) found.push_back(record);
        return found;
    }

protected:
    explicit GConfigDataTable(std::string name = {}) : IConfigDataTable(std::move(name)) {}

    // Runs `action` for every record; an error in it names the record's file and line.
    template <class Action>
    void EachRecord(Action action) {
        for (T* record : records) try {
                action(*record);
            } catch (const std::exception& error) {
                FailAt(record, error);
            }
    }
    // The usual way to fill derived fields: each record's ParseData.
    void ParseRecords() {
        EachRecord([](T& record) { record.ParseData(); });
    }

private:
    RecordKind Kind() const final {
        RecordKind kind{T::DescribedType(),
                        1,
                        {},
                        [](std::size_t count) -> void* { return new T[count](); },
                        [](void* all) { delete[] static_cast<T*>(all); }};
        if constexpr (requires { T::kHeaderLines; }) kind.headerLines = T::kHeaderLines;
        if constexpr (requires { T::kComment; }) kind.comment = T::kComment;
        return kind;
    }
    std::size_t Count() const final { return records.size(); }
    void* At(std::size_t index) const final { return records[index]; }
    void Put(std::size_t index, void* record) final {
        if (index == records.size()) records.push_back(nullptr);
        records[index] = static_cast<T*>(record);
    }
    void Empty() final { records.clear(); }
    void FillList(void* memory, const std::vector<void*>& all) const final {
        T** list = static_cast<T**>(memory);
        for (void* record : all) *list++ = static_cast<T*>(record);
    }
};

}  // namespace VAzaveziru
