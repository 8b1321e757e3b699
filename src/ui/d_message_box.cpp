#include "ui/d_message_box.h"

#include "engine/scene/template.h"

namespace Orvale {

DESCRIBE(DMessageBox, txtTitle, txtCaption, GroupYesNo, btnExit, OnBtnBack, OnBtnYes, OnBtnNo)

engine::Ref<DMessageBox> DMessageBox::instance() {
    static engine::Ref<DMessageBox> box;  // ends with its run, as all objects do
    if (!box) {
        const auto object = engine::Template::Named("UI/DMessageBox")->Clone();
        object->Persist();
        box = object->Get<DMessageBox>();
        box->Hide();
    }
    return box;
}

void DMessageBox::Show(DMessageType, std::string_view title, std::string_view caption, Action yesAction,
                       Action noAction, engine::Align, bool, bool) {
    YesAction.Clear();
    NoAction.Clear();
    if (yesAction) YesAction.Add(yesAction);
    if (noAction) NoAction.Add(noAction);
    txtTitle->SetText(title);
    txtCaption->SetText(caption);
    Object().SetActive(isShowing = true);
}
void DMessageBox::Hide() { Object().SetActive(isShowing = false); }
void DMessageBox::OnBtnBack() { Hide(); }
void DMessageBox::OnBtnYes() { YesAction.Raise(); }

}  // namespace Orvale
