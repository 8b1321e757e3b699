#include "ui/d_message_box.h"

#include "engine/scene/template.h"
#include "engine/text/text.h"

namespace Orvale {

DESCRIBE(DMessageBox, txtTitle, txtCaption, GroupYesNo, btnExit, OnBtnBack, OnBtnYes, OnBtnNo)

const engine::Ref<DMessageBox>& DMessageBox::instance() {
    static engine::Ref<DMessageBox> box;  // ends with its run, as all objects do
    if (!box) {
        const auto object = engine::Template::Named("UI/DMessageBox")->Clone();
        object->Persist();
        box = object->Get<DMessageBox>();
        box->Hide();
    }
    return box;
}

void DMessageBox::Show(DMessageType type, std::string_view title, std::string_view caption, Action yesAction,
                       Action noAction, engine::Align textAnchor, bool, bool showCloseBtn) {
    YesAction = std::move(yesAction);
    NoAction = std::move(noAction);
    txtTitle->SetText(engine::ToUpper(title));
    txtCaption->SetText(caption);
    txtCaption->SetAlign(textAnchor);
    GroupYesNo->SetActive(type == DMessageType::Question);
    btnExit->SetActive(showCloseBtn);
    Object().SetActive(true);
}

void DMessageBox::OnBtnYes() {
    if (const Action action = YesAction) action();
}

void DMessageBox::OnBtnNo() {
    if (const Action action = NoAction) action();
}

}  // namespace Orvale
