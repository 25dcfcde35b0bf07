#pragma once

#include <string_view>

#include "core/global/global_data.h"

// Players whom everybody meets, named in the language of the game server.
struct PersonName {
    const char *korean, *global;

    const char* On(std::string_view server) const {
        return server == Data::GlobalData::KOREA_SERVER_NAME ? korean : global;
    }
};
inline constexpr PersonName MARU{"마루", "Maru"}, HAZEL{"개암", "Hazel"}, CHORONG{"초롱", "Chorong"},
    BRAMBLE{"덤불", "Bramble"};
