#include "ui/screens/map/flows/bank_flow.h"

namespace Orvale {

DESCRIBE(BankFlow)

}  // namespace Orvale
