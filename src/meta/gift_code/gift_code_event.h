#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/text/text.h"
#include "engine/ui/widgets.h"
#include "ui/gift_reward_data.h"
#include "ui/view.h"

class ClaimRedeemCodeResponse;

namespace Orvale {

// The player types a code, and gets what the game server gives for it. Code and gifts are stored in one step
// when they arrive, and the gifts are struck in the step that grants them: whoever closes the game in between
// finds them by typing the code again.
class GiftCodeEvent : public View {
    DESCRIBED(View)
public:
    using Gifts = std::vector<GiftRewardData>;
    using Cache = std::map<std::string, Gifts>;

    static Cache CacheGiftCode();                                // not granted yet, by code
    static Gifts ConvertToGiftData(const std::string& rewards);  // of the server's answer

private:
    void Render(UIState*) override;
    void OnInput() { btnOK->SetInteractable(!engine::Trim(inputField->Text()).empty()); }
    void OnPaste();
    void BtnOKClick();
    void BtnCancelClick();
    void HideMe();

    static void OnAnswer(const std::string& code, int result, const ClaimRedeemCodeResponse& answer);
    static void ShowGifts(const std::string& code, const Gifts& gifts);

    engine::Ref<engine::TextField> inputField;
    engine::Ref<engine::Button> btnOK;
};

}  // namespace Orvale
