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

// The value by which a record is looked up: a text, or a number. Enumerations count as numbers.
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

// The part of a table that is the same for all types of records. The tables themselves derive from
// GConfigDataTable below, which adds the type. docs/tables.md shows how to write and use a table.
//
// A table is read from a text with a header line and then a record on each line. A single tab separates two
// cells. The cells have the order of the fields in DESCRIBE, the macro that lists the fields of a record.
// Cells can't contain tabs or line breaks.
// - An empty cell means the value that stands beside the field in DESCRIBE, as in `(price, "0")`. If there is
//   no such value, only texts may be empty.
// - A wrong row is logged and left out. If all rows of a text are wrong, loading raises an error.
//
// Records and lists that a table has handed out stay valid as long as the table exists, even if another text
// is loaded into it.
class IConfigDataTable {
public:
    virtual ~IConfigDataTable();
    IConfigDataTable(const IConfigDataTable&) = delete;
    IConfigDataTable& operator=(const IConfigDataTable&) = delete;

    // The name that the constructor got. If it was empty, this is the name of the table's class.
    const std::string& GetName() const;
    int count() const { return static_cast<int>(Count()); }
    bool isEmpty() const { return Count() == 0; }
    bool isLoaded() const { return loaded; }

    // Between these two calls, each load adds its records to the table instead of replacing them.
    // OnDataLoaded then runs only once, in EndLoadAppend.
    void BeginLoadAppend();
    void EndLoadAppend();

    // These functions replace the table's records by those of a text. If the text is absent or empty, they
    // raise an error. `source` is the name of the text in error messages.
    void LoadFromString(std::string_view text, const std::string& source = "a text");
    void LoadFromAsset(const std::optional<std::string>& text, const std::string& source = "an asset");
    void LoadFromAssetPath(std::string_view path);  // for example "Config/Gacha/ConfigBoxDetail"
    void Clear();  // removes the records from the table, but doesn't destroy them

    // Prepares fast look-ups by a field (FindRecordByIndex). A table calls this in its OnDataLoaded.
    void RebuildIndexField(std::string_view field);
    bool IsFieldIndexed(std::string_view field) const;

    // Marks the table as empty on purpose, so that look-ups by an index find nothing. In any other table
    // without records, such look-ups raise an error.
    void LeaveEmpty();

    // ---- For code that works with tables of any type
    const engine::TypeInfo& RecordType() const { return Kind().type; }
    std::string PlaceOf(const void* record) const;  // "file:line", for messages
    const void* Row(int position) const { return At(static_cast<std::size_t>(position)); }

    // The first record with this value in a field, or null. This function needs no index.
    const void* FindRow(std::string_view field, IndexKey value) const;
    // Replaces records by those of `other` that have the same value in the field `field`. Records of `other`
    // without such a counterpart are ignored.
    void OverrideBy(const IConfigDataTable& other, std::string_view field);

protected:
    explicit IConfigDataTable(std::string name);

    // Runs when a load is complete. A table builds its indexes here, and computes the fields of its records
    // that are no columns.
    virtual void OnDataLoaded() {}

    // ---- What GConfigDataTable tells this class about the records and their list
    struct RecordKind {
        const engine::TypeInfo& type;
        int headerLines;           // how many lines at the start of the text are skipped
        std::string_view comment;  // lines that begin with this text are skipped; if it is empty, none
        void* (*make)(std::size_t count);  // creates an array of records
        void (*free)(void* records);
    };
    virtual RecordKind Kind() const = 0;
    virtual std::size_t Count() const = 0;  // count() returns the same number as an int
    virtual void* At(std::size_t index) const = 0;
    virtual void Put(std::size_t index, void* record) = 0;  // adds the record if `index` is Count()
    virtual void Empty() = 0;                               // removes all records
    // Writes pointers to the records into `memory`, as an array of the type T*. FindRecordsByIndex returns
    // parts of this array.
    virtual void FillList(void* memory, const std::vector<void*>& records) const = 0;

    // The records that have the same key: `count` pointers in `list`, from the position `first` on.
    struct Group {
        void* list = nullptr;  // an array that FillList wrote
        std::size_t first = 0;
        std::size_t count = 0;
    };
    // The group is empty if no record has the key. `forList` only changes the texts of error messages.
    Group Find(std::string_view index, IndexKey key, bool forList) const;
    // Raises the error again, with the record's file and line in the message.
    [[noreturn]] void FailAt(const void* record, const std::exception& error) const;

private:
    struct FieldIndex;
    struct Text;

    void FinishLoad();  // calls OnDataLoaded, and leaves out the records with which it fails
    const FieldIndex* FindIndex(std::string_view field) const;    // null if there is none
    void Read(std::string_view text, const std::string& source);  // adds the records of a text

    mutable std::string name;  // GetName fills this if it is empty
    bool loaded = false;
    bool appending = false;  // whether loads add records, see BeginLoadAppend
    bool emptyOnPurpose = false;
    std::vector<std::unique_ptr<FieldIndex>> indexes;
    // The records of all texts that were ever loaded, and the lists of all indexes. Nothing is removed here,
    // because other code may still use these records and lists.
    std::vector<std::unique_ptr<Text>> texts;
    std::vector<std::unique_ptr<std::byte[]>> lists;
};

// The base of every table. T is the type of its records.
template <class T>
class GConfigDataTable : public IConfigDataTable {
public:
    using List = std::span<T* const>;

    std::vector<T*> records;  // in the order of the file

    auto begin() const { return records.begin(); }
    auto end() const { return records.end(); }

    // The first record with this value in the field `index`, or null.
    T* FindRecordByIndex(std::string_view index, IndexKey key) const {
        const Group group = Find(index, key, /*forList=*/false);
        return group.count ? static_cast<T**>(group.list)[group.first] : nullptr;
    }
    // All records with this value in the field `index`, in the order of the file.
    List FindRecordsByIndex(std::string_view index, IndexKey key) const {
        const Group group = Find(index, key, /*forList=*/true);
        return {static_cast<T**>(group.list) + group.first, group.count};
    }

    // These three functions search by a condition instead of an index. They are slower, because they go
    // through the records one by one.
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

    // Runs `action` for every record. If `action` raises an error, the message gets the record's file and
    // line. When this happens in OnDataLoaded, the record is left out of the table.
    template <class Action>
    void EachRecord(Action action) {
        for (T* record : records) try {
                action(*record);
            } catch (const std::exception& error) {
                FailAt(record, error);
            }
    }
    // Lets each record compute its fields that are no columns.
    void ParseRecords() {
        EachRecord([](T& record) { record.ParseData(); });
    }

private:
    // A record type can define the constants kHeaderLines and kComment, which replace the usual values here.
    RecordKind Kind() const final {
        RecordKind kind{.type = T::DescribedType(),
                        .headerLines = 1,
                        .comment = {},
                        .make = [](std::size_t count) -> void* { return new T[count](); },
                        .free = [](void* array) { delete[] static_cast<T*>(array); }};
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
    void FillList(void* memory, const std::vector<void*>& source) const final {
        T** next = static_cast<T**>(memory);
        for (void* record : source) {
            *next = static_cast<T*>(record);
            ++next;
        }
    }
};

}  // namespace VAzaveziru
