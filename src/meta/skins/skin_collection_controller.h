#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/component.h"

namespace Orvale {

struct ConfigSkinCollectionRecord;

// Skin collections are sets of skins that belong together. When the player owns all skins of a collection and
// their guns, he can claim it. From then on ("activated" in the code) it adds to his power. This component is
// in the first scene, and stays while the game runs.
class SkinCollectionController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr const char* PREF_KEY = "skin_activated";  // in the settings store
    static inline engine::Ref<SkinCollectionController> Instance;

    void Load();            // needs the player's skins, and must run before his power is calculated
    void SaveData() const;  // doesn't flush: DSystem::SaveGameLocal does that
    static std::string GetListSkinActivated();  // as stored: "3|7|"
    // Stores the list of a backup that is restored. The game reads it at its next start.
    static void SetListSkinActivated(const std::string& text);

    bool IsUnlocked() const;  // whether the player has reached this feature
    bool IsActivated(int id) const;
    // Whether the player owns all skins of the collection, and their guns.
    static bool IsComplete(const ConfigSkinCollectionRecord& collection);
    bool CanClaim(const ConfigSkinCollectionRecord& collection) const;
    bool ClaimSkinCombo(int id);  // claims the collection; false if the player can't

    static void CheckCollections();            // call this after the player has got guns or skins
    void CheckCompletedSkinCollection();       // updates what HaveCompletedSkinCollection returns
    bool HaveCompletedSkinCollection() const;  // whether the player can claim a collection now

    // What all claimed collections add to the power: 0.05 for 5 %. Always 0 in the short-time event (the
    // Outbreak).
    float TotalBonus() const;
    static float GetTotalBonus(std::string_view stored);  // of a list as it is stored, even in the Outbreak
    // Whether the player has killed enough enemies with a gun for one of its skins: skin 10 of the XM1014,
    // and skin 4 of the AK47. Nothing in the game calls these functions.
    static bool IsUnlockSkinBenelli();
    static bool IsUnlockSkinAK47();

    std::vector<int> ListSkinActivated;  // ids of collections, in the order in which they were claimed
    engine::Event<> ListSkinActivatedChange;

private:
    void OnCreate() override;

    bool isLoaded = false;
    bool HaveCompleted = false;  // see HaveCompletedSkinCollection
    bool CheckUnlock = false;  // whether the player has claimed a collection, or could claim one in this run
};

}  // namespace Orvale
