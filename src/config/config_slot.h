#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace VAzaveziru {

class IConfigDataTable;
class ConfigSlotBase;

using ConfigSlots = std::vector<ConfigSlotBase*>;

struct MadeEmpty {};  // in the place of a path: the table has no file, and its look-ups find nothing

// How a slot gets a table of a type that it knows only by name. CONFIG_TABLE fills it in.
struct NewConfigTable {
    std::unique_ptr<IConfigDataTable> table;
    void* exact = nullptr;  // the same table as its own type
};
template <class Table>
inline NewConfigTable (*makeConfigTable)() = nullptr;
template <class Table>
struct ConfigTableMaker {
    ConfigTableMaker() {
        makeConfigTable<Table> = [] {
            auto table = std::make_unique<Table>();
            Table* const exact = table.get();
            return NewConfigTable{std::move(table), exact};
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
    ConfigSlotBase(const Maker* make, ConfigSlots& all, const char* name, const char* path, bool madeEmpty);
    ~ConfigSlotBase() = default;

    IConfigDataTable* table = nullptr;
    void* exact = nullptr;

private:
    const Maker* make;
    std::string name;
    std::string path;
    bool madeEmpty = false;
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
    ConfigSlot(ConfigSlots& all, const char* name, MadeEmpty)
        : ConfigSlotBase(&makeConfigTable<T>, all, name, "", true) {}

    T* operator()() {
        if (!exact) LoadTable();
        return static_cast<T*>(exact);
    }
    T* Get() const { return static_cast<T*>(exact); }  // as it is: reads nothing

    // The table, or nothing, must live as long as the run; those that came out of a slot do.
    void Set(T* next) {
        table = next;
        exact = next;
    }
};

}  // namespace VAzaveziru

// Beside the code of a table's class: lets slots make such tables.
#define CONFIG_TABLE(TABLE) static const ::VAzaveziru::ConfigTableMaker<TABLE> TABLE##Maker;
