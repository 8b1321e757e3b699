#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace VAzaveziru {

class IConfigDataTable;
class ConfigSlotBase;

using ConfigSlots = std::vector<ConfigSlotBase*>;

struct NoFile {};  // in the place of a path: the table has no file, and its look-ups find nothing

// How a slot gets a table of a type that it knows only by name. CONFIG_TABLE fills it in.
struct NewConfigTable {
    std::unique_ptr<IConfigDataTable> table;
    void* typedTable = nullptr;  // the same table as its own type
};
template <class Table>
inline NewConfigTable (*makeConfigTable)() = nullptr;
template <class Table>
struct ConfigTableMaker {
    ConfigTableMaker() {
        makeConfigTable<Table> = [] {
            auto table = std::make_unique<Table>();
            Table* const typedTable = table.get();
            return NewConfigTable{std::move(table), typedTable};
        };
    }
};

// What slots of all tables have in common.
class ConfigSlotBase {
public:
    ConfigSlotBase(const ConfigSlotBase&) = delete;
    ConfigSlotBase& operator=(const ConfigSlotBase&) = delete;

    const std::string& Name() const { return name; }
    const std::string& Path() const { return path; }  // empty when the slot reads no file by itself
    bool HasType() const { return *make; }

    IConfigDataTable* Table() const { return table; }  // as it is: reads nothing
    IConfigDataTable* LoadTable();                     // reads the file when there is no table yet
    IConfigDataTable& NewTable();                      // puts an empty one into the slot
    void Drop();                                       // the next read loads afresh
    // Puts a new table with this text into the slot. After an error the slot holds what it held before.
    void Replace(const std::optional<std::string>& text, const std::string& source);

protected:
    using Maker = NewConfigTable (*)();

    explicit ConfigSlotBase(const Maker* make) : make(make) {}
    ConfigSlotBase(const Maker* make, ConfigSlots& all, const char* name, const char* path, bool hasNoFile);
    ~ConfigSlotBase() = default;

    IConfigDataTable* table = nullptr;
    void* typedTable = nullptr;

private:
    const Maker* make;
    std::string name;
    std::string path;
    bool hasNoFile = false;
};

// A place that holds one table, or none. The table of a path is read from its file when it is first asked
// for:
//     ConfigSlot<class ConfigCurrency> configCurrency{slots, "_configCurrency", "Config/ConfigCurrency"};
//     configCurrency()->GetRecordById(id)
// Tables, and with them their records, live until the run ends, also when the slot has long dropped them.
template <class T>
class ConfigSlot : public ConfigSlotBase {
public:
    ConfigSlot() : ConfigSlotBase(&makeConfigTable<T>) {}
    ConfigSlot(ConfigSlots& all, const char* name, const char* path = "")
        : ConfigSlotBase(&makeConfigTable<T>, all, name, path, false) {}
    ConfigSlot(ConfigSlots& all, const char* name, NoFile)
        : ConfigSlotBase(&makeConfigTable<T>, all, name, "", true) {}

    T* operator()() {
        if (!typedTable) LoadTable();
        return static_cast<T*>(typedTable);
    }
    T* Get() const { return static_cast<T*>(typedTable); }  // as it is: reads nothing

    // The table, or nothing, must live as long as the run; those that came out of a slot do.
    void Set(T* next) {
        table = next;
        typedTable = next;
    }
};

}  // namespace VAzaveziru

// Beside the code of a table's class: lets slots make such tables.
#define CONFIG_TABLE(TABLE) static const ::VAzaveziru::ConfigTableMaker<TABLE> TABLE##Maker;
