#include "engine/services/test_store_sheet.h"

#include "engine/services/service_panel.h"
#include "engine/text/currency.h"

namespace engine {

DESCRIBE(TestStoreSheet, product, price)

void TestStoreSheet::Show(const StoreProduct& sold, std::function<void(bool)> onEnd) {
    constexpr int kBuy = 1;  // the answer of the page's button "Buy"
    const auto panel = ServicePanel::Open("UI/Services/TestStore",
                                          [onEnd = std::move(onEnd)](int answer) { onEnd(answer == kBuy); });
    const auto sheet = panel->Page()->GetBelow<TestStoreSheet>();
    sheet->product->SetText(sold.name());
    sheet->price->SetText(FormatCurrency(sold.price, sold.currency));
}

}  // namespace engine
