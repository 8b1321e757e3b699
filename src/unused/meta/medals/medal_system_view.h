/*
 * Declares a view whose rows, records and selected index have to agree: a row's place in the list
 * is also its record's place in the vector.
 */
#pragma once

#include <vector>

#include "engine/ui/list_of.h"
#include "engine/ui/widgets.h"
#include "ui/actions/gear_actions.h"
#include "ui/view.h"

namespace Orvale {

class MedalDetailCrtl;
class MedalItemCtrl;
struct MedalRecord;

// The list of medals, and the details of one. Nothing opens it, nor gives it medals.
class MedalSystemView : public View {
    DESCRIBED(View)
public:
    void SetMedals(std::vector<MedalRecord*> records);
    void PreRender() override;
    void Show() override;
    void Hide() override;
    std::string GetBackWarning() const override;

private:
    void OnSceneStart() override;
    void OnDestroy() override;
    void Dispatch(const MedalSystemUIActionEvent& event);
    void MedalSystemEventHandler(MedalSystemUIAction action, const std::string& query);
    void ShowHelp() {}
    // Checks against the rows and not the records, so it relies on SetMedals building one row for
    // each record.
    bool IsMedal(int index) const { return index >= 0 && index < _medalItems.Count(); }
    void Select(int index);
    void RefreshItem(int index);
    void ShowDetails();
    void PlayEffectOf(int medalId);

    engine::ListOf<MedalItemCtrl> _medalItems;
    engine::Ref<MedalDetailCrtl> _medalDetails;
    engine::Ref<engine::Button> _btnHelp;
    // Not owned. Whoever calls SetMedals must keep the records alive while rows or details can
    // still be refreshed.
    std::vector<MedalRecord*> _lsMedalRecord;
    int _curIndex = 0;
};

}  // namespace Orvale
