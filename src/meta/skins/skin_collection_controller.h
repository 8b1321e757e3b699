#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace Orvale {

struct ConfigSkinCollectionRecord;

// Sets of skins that add power for good once they are complete and claimed. It stands in the first scene.
class SkinCollectionController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr const char* PREF_KEY = "skin_activated";
    static inline engine::Ref<SkinCollectionController> Instance;

    void Load();            // after the save record, and before the power
    void SaveData() const;  // for DSystem::SaveGameLocal, which flushes
    static std::string GetListSkinActivated();
    static void SetListSkinActivated(const std::string& text);  // of a backup; counts from the next start

    bool IsUnlocked() const;
    bool IsActivated(int id) const;
    // He has all its skins, and their guns.
    static bool IsComplete(const ConfigSkinCollectionRecord& collection);
    bool CanClaim(const ConfigSkinCollectionRecord& collection) const;
    bool ClaimSkinCombo(int id);

    static void CheckCollections();  // after guns or skins were granted
    void CheckCompletedSkinCollection();
    bool HaveCompletedSkinCollection() const;

    float TotalBonus() const;  // a share; 0 in the short-time event's space
    static float GetTotalBonus(std::string_view stored);
    static bool IsUnlockSkinBenelli();
    static bool IsUnlockSkinAK47();

    std::vector<int> ListSkinActivated;  // in the order of their claims
    engine::Event<> ListSkinActivatedChange;

private:
    void OnCreate() override;

    bool isLoaded = false, HaveCompleted = false, CheckUnlock = false;
};

}  // namespace Orvale
