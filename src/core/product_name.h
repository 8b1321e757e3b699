#pragma once

// The id under which the platform's store knows a product, such as PRODUCT("promo.gundeal"). This is a macro
// because the compiler can only join string literals.
#define PRODUCT(name) "com.pellix.blazmora.vovadez." name
