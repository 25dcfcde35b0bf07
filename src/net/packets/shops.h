#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "engine/record/fields.h"

// The settings of a shop.
struct ShopConfigInfo {
    int m_nshopgroup = 0;  // Data::SHOP_GROUP
    std::string m_strshopname;
    std::string m_nopentime, m_nclosetime;
    int m_btitemtype = 0, m_nbuymoney = 0;  // price of a refresh
    int m_nrefreshtime = 0;
    int m_bdefaultslot = 0, m_bmaxslot = 0;
    int m_btitemtype1 = 0, m_nbuymoney1 = 0;  // price of a further slot
    FIELDS(ShopConfigInfo, m_nshopgroup, m_strshopname, m_nopentime, m_nclosetime, m_btitemtype, m_nbuymoney,
           m_nrefreshtime, m_bdefaultslot, m_bmaxslot, m_btitemtype1, m_nbuymoney1)
};

// An entry on offer.
struct ShopItem {
    int m_nidx = 0;
    int m_shopgroup = 0;
    int m_btmoneytype = 0, m_nbuymoney = 0;
    int m_btitemtype = 0, m_nitemidx = 0;
    int m_nslot = 0;
    int m_nbuylimit = 0;
    int buy_cnt = 0;
    FIELDS(ShopItem, m_nidx, m_shopgroup, m_btmoneytype, m_nbuymoney, m_btitemtype, m_nitemidx, m_nslot,
           m_nbuylimit, buy_cnt)
};

// How often an entry with a limit has been bought.
struct LimitItemInfo {
    int m_nidx = 0;
    int m_nshopgroup = 0;
    std::string m_strname;
    int m_btmoneytype = 0, m_nbuymoney = 0;
    int m_nbuylimit = 0;
    int m_nsellrefresh = 0;
    int m_btitemtype = 0, m_nitemidx = 0;
    int buy_cnt = 0, _buy_cnt = 0;
    FIELDS(LimitItemInfo, m_nidx, m_nshopgroup, m_strname, m_btmoneytype, m_nbuymoney, m_nbuylimit,
           m_nsellrefresh, m_btitemtype, m_nitemidx, buy_cnt, _buy_cnt)
};

struct MailItem {
    int sidx = 0;
    int cnt = 0;
    FIELDS(MailItem, sidx, cnt)
};

struct MailInfo {
    int64_t m_idx = 0;
    int64_t cidx = 0;
    int mail_type = 0;  // a row of MailLimit
    int64_t expire = 0;
    std::string time_read_mail;
    std::vector<MailItem> itemList;
    int complete = 0;
    std::string regdt;
    FIELDS(MailInfo, m_idx, cidx, mail_type, expire, time_read_mail, itemList, complete, regdt)
};
