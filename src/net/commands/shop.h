#pragma once

#include <optional>
#include <vector>

#include "core/global/events.h"
#include "net/packets/items.h"
#include "net/packets/player.h"
#include "net/packets/shops.h"
#include "net/protocol.h"

// Shops and mail: commands 5002 to 7001.

struct P_BETATEST_LOG {
    static constexpr auto cmd = HttpProtocol::P_BETATEST_LOG;
};
struct P_BETATEST_LOG_RESULT {};

struct P_SHOP_ITEM_LIST {
    static constexpr auto cmd = HttpProtocol::P_SHOP_ITEM_LIST;
    int shop_id = 0;  // Data::SHOP_GROUP
    FIELDS(P_SHOP_ITEM_LIST, shop_id)
};
struct P_SHOP_ITEM_LIST_RESULT {
    ShopConfigInfo shop_ConfigInfo = {};
    std::vector<ShopItem> list = {};
    int left_Time = 0;  // seconds until the offers change
    FIELDS(P_SHOP_ITEM_LIST_RESULT, shop_ConfigInfo, list, left_Time)
};

// The entry that was bought.
struct BuyItemInfo {
    int m_nidx = 0;
    int m_nshopgroup = 0;
    std::string m_strname = {};
    int m_btmoneytype = 0, m_nbuymoney = 0;
    int m_nbuylimit = 0;
    int m_nsellrefresh = 0;
    int m_btitemtype = 0, m_nitemidx = 0, m_nitemcnt = 0;
    int buy_cnt = 0;
    int _buy_cnt = 0;  // by this request
    FIELDS(BuyItemInfo, m_nidx, m_nshopgroup, m_strname, m_btmoneytype, m_nbuymoney, m_nbuylimit,
           m_nsellrefresh, m_btitemtype, m_nitemidx, m_nitemcnt, buy_cnt, _buy_cnt)
};
struct P_SHOP_ITEM_BUY {
    static constexpr auto cmd = HttpProtocol::P_SHOP_ITEM_BUY;
    int shop_id = 0;
    int item_sidx = 0;  // the entry's row
    int buy_cnt = 0;
    FIELDS(P_SHOP_ITEM_BUY, shop_id, item_sidx, buy_cnt)
};
struct P_SHOP_ITEM_BUY_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    std::optional<StackItem> stack_item = {};
    std::optional<LimitItemInfo> limit_info = {};
    std::optional<SummonerEquipItem> equip_info = {};
    std::optional<PetEquipItem> pet_equip_item = {};
    std::optional<BuyItemInfo> item_info = {};
    int send_mail = 0;  // above 0: the goods went to the mailbox
    FIELDS(P_SHOP_ITEM_BUY_RESULT, user_info, stack_item, limit_info, equip_info, pet_equip_item, item_info,
           send_mail)
};

struct P_SHOP_REFRESH_ITEM_LIST {
    static constexpr auto cmd = HttpProtocol::P_SHOP_REFRESH_ITEM_LIST;
    int shop_id = 0;
    FIELDS(P_SHOP_REFRESH_ITEM_LIST, shop_id)
};
struct P_SHOP_REFRESH_ITEM_LIST_RESULT {
    ShopConfigInfo shop_ConfigInfo = {};
    std::vector<ShopItem> list = {};
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    FIELDS(P_SHOP_REFRESH_ITEM_LIST_RESULT, shop_ConfigInfo, list, user_info)
};

struct P_SHOP_BUFF_ITEM_BUY {
    static constexpr auto cmd = HttpProtocol::P_SHOP_BUFF_ITEM_BUY;
    int shop_id = 0;
    int item_sidx = 0;
    int buy_cnt = 0;
    FIELDS(P_SHOP_BUFF_ITEM_BUY, shop_id, item_sidx, buy_cnt)
};
struct P_SHOP_BUFF_ITEM_BUY_RESULT {
    std::optional<StackItem> stack_info = {};
    std::optional<BuffInfo> buff_info = {};
    int shop_item_sidx = 0;
    FIELDS(P_SHOP_BUFF_ITEM_BUY_RESULT, stack_info, buff_info, shop_item_sidx)
};

struct P_MAIL_LIST {
    static constexpr auto cmd = HttpProtocol::P_MAIL_LIST;
    int page = 0;
    FIELDS(P_MAIL_LIST, page)
};
struct P_MAIL_LIST_RESULT {
    std::vector<MailInfo> mail_list = {};
    bool next_exists = false;
    FIELDS(P_MAIL_LIST_RESULT, mail_list, next_exists)
};

struct P_MAIL_RECEIVE {
    static constexpr auto cmd = HttpProtocol::P_MAIL_RECEIVE;
    int64_t midx = 0;  // 0: all mails
    FIELDS(P_MAIL_RECEIVE, midx)
};
struct P_MAIL_RECEIVE_RESULT {
    std::optional<P_USER_GET_USER_INFO_RESULT_INFO> user_info = {};
    std::optional<std::vector<StackItem>> stack_items = {};
    std::optional<std::vector<PetEquipItem>> pet_equip_items = {};
    std::optional<std::vector<SummonerEquipItem>> equip_infos = {};
    FIELDS(P_MAIL_RECEIVE_RESULT, user_info, stack_items, pet_equip_items, equip_infos)
};
