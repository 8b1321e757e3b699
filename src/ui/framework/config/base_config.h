#pragma once

#include <algorithm>

#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/scene/asset.h"
#include "ui/framework/user_context.h"

namespace PimLibs {

class ABTestingInfoData;
struct ABTestingInfo;

std::int64_t VersionNumber(std::string_view text);  // 2013005 for "2.13.5"

// The rows of a table can come from several files: the main source, and "child" sources, each of which adds
// some rows. A ChildIndexInfo says where the rows of one child source are: there are `Total` of them, from
// the row `Index` on.
struct ChildIndexInfo {
    DESCRIBED_RECORD()
    std::string Name;
    int Index = 0, Total = 0;
};

// The base of the framework's configuration tables. Other code sees the table through ConfigTable below.
class BaseConfig : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    virtual const engine::TypeInfo* DataType() const { return nullptr; }  // the type of a row
    // SetData replaces all rows, and MergeData only those of the child source with this name. Neither builds
    // the maps by which rows are found (ConfigTable::Index).
    virtual void SetData(const engine::Value::List&) {}
    virtual void MergeData(const engine::Value::List&, const std::string&) {}
    // One table of each type is shared: Instance() returns it. Singleton makes this table the shared one, and
    // Merge adds its rows to the shared one.
    virtual void Singleton() {}
    virtual void Merge() {}
    virtual void Register() {}  // stores the table as a property in the UserContext

    // ---- A/B tests
    static std::int64_t CurrentVersion();  // the game's version, as a number
    static void NeedToReloadConfig();      // the next call of ABTestingInfo loads the list again
    static engine::Ref<ABTestingInfoData> ABTestingInfo();  // the list of tests; may be absent
    // The test to which the table belongs, or null if it is not tested. The type has its namespace here,
    // because ABTestingInfo is also the name of a function of this class.
    static const PimLibs::ABTestingInfo* GetABTestingInfo(const std::string& table);
    static bool IsABTestingConfig(const std::string& table) { return GetABTestingInfo(table); }
    static std::vector<std::string> GetABTestingVariants(const std::string& table);

    std::int64_t ChangeVersion = 1'000'000;     // the version of the content, as a number: 1.0.0
    std::string DataSource;                     // the name of the main source
    std::vector<std::string> DataSourceChilds;  // the names of the child sources
    std::vector<ChildIndexInfo> DataSourceChildIndex;

protected:
    // Notes that a child source now has `total` rows; the whole table has `rowCount`. Returns the index at
    // which these rows belong, and how many old rows of the source they replace.
    std::pair<int, int> PlaceChild(const std::string& child, int total, int rowCount);
};

// A table with rows of a certain type. `Table` is the class that derives from this one.
template <class Table, class Row>
class ConfigTable : public BaseConfig {
public:
    // The shared table. This is the built-in table, unless Singleton was called for another table. Absent if
    // there is neither.
    static engine::Ref<Table> Instance() {
        if (!*instance)
            if (const auto table = engine::Assets::Load<Table>("Configs/" + Table::DescribedType().name)) {
                table->Singleton();
                table->Register();
            }
        return *instance;
    }

    const engine::TypeInfo* DataType() const override { return &Row::DescribedType(); }
    void SetData(std::vector<Row> next) { rows = std::move(next); }
    void SetData(const engine::Value::List& next) override { SetData(RowsOf(next)); }
    void MergeData(const std::vector<Row>& next, const std::string& child) {
        const auto [index, oldTotal] =
            PlaceChild(child, static_cast<int>(next.size()), static_cast<int>(rows.size()));
        const auto place = rows.erase(rows.begin() + index, rows.begin() + index + oldTotal);
        rows.insert(place, next.begin(), next.end());
    }
    void MergeData(const engine::Value::List& next, const std::string& child) override {
        MergeData(RowsOf(next), child);
    }

    void Singleton() override {
        if (*instance) engine::log::Info("Override singleton!!!!!!!!");
        instance = static_cast<Table*>(this);
    }
    void Register() override { ContextProperty<engine::Ref<Table>>().SetValue(static_cast<Table*>(this)); }
    void Merge() override {
        if (*instance) (*instance)->Merge(*this);
    }
    // Adds the rows of the other table that this one doesn't have. A table of another type is ignored.
    void Merge(const BaseConfig& other) {
        const auto* table = dynamic_cast<const Table*>(&other);
        if (!table || table == this) return;
        for (const Row& row : table->rows)
            if (!Orvale::IsOneOf(row, rows)) rows.push_back(row);
        Merged();
    }

    template <class Predicate>
    std::vector<Row> Query(const Predicate& predicate) const {
        std::vector<Row> found;
        std::ranges::copy_if(rows, std::back_inserter(found), predicate);
        return found;
    }

    std::vector<Row> rows;

protected:
    virtual void Index() = 0;           // builds the maps by which rows are found
    virtual void Merged() { Index(); }  // called after rows were added
    bool Load() override {              // reads the table's file, and builds the maps
        if (!BaseConfig::Load()) return false;
        Index();
        return true;
    }

private:
    static std::vector<Row> RowsOf(const engine::Value::List& data) {
        std::vector<Row> read;
        engine::detail::Read(read, data, /*finder=*/nullptr);  // raises an error for references to objects
        return read;
    }

    static inline engine::PerRun<engine::Ref<Table>> instance;
};

}  // namespace PimLibs
