#pragma once

#include "core/global/global_data.h"

// What the server's clock shows; the beginning of time while there is no global data.
inline DateTime ServerNow() {
    const auto* global = Data::GlobalData::Instance();
    return global ? global->GetServerTime() : DateTime();
}
