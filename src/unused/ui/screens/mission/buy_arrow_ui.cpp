/*
 * Names the dialog's parts and its two handlers, whose bodies are empty.
 */
#include "unused/ui/screens/mission/buy_arrow_ui.h"

namespace Orvale {

DESCRIBE(BuyArrowUI, go_convertTicket, go_buyTicket, lbl_title, lbl_content, lbl_ticketInfo, lbl_price,
         lbl_amount, BtnClick_OK, BtnClick_Cancel)

}  // namespace Orvale
