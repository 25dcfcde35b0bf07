#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

#include "core/kinds.h"
#include "engine/record/fields.h"

// A character: currencies, looks, level and stats. Always sent whole.
struct P_USER_GET_USER_INFO_RESULT_INFO {
    int64_t cidx = 0;
    std::string uuid;
    std::string name;
    int sex = 0;
    int hairstyle = 0;
    int haircolor = 0;
    int diamond = 0;
    int cristal1 = 0, cristal2 = 0;  // shown and spent as one amount
    int64_t gold = 0;
    int64_t contribute_point = 0;
    int action_point = 0;
    int social_point = 0;
    int lv = 0;
    int64_t exp = 0;
    int guild_skill_point = 0;
    int guild_skill_point_acc = 0;
    int guild_skill_point_used = 0;
    int last_game_event = 0;
    int save_states_up = 0;                           // unspent stat points
    int STR = 0, ITL = 0, CON = 0, AGI = 0, DEF = 0;  // whole points
    int max_hp = 0, max_mp = 0;
    int foodfull = 0;
    int pvp_ticket = 0;
    int honor = 0;
    int incubator = 0;
    int blacksmith_shop_slot = 0;
    int logout_time = 0;
    int food_full_timer = 0;
    int pvp_ticket_timer = 0;  // server time of the last refill
    int64_t main_pet_idx = 0;
    int tutorial_proc = 0;  // what P_USER_SET_TUTORIAL told last; 99999 ends the guide
    int device_type = 0;
    int link_type = 0;
    int login_cnt = 0;
    int stage = 0;
    int chat_channel = 0;
    int is_bot = 0;
    int reg_status = 0;  // 0 no character yet, 1 ready
    std::string reg_date;
    FIELDS(P_USER_GET_USER_INFO_RESULT_INFO, cidx, uuid, name, sex, hairstyle, haircolor, diamond, cristal1,
           cristal2, gold, contribute_point, action_point, social_point, lv, exp, guild_skill_point,
           guild_skill_point_acc, guild_skill_point_used, last_game_event, save_states_up, STR, ITL, CON, AGI,
           DEF, max_hp, max_mp, foodfull, pvp_ticket, honor, incubator, blacksmith_shop_slot, logout_time,
           food_full_timer, pvp_ticket_timer, main_pet_idx, tutorial_proc, device_type, link_type, login_cnt,
           stage, chat_channel, is_bot, reg_status, reg_date)
};

constexpr int FIRST_STAT = 10;  // of a new character, each
// A character gets hungry by so much in so many seconds, for the client and the servers alike.
constexpr int HUNGER_STEP = 3, HUNGER_SECONDS = 180;

// Calls `with` for each number of the record in which a currency lies, an int or an int64_t.
template <class User, class With>
void ForEachBalance(User& user, const Data::Currency& money, With with) {
    for (const std::string_view name : {money.field, money.further}) {
        if (name.empty()) continue;
        const Field* field = RecordOf<P_USER_GET_USER_INFO_RESULT_INFO>()->FindField(name);
        if (!field) throw std::logic_error("a character has no field " + std::string(name));
        auto call = [&]<class Number>(Number) {
            using Place = std::conditional_t<std::is_const_v<User>, const Number, Number>;
            with(*static_cast<Place*>(field->In(&user)));
        };
        field->type->size == sizeof(int64_t) ? call(int64_t()) : call(int());
    }
}
// What a character has of a currency in all.
inline int64_t BalanceIn(const P_USER_GET_USER_INFO_RESULT_INFO& user, const Data::Currency& money) {
    int64_t all = 0;
    ForEachBalance(user, money, [&](int64_t part) { all += part; });
    return all;
}
