/*
 * Describes the table name and the generate method, whose body is empty.
 */
#include "unused/config/config_generator.h"

#include "engine/core/describe.h"

namespace Orvale {

DESCRIBE(ConfigGenerator, configName, GenerateNewConfig)

}  // namespace Orvale
