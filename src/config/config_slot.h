#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace VAzaveziru {

class IConfigDataTable;
class ConfigSlotBase;

using ConfigSlots = std::vector<ConfigSlotBase*>;

// Stands in the place of a path for a table that has no file. The table is then empty on purpose, and
// look-ups in it find nothing.
struct NoFile {};

// ---- How a slot creates its table
// config_manager.h only declares the classes of the tables, so that it needs no other headers. A slot
// therefore can't create its table itself. Instead, the slot calls makeConfigTable<Table>, a pointer to a
// function. The macro CONFIG_TABLE in the table's source file sets this pointer when the program starts.
struct NewConfigTable {
    std::unique_ptr<IConfigDataTable> table;
    // The same table, as a pointer to its own class. A slot can't get this pointer from `table` by a cast,
    // because the class is only declared there.
    void* typedTable = nullptr;
};
template <class Table>
inline NewConfigTable (*makeConfigTable)() = nullptr;
template <class Table>
struct ConfigTableMaker {
    ConfigTableMaker() {  // sets makeConfigTable<Table>
        makeConfigTable<Table> = [] {
            auto table = std::make_unique<Table>();
            Table* const typedTable = table.get();
            return NewConfigTable{std::move(table), typedTable};
        };
    }
};

// The part of a slot that is the same for all tables. See ConfigSlot below.
class ConfigSlotBase {
public:
    ConfigSlotBase(const ConfigSlotBase&) = delete;
    ConfigSlotBase& operator=(const ConfigSlotBase&) = delete;

    const std::string& Name() const { return name; }
    const std::string& Path() const { return path; }  // empty if the slot reads no file by itself
    bool HasType() const { return *make; }            // whether a source file has the table's CONFIG_TABLE

    IConfigDataTable* Table() const { return table; }  // null if no table has been loaded
    // Returns the table, and reads its file first if there is no table yet. The result is null if the slot is
    // empty and was created without a path and without NoFile.
    IConfigDataTable* LoadTable();
    IConfigDataTable& NewTable();  // puts an empty table into the slot
    void Drop();                   // empties the slot; the next use reads the file again
    // Puts a new table with this text into the slot. If the text is wrong, the slot keeps its old table.
    void Replace(const std::optional<std::string>& text, const std::string& source);

protected:
    using Maker = NewConfigTable (*)();

    explicit ConfigSlotBase(const Maker* make) : make(make) {}
    ConfigSlotBase(const Maker* make, ConfigSlots& all, const char* name, const char* path, bool hasNoFile);
    ~ConfigSlotBase() = default;

    IConfigDataTable* table = nullptr;
    void* typedTable = nullptr;  // the same table, see NewConfigTable

private:
    const Maker* make;  // the address of makeConfigTable<T>, which may be set later than this slot is created
    std::string name;
    std::string path;
    bool hasNoFile = false;  // whether the slot was created with NoFile
};

// A slot holds one table, or none. If the slot has a path, it reads the table's file when the table is first
// needed:
//     ConfigSlot<class ConfigCurrency> configCurrency{slots, "_configCurrency", "Config/ConfigCurrency"};
//     configCurrency()->GetRecordById(id)
// Tables and their records exist until the run of the game ends (see engine::PerRun), even after their slot
// has dropped them. So code may keep pointers to records.
template <class T>
class ConfigSlot : public ConfigSlotBase {
public:
    // A slot without a name and a path, for example a local variable. Other code fills it.
    ConfigSlot() : ConfigSlotBase(&makeConfigTable<T>) {}
    // These two also add the slot to the list `all`.
    ConfigSlot(ConfigSlots& all, const char* name, const char* path = "")
        : ConfigSlotBase(&makeConfigTable<T>, all, name, path, /*hasNoFile=*/false) {}
    ConfigSlot(ConfigSlots& all, const char* name, NoFile)
        : ConfigSlotBase(&makeConfigTable<T>, all, name, "", /*hasNoFile=*/true) {}

    // The table. A slot without a path gives null until other code has filled it. With NoFile, the slot
    // creates an empty table instead.
    T* operator()() {
        if (!typedTable) LoadTable();
        return static_cast<T*>(typedTable);
    }
    T* Get() const { return static_cast<T*>(typedTable); }  // reads no file; null if no table has been loaded

    // Puts in a table that exists until the run ends, such as one from another slot. Null empties the slot.
    void Set(T* next) {
        table = next;
        typedTable = next;
    }
};

}  // namespace VAzaveziru

// Stands in the source file of each table's class. Without this line, slots can't create the table.
#define CONFIG_TABLE(TABLE) static const ::VAzaveziru::ConfigTableMaker<TABLE> TABLE##Maker;
