#pragma once

#include <vector>

#include "engine/record/fields.h"
#include "net/protocol.h"

// The pets of the first tutorial: commands 2022 to 2026.

struct TutoPetInfo {
    int sidx = 0;  // a row of TutoPet
    int STRJ = 0, AGIJ = 0, ITLJ = 0, DEFJ = 0, CONJ = 0;
    FIELDS(TutoPetInfo, sidx, STRJ, AGIJ, ITLJ, DEFJ, CONJ)
};
constexpr size_t MOST_TUTO_PETS = 5;  // that are kept

struct P_GET_TUTO_TAMING_LIST {
    static constexpr auto cmd = HttpProtocol::P_GET_TUTO_TAMING_LIST;
};
struct P_GET_TUTO_TAMING_LIST_RESULT {
    std::vector<TutoPetInfo> pets = {};  // kept so far
    FIELDS(P_GET_TUTO_TAMING_LIST_RESULT, pets)
};

struct P_SET_ADD_TUTO_PET {
    static constexpr auto cmd = HttpProtocol::P_SET_ADD_TUTO_PET;
};
struct P_SET_ADD_TUTO_PET_RESULT {
    std::vector<TutoPetInfo> pets_list = {};
    FIELDS(P_SET_ADD_TUTO_PET_RESULT, pets_list)
};

// The server makes the chosen one the player's own: the next P_PET_LIST has it.
struct P_SET_SEL_TUTOPET {
    static constexpr auto cmd = HttpProtocol::P_SET_SEL_TUTOPET;
    int sel_idx = 0;  // place in the kept list, from 0
    FIELDS(P_SET_SEL_TUTOPET, sel_idx)
};
struct P_SET_SEL_TUTOPET_RESLUT {};

struct P_SET_CHANGE_TUTO_PET {
    static constexpr auto cmd = HttpProtocol::P_SET_CHANGE_TUTO_PET;
    int sel_idx = 0;
    FIELDS(P_SET_CHANGE_TUTO_PET, sel_idx)
};
struct P_SET_CHANGE_TUTO_PET_RESULT : P_SET_ADD_TUTO_PET_RESULT {};

struct P_SET_TEMP_TUTO_PET {
    static constexpr auto cmd = HttpProtocol::P_SET_TEMP_TUTO_PET;
    int pet_sidx = 0;  // a row of TutoPet
    FIELDS(P_SET_TEMP_TUTO_PET, pet_sidx)
};
struct P_SET_TEMP_TUTO_PET_RESLUT {
    TutoPetInfo temp_info = {};
    FIELDS(P_SET_TEMP_TUTO_PET_RESLUT, temp_info)
};
