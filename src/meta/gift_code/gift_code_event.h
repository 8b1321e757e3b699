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

// In this popup the player types a gift code, and gets what the game server gives for it. The code and its
// gifts are saved as soon as the server has answered. The saved gifts are deleted when the player gets
// them. So if the game is closed in between, the player can type the code again and still gets his gifts.
class GiftCodeEvent : public View {
    DESCRIBED(View)
public:
    using Gifts = std::vector<GiftRewardData>;
    using Cache = std::map<std::string, Gifts>;

    static Cache CacheGiftCode();  // for each code, the gifts that the player has not got yet
    static Gifts ConvertToGiftData(const std::string& rewards);  // reads the JSON of the server's answer

private:
    void Render(UIState*) override;
    void OnInput() { btnOK->SetInteractable(!engine::Trim(inputField->Text()).empty()); }
    void OnPaste();
    void BtnOKClick();
    void BtnCancelClick();
    void HideMe();

    // `result` is HttpCommands::kAnswered if the server has answered.
    static void OnAnswer(const std::string& code, int result, const ClaimRedeemCodeResponse& answer);
    static void ShowGifts(const std::string& code, const Gifts& gifts);

    engine::Ref<engine::TextField> inputField;
    engine::Ref<engine::Button> btnOK;
};

}  // namespace Orvale
