#pragma once

#include "engine/scene/asset.h"
#include "ui/framework/view_types.h"

namespace PimLibs::UI::NodeData {

struct KeyValueData {
    DESCRIBED_RECORD()
    std::string Key, Value;
};

struct KeyListData {
    DESCRIBED_RECORD()
    std::string Key;
    std::vector<std::string> Value;
};

// Named texts and lists. One that is missing reads as empty.
struct KeyedData {
    std::vector<KeyValueData> KeyData;
    std::vector<KeyListData> KeyList;

    const KeyValueData* GetData(std::string_view key) const;
    const KeyListData* GetList(std::string_view key) const;
    std::string GetValue(std::string_view key) const;
    std::vector<std::string> GetListValue(std::string_view key) const;
    void SetData(const std::string& key, std::string value);
    void SetList(const std::string& key, std::vector<std::string> list);
    void ClearAllData();
};

// Where one view leads ("back", "next", "top", "background", results), and which scripts it runs ("OnInit",
// "OnBack", "OnDispose").
struct ViewData : KeyedData {
    DESCRIBED_RECORD()
    std::string Name, Path;
    bool CanBack = true;
};

// The way through the views as data, and the view that the view manager starts with.
class ViewFlowData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    ViewData* GetView(std::string_view name);
    ViewData& CreateGetView(const std::string& name);
    int GetNumView() const { return static_cast<int>(views.size()); }
    ViewData& GetViewByID(int index) { return views.at(index); }
    const std::string& GetStartView() const { return startView; }
    ViewLayerType GetStartLayerType() const { return startLayerType; }
    void StartView(std::string path) { startView = std::move(path); }
    void ClearAllData();

private:
    std::string startView;
    ViewLayerType startLayerType = ViewLayerType::Main;
    std::vector<ViewData> views;
};

}  // namespace PimLibs::UI::NodeData
