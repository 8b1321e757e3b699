#include "config/tables/screens/config_bad_words.h"

namespace Orvale {

DESCRIBE(ConfigBadWordsRecord, restriction)
CONFIG_TABLE(ConfigBadWords)

}  // namespace Orvale
