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

// Where the rows of a child source lie in its table.
struct ChildIndexInfo {
    DESCRIBED_RECORD()
    std::string Name;
    int Index = 0, Total = 0;
};

// A table of the framework's own configuration.
class BaseConfig : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    virtual const engine::TypeInfo* DataType() const { return nullptr; }       // of a row
    virtual void SetData(const engine::Value::List&) {}                        // all rows anew
    virtual void MergeData(const engine::Value::List&, const std::string&) {}  // those of a child source
    virtual void Singleton() {}  // it becomes the one that everybody uses
    virtual void Register() {}   // in the user's context
    virtual void Merge() {}      // into the one that everybody uses

    // The test whose variants say which content a player has. It comes with the program; a bundle may bring a
    // newer one, but none that is meant for a later version of the program.
    static std::int64_t CurrentVersion();
    static void NeedToReloadConfig();
    static engine::Ref<ABTestingInfoData> ABTestingInfo();
    static const PimLibs::ABTestingInfo* GetABTestingInfo(const std::string& table);  // none: not under test
    static bool IsABTestingConfig(const std::string& table) { return GetABTestingInfo(table); }
    static std::vector<std::string> GetABTestingVariants(const std::string& table);

    std::int64_t ChangeVersion = 1'000'000;
    std::string DataSource;
    std::vector<std::string> DataSourceChilds;
    std::vector<ChildIndexInfo> DataSourceChildIndex;

protected:
    // Notes that a child source has so many rows now. Tells where they go, and how many old ones they
    // replace.
    std::pair<int, int> PlaceChild(const std::string& child, int total, int rowCount);
};

template <class Table, class Row>
class ConfigTable : public BaseConfig {
public:
    // The table that everybody uses: the built-in one, unless another has taken its place.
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
        const auto [index, old] =
            PlaceChild(child, static_cast<int>(next.size()), static_cast<int>(rows.size()));
        const auto place = rows.erase(rows.begin() + index, rows.begin() + index + old);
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
    void Merge(const BaseConfig& other) {  // a table of another kind changes nothing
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
    virtual void Index() = 0;  // the maps that find rows
    virtual void Merged() { Index(); }
    bool Load() override {
        if (!BaseConfig::Load()) return false;
        Index();
        return true;
    }

private:
    static std::vector<Row> RowsOf(const engine::Value::List& data) {
        std::vector<Row> all;
        engine::detail::Read(all, data, nullptr);
        return all;
    }

    static inline engine::PerRun<engine::Ref<Table>> instance;
};

}  // namespace PimLibs
