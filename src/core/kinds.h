#pragma once

#include <string_view>

#include "engine/record/enum_names.h"

// The numbers that tables, servers and screens share. They are stored and sent as they stand here.
namespace Data {

enum class Grade { NONE, NORMAL, RARE, UNIQUE, HERO, LEGEND, MYTHOLOGY, MAX };
ENUM_NAMES(Grade, NONE, NORMAL, RARE, UNIQUE, HERO, LEGEND, MYTHOLOGY, MAX)

enum class Elemental { None, Earth, Water, Fire, Wind, Light, Dark, Abyss, Max, NoneE_1, NoneE_2 };
ENUM_NAMES(Elemental, None, Earth, Water, Fire, Wind, Light, Dark, Abyss, Max, NoneE_1, NoneE_2)

enum class PetRace {
    NONE,
    WOLF,
    DOG,
    FOX,
    SHELLFISH,
    DRAGON,
    TIGER,
    BEAR,
    LEOPARD,
    PISCES,
    BIRDS,
    FAIRY,
    ALLIGATOR,
    PLANT,
    HORES,
    COW,
    PIG,
    GOLEM,
    DEMON
};
ENUM_NAMES(PetRace, NONE, WOLF, DOG, FOX, SHELLFISH, DRAGON, TIGER, BEAR, LEOPARD, PISCES, BIRDS, FAIRY,
           ALLIGATOR, PLANT, HORES, COW, PIG, GOLEM, DEMON)

// Stat keys. The first 25 are what a unit can have; the names are the keys of stat sets.
enum class Abilitys {
    STR,
    ITL,
    CON,
    AGI,
    DEF,
    PTK,
    MTK,
    PDF,
    MDF,
    SPD,
    HPP,
    CRI,
    CRD,
    DFP,
    EFR,
    REP,
    HIT,
    DOG,
    HPR,
    SAR,
    CAM,
    MPP,
    RMP,
    SCB,
    SRS,
    STRJ,
    ITLJ,
    CONJ,
    AGIJ,
    DEFJ,
    skill1,
    skill2,
    skill3,
    MAX
};
ENUM_NAMES(Abilitys, STR, ITL, CON, AGI, DEF, PTK, MTK, PDF, MDF, SPD, HPP, CRI, CRD, DFP, EFR, REP, HIT, DOG,
           HPR, SAR, CAM, MPP, RMP, SCB, SRS, STRJ, ITLJ, CONJ, AGIJ, DEFJ, skill1, skill2, skill3, MAX)

// Table numbers of items and quests count up within their kind.
inline constexpr int KIND_STEP = 100000;

// Currencies below 14, kinds of items above.
enum class ITEM_TYPE {
    DIAMOND = 0,
    CRISTAL = 1,
    GOLD = 2,
    CONTRIBUTION_POINT = 3,
    SOCIAL_POINT = 4,
    ACTION_POINT = 5,
    GUILD_SKILL_POINT = 6,
    EMPTY_MONEY = 7,
    REAL_CASH = 8,
    CASH_CRISTAL = 9,
    ARENA_TICKET = 10,
    ARENA_POINT = 11,
    ELO = 13,
    MONEY_TYPE_MAX = 14,

    COOK = 101,
    UNDEFINED_SKILL_BOOK = 102,
    SKILL_BOOK = 103,
    PACKAGE = 104,
    POINT_RECOVERY = 105,
    GACHA_BOX = 106,
    BUFF_ITEM = 107,
    N_LEVEL_REWARD_BOX = 108,
    MONEY_POUCH = 110,
    SELECT_BOX = 111,
    UNDEFINED_PET_SKILL_BOOK = 112,
    PET_SKILL_BOOK = 113,
    PET_SKILL_CORE = 114,
    COOK_BUFF_ITEM = 115,

    COMMON_SOUL_PIECE = 201,
    EACH_SOUL_PIECE = 202,
    SOUL_POINT_RECOVERY = 203,
    SOUL_STONE = 204,
    HATCH_TICKET = 205,
    ETC_MATERIAL = 206,

    // Worn by the summoner.
    SWORD = 301,
    STAFF = 302,
    BOW = 303,
    HAT = 304,
    TOP = 305,
    SHOES = 306,
    NECKLESS = 307,
    RING = 308,

    // Worn by pets.
    TALISMAN = 321,
    BONE_ACCESSORY = 322,
    TOOTH_ACCESSORY = 323,
    MAGICPOWER_CIRCLE = 324,
    WOOD_PAE = 325,
    STONE_PAE = 326,
    PET_EQUIP_ITEM_MAX = 327,

    // Cooking materials fill the whole range.
    ANIMALITY = 401,
    GOLEM = 411,

    // Guild skills fill the whole range.
    GUILD_SKILL_PASSIVE = 510,
    GUILD_SKILL_ACTIVE = 520
};
ENUM_NAMES(ITEM_TYPE, DIAMOND, CRISTAL, GOLD, CONTRIBUTION_POINT, SOCIAL_POINT, ACTION_POINT,
           GUILD_SKILL_POINT, EMPTY_MONEY, REAL_CASH, CASH_CRISTAL, ARENA_TICKET, ARENA_POINT, ELO,
           MONEY_TYPE_MAX, COOK, UNDEFINED_SKILL_BOOK, SKILL_BOOK, PACKAGE, POINT_RECOVERY, GACHA_BOX,
           BUFF_ITEM, N_LEVEL_REWARD_BOX, MONEY_POUCH, SELECT_BOX, UNDEFINED_PET_SKILL_BOOK, PET_SKILL_BOOK,
           PET_SKILL_CORE, COOK_BUFF_ITEM, COMMON_SOUL_PIECE, EACH_SOUL_PIECE, SOUL_POINT_RECOVERY,
           SOUL_STONE, HATCH_TICKET, ETC_MATERIAL, SWORD, STAFF, BOW, HAT, TOP, SHOES, NECKLESS, RING,
           TALISMAN, BONE_ACCESSORY, TOOTH_ACCESSORY, MAGICPOWER_CIRCLE, WOOD_PAE, STONE_PAE,
           PET_EQUIP_ITEM_MAX, ANIMALITY, GOLEM, GUILD_SKILL_PASSIVE, GUILD_SKILL_ACTIVE)
// The kind of an item stands at the head of its table number; a currency has no other number than its kind.
constexpr ITEM_TYPE ItemTypeOf(int number) {
    return static_cast<ITEM_TYPE>(number < KIND_STEP ? number : number / KIND_STEP);
}
constexpr bool IsFood(ITEM_TYPE kind) {
    return kind == ITEM_TYPE::COOK || (ITEM_TYPE::ANIMALITY <= kind && kind <= ITEM_TYPE::GOLEM);
}
constexpr bool IsSummonerGear(ITEM_TYPE kind) {
    return ITEM_TYPE::SWORD <= kind && kind <= ITEM_TYPE::RING;
}
constexpr bool IsPetGear(ITEM_TYPE kind) {
    return ITEM_TYPE::TALISMAN <= kind && kind <= ITEM_TYPE::STONE_PAE;
}
// Of summoner or pet, and whatever may yet be worn.
constexpr bool IsGear(ITEM_TYPE kind) {
    return ITEM_TYPE::SWORD <= kind && kind <= ITEM_TYPE::PET_EQUIP_ITEM_MAX;
}

// A currency. Beside its row below, a new one needs its field in the servers' record of a character
// (net/packets/player.h), its picture (content/art/CommonAtlasN.json) and the translation of its texts.
struct Currency {
    // Prices ask for it, and the top bar can show it; letters say how much of it they brought; missions hear
    // of it.
    enum Use { PRICES = 1, LETTERS = 2, MISSIONS = 4 };
    enum class More { Nowhere, Shop, Guild };

    ITEM_TYPE kind = ITEM_TYPE::EMPTY_MONEY;
    std::string_view icon = {}, name = {};
    std::string_view field = {};  // of that record
    int uses = 0;
    std::string_view purpose = {};   // empty where the name says enough
    std::string_view shortage = {};  // said to whoever lacks it
    More more = More::Nowhere;       // where that leads, and the plus beside it in the top bar
    std::string_view further = {};   // a second field, when what lies in both is spent as one

    // In the order in which letters name them, and from the right of the top bar to its left.
    static const Currency ALL[];
    // An empty row for whatever is no currency.
    static const Currency& Of(ITEM_TYPE kind);
};
inline constexpr Currency Currency::ALL[] = {
    {ITEM_TYPE::GOLD, "comm_ico_gold", "골드", "gold", PRICES | LETTERS | MISSIONS,
     "상점과 대장간, 제단에서 써요.", "골드가 부족 합니다.\n골드를 구매하러 가시겠습니까?", More::Shop},
    {ITEM_TYPE::CRISTAL, "comm_ico_cristal", "크리스탈", "cristal1", PRICES | LETTERS | MISSIONS,
     "시간을 줄이거나 귀한 물건을 살 때 써요.", "크리스탈이 부족 합니다.\n크리스탈을 구매하러 가시겠습니까?",
     More::Shop, "cristal2"},
    {ITEM_TYPE::DIAMOND, "comm_ico_diamond", "다이아몬드", "diamond", PRICES},
    {ITEM_TYPE::CONTRIBUTION_POINT, "comm_ico_donate", "공헌포인트", "contribute_point", PRICES | LETTERS,
     "길드에서 스킬 포인트와 물건을 살 때 써요.",
     "공헌도가 부족하여 구매 할 수 없습니다.\n공헌도를 구매 하시겠습니까?", More::Guild},
    {ITEM_TYPE::ARENA_POINT, "comm_ico_royal", "명예포인트", "honor", PRICES | LETTERS,
     "투기장 상점에서 써요.", "명예포인트가 부족하여 구매 할 수 없습니다."},
    {ITEM_TYPE::ACTION_POINT, "comm_ico_stamina", "행동력", "action_point", 0,
     "모험에 쓰여요. 기다리거나 먹으면 다시 차요."},
    {ITEM_TYPE::SOCIAL_POINT, "comm_ico_heart", "소셜포인트", "social_point"},
    {ITEM_TYPE::ARENA_TICKET, "comm_ico_arenaticket", "", "pvp_ticket"},
    {ITEM_TYPE::GUILD_SKILL_POINT, "", "", "guild_skill_point"},
    {ITEM_TYPE::CASH_CRISTAL, "comm_ico_cristal", "크리스탈", "cristal1", 0, "", "", More::Nowhere,
     "cristal2"},
    {ITEM_TYPE::REAL_CASH, "comm_ico_cash", "캐시"},
};
inline const Currency& Currency::Of(ITEM_TYPE kind) {
    for (const Currency& each : ALL)
        if (each.kind == kind) return each;
    static constexpr Currency NONE;
    return NONE;
}

enum class USE_WEAPON { COMMON, ONEHAND_SWORD, STAFF, BOW, PET };
ENUM_NAMES(USE_WEAPON, COMMON, ONEHAND_SWORD, STAFF, BOW, PET)

// The first three are the slots of a pet, in order; the others sort a summoner's books.
enum class SKILL_TYPE {
    BASIC = 0,
    ACTIVE = 1,
    PASSIVE = 2,
    PET_TYPE_MAX = 3,
    HEAL = 3,
    ASSIST = 4,
    ATTACK = 5,
    SUMMONER_TYPE_MAX = 6
};
ENUM_NAMES(SKILL_TYPE, BASIC, ACTIVE, PASSIVE, PET_TYPE_MAX, HEAL, ASSIST, ATTACK, SUMMONER_TYPE_MAX)

enum class SHOP_GROUP {
    NONE = 0,
    SMITH = 100100000,
    MATERIAL = 100200000,
    FINISHED = 100300000,
    CONTRIBUTION = 100400000,
    RANDOM = 100500000,
    SPECIAL = 100600000,
    MONEY_SHOP = 100700000,
    SPECIAL_SHOP = 100800000,
    LIMITED_SHOP = 100900000,
    PACKAGE_SHOP = 101000000,
    STONE_SHOP = 101100000,
    NORMAL_HONOR_SHOP = 101400000,
    LIMITTED_HONOR_SHOP = 101500000,
    TROPHY_SHOP = 101600000,
    COOKLAB = 500000000,
    BLACK_SHOP = 500000001,
    DAILT_COOK_SHOP = 10170000,  // one digit shorter than its siblings
    MAX = 10170001
};
ENUM_NAMES(SHOP_GROUP, NONE, SMITH, MATERIAL, FINISHED, CONTRIBUTION, RANDOM, SPECIAL, MONEY_SHOP,
           SPECIAL_SHOP, LIMITED_SHOP, PACKAGE_SHOP, STONE_SHOP, NORMAL_HONOR_SHOP, LIMITTED_HONOR_SHOP,
           TROPHY_SHOP, COOKLAB, BLACK_SHOP, DAILT_COOK_SHOP, MAX)

// How a slot of a shop shows.
enum class VIEW_TYPE { DISABLE, SOLD_OUT, REMOVE, DIMD, MONTLY };
ENUM_NAMES(VIEW_TYPE, DISABLE, SOLD_OUT, REMOVE, DIMD, MONTLY)

enum class ControlType { None, Player, Enemy };
ENUM_NAMES(ControlType, None, Player, Enemy)

enum class QUEST_GROUP {
    MAIN = 1,
    SUB = 2,
    DAILY = 3,
    WEEKLY = 4,
    MONTHLY = 5,
    GUILD_QUEST_MAX = 6,
    ASSIGNMENT = 6,
    MAX = 7
};
ENUM_NAMES(QUEST_GROUP, MAIN, SUB, DAILY, WEEKLY, MONTHLY, ASSIGNMENT, MAX)
// As with items.
constexpr QUEST_GROUP QuestGroupOf(int number) {
    return static_cast<QUEST_GROUP>(number / KIND_STEP);
}

enum class CHAT_GROUP { NOTICE, NORMAL, BATTLE, MAX };
ENUM_NAMES(CHAT_GROUP, NOTICE, NORMAL, BATTLE, MAX)

enum class FRIEND_GROUP { MY_FRIEND, SEND_FRIEND, RECV_FRIEND, RECOMMEND_FRIEND, MAX };
ENUM_NAMES(FRIEND_GROUP, MY_FRIEND, SEND_FRIEND, RECV_FRIEND, RECOMMEND_FRIEND, MAX)

}  // namespace Data

namespace SummonerInfoUI {

// The summoner's two sets of equipment.
enum class SLOT_TYPE { PVE, PVP, MAX };
ENUM_NAMES(SLOT_TYPE, PVE, PVP, MAX)

// Where a piece is worn; the summoner's places first, then those of a pet.
enum class ITEM_SLOT {
    WEAPON = 0,
    TOP = 1,
    HAT = 2,
    SHOES = 3,
    NECKLESS = 4,
    RING = 5,
    SUMMONER_SLOT_MAX = 6,

    TALISMAN = 0,
    PET_ACCESSORY = 1,
    MAGICPOWER_CIRCLE = 2,
    BO_PAE = 3,
    PET_SLOT_MAX = 4,

    SLOT_MAX = 10  // worn nowhere
};

}  // namespace SummonerInfoUI
