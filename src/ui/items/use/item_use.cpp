/*
 * Decides how many of an item can be used at once, words what that brings, and sends the use to
 * the server. The USES table ties a range of kinds to the packet that uses them and, for some, to
 * a setting that limits the number. Food is told by its class instead, and measured against the
 * summoner's fullness and energy. MostOf and EffectOf serve the asking beforehand; Send does not
 * rely on either having been called.
 */
#include "ui/items/use/item_use.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/model/items/item_data.h"
#include "data/model/items/use_limit.h"
#include "data/model/user_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/shops.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/touch.h"
#include "net/commands/item.h"
#include "net/http_manager.h"
#include "ui/notices/refuse.h"

namespace {

using Data::ITEM_TYPE;
using Data::ItemDataBase;

// One body for packets of different shape: a field that the packet type lacks is skipped at
// compile time. Where there is no `cnt`, the number that was asked for does not reach the server.
template <class Packet>
void Post(const ItemDataBase& item, int count) {
    Packet packet;
    if constexpr (requires { packet.item_idx; }) packet.item_idx = item.idx;
    packet.item_sidx = item.sidx;
    if constexpr (requires { packet.cnt; }) packet.cnt = count;
    HttpManager::SendPost(packet, LoadingOption::Full);
}

struct Use {
    ITEM_TYPE first, last;
    void (*send)(const ItemDataBase& item, int count);
    std::string_view limit = {};  // the operators' setting for how many at once
};

using enum ITEM_TYPE;
// Both ends of a range belong to it, and the order of ITEM_TYPE decides what lies between. A kind
// inserted there later is sent with the same packet. Where ranges overlap, the first row wins.
constexpr Use USES[] = {
    {COOK, COOK, &Post<P_ITEM_ADD_FOOD>},
    {UNDEFINED_SKILL_BOOK, UNDEFINED_SKILL_BOOK, &Post<P_SKILL_BOOK_UNLOCK>, "unidentified_skill_book"},
    {SKILL_BOOK, SKILL_BOOK, &Post<P_SKILL_BOOK_LEARN>},
    {GACHA_BOX, GACHA_BOX, &Post<P_ITEM_GACHA_ITEM>, "GachaItem"},
    {MONEY_POUCH, MONEY_POUCH, &Post<P_ITEM_GACHA_MONEY>, "GachaItem"},
    {UNDEFINED_PET_SKILL_BOOK, UNDEFINED_PET_SKILL_BOOK, &Post<P_ITEM_PET_SKILL_CORE_UNLOCK>, "GachaItem"},
    {COMMON_SOUL_PIECE, EACH_SOUL_PIECE, &Post<P_ITEM_COMBINE>},
    {ANIMALITY, GOLEM, &Post<P_ITEM_ADD_FOOD>},
};

const Use* UseOf(ITEM_TYPE kind) {
    const auto use =
        std::ranges::find_if(USES, [&](const Use& each) { return each.first <= kind && kind <= each.last; });
    return use == std::end(USES) ? nullptr : use;
}

Fullness Stomach() {
    const SummonerData& summoner = *Data::UserData::Instance().summonerData;
    return {summoner.costConfigData->m_nhungerp, summoner.foodFull};
}

Fullness Energy() {
    return {Data::UserData::Instance().summonerData->costConfigData->m_nactiop,
            Data::GlobalData::Instance()->actionCoin};
}

// Nobody knows before whose gear is in a box.
bool HasRoomForGear(int pieces, bool isTold) {
    // Both must have room for the whole number. When the summoner's check fails, the pets' is not
    // made.
    const Data::UserData& user = Data::UserData::Instance();
    return user.CheckSummonerEquipItem(isTold, pieces) && user.CheckPetEquipItem(isTold, pieces);
}

}  // namespace

std::string_view ItemUse::TitleOf(ITEM_TYPE kind) {
    return kind == UNDEFINED_SKILL_BOOK || kind == GACHA_BOX ? "봉인 해제" : "아이템 사용";
}

int ItemUse::MostOf(const ItemDataBase& item) {
    const ITEM_TYPE kind = item.GetItemType();
    if (kind == UNDEFINED_PET_SKILL_BOOK && !Data::UserData::Instance().CheckSkillCoreCount(true)) return 0;
    if (kind == GACHA_BOX && !HasRoomForGear(1, true)) return 0;
    // A meal fills stomach and energy together, so the tighter of the two decides: limits of 5 and
    // 3 give 3.
    if (const auto* food = dynamic_cast<const Data::CookItemData*>(&item))
        return std::min(Stomach().UseLimit(item.cnt, food->tableData->m_nfoodfull),
                        Energy().UseLimit(item.cnt, food->tableData->m_nactionpoint));
    const Use* use = UseOf(kind);
    // For gear boxes the setting is only the start; the loop then steps down until the gear fits,
    // without telling the player. From 10 with room for 7 it tries 10, 9 and 8 and returns 7. It
    // can stop at 1 untested, because room for one was checked above.
    int most = use && !use->limit.empty()
                   ? UseLimit(item.cnt, DataManager::Instance().NumberSetting(std::string(use->limit)))
                   : item.cnt;
    while (kind == GACHA_BOX && most > 1 && !HasRoomForGear(most, false)) --most;
    return most;
}

std::string ItemUse::EffectOf(const ItemDataBase& item, int count) {
    const auto* food = dynamic_cast<const Data::CookItemData*>(&item);
    if (!food) return "";
    // Fullness comes first: a meal that is too much shows no energy gain, since Send would refuse
    // it.
    if (Stomach().IsExceededBy(food->tableData->m_nfoodfull, count))
        return DisplayText("포만감이 최대 입니다.");
    const Fullness energy = Energy();
    const int gain = energy.GainFrom(food->tableData->m_nactionpoint, count);
    return Format(DisplayText("행동력 +{0:n0} ({1:n0}/{2:n0})"), gain, energy.now + gain, energy.most);
}

void ItemUse::Send(const ItemDataBase& item, int count) {
    if (::Touch::Current().isRepeated) return;  // nobody means to use two with a double tap
    Log::Info("SEND USE PACKET idx :", item.idx);
    const auto* food = dynamic_cast<const Data::CookItemData*>(&item);
    // Tested again with the final count, as the caller may bring any number. Energy does not stop
    // a meal here.
    if (food && Stomach().IsExceededBy(food->tableData->m_nfoodfull, count))
        return Refuse("포만감이 최대 입니다.");
    if (const Use* use = UseOf(item.GetItemType())) use->send(item, count);
}
