#pragma once

// The store's name of a product, such as PRODUCT("promo.gundeal"). A macro, so that it stays a literal.
#define PRODUCT(name) "com.pellix.blazmora.vovadez." name
