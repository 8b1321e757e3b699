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

// Texts and lists of texts, each with a key. GetValue and GetListValue return an empty text or list for an
// unknown key; GetData and GetList return null.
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

// The entry of one view. Its texts are the paths of the views to which it leads, with the keys "back",
// "next", "top", "background" and other names for View::Result. Its lists are scripts, with the keys
// "OnInit", "OnBack" and "OnDispose".
struct ViewData : KeyedData {
    DESCRIBED_RECORD()
    std::string Name, Path;
    bool CanBack = true;  // whether View::GoBack may leave this view
};

// The flow table: an asset with an entry for each view. The view manager opens the start view first.
class ViewFlowData : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    ViewData* GetView(std::string_view name);          // null if there is no such entry
    ViewData& CreateGetView(const std::string& name);  // makes the entry if it is missing
    int GetNumView() const { return static_cast<int>(views.size()); }
    ViewData& GetViewByID(int index) { return views.at(index); }
    const std::string& GetStartView() const { return startView; }
    ViewLayerType GetStartLayerType() const { return startLayerType; }
    void StartView(std::string path) { startView = std::move(path); }  // only sets the path; opens nothing
    void ClearAllData();

private:
    std::string startView;  // a template's path, or empty for none
    ViewLayerType startLayerType = ViewLayerType::Main;
    std::vector<ViewData> views;
};

}  // namespace PimLibs::UI::NodeData
