/*
 * Puts together the picture and texts for a kind and number. The LOOKS table gives atlas, frame,
 * ground and mark for ranges of kinds, and the Show functions join these with icon, grade and
 * texts of a row. LookOf chooses where the data comes from: currencies, shop offers, skill books,
 * or the item tables for all other kinds. For some kinds it then replaces or extends the
 * explanation, which has to happen after Show has filled it.
 */
#include "data/looks/look.h"

#include <algorithm>

#include "core/texts/text.h"
#include "data/growth/hatching.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/pets.h"
#include "data/tables/rows/quests.h"
#include "data/tables/rows/shops.h"
#include "data/texts/data_string_converter.h"
#include "data/texts/skill_info.h"
#include "engine/text/format.h"

namespace {

using namespace JsonData;
using Data::ITEM_TYPE;
using enum Data::ITEM_TYPE;

constexpr std::string_view THING = "Itemframe_", GEAR = "equipframe_";
constexpr std::string_view PLAIN = "Chabg_", METAL = "equipbg_";
constexpr std::string_view BY_ICON = "*";  // the icon's first three characters name the atlas

// The kinds from first to last are drawn alike.
struct KindLook {
    // Both ends belong to the range. The order of the enum decides what lies between, so a new
    // kind placed there takes on this look.
    ITEM_TYPE first, last;
    std::string_view atlas, frame, ground, mark;
};
// Find takes the first range that fits, so if two overlap, the upper one wins.
constexpr KindLook LOOKS[] = {
    {DIAMOND, ELO, "CommonAtlasN", THING, PLAIN, ""},
    {COOK, COOK, "CookMaterialAtlas", GEAR, PLAIN, ""},
    {UNDEFINED_SKILL_BOOK, SKILL_BOOK, "SkillBookAtlas", THING, PLAIN, ""},
    {GACHA_BOX, GACHA_BOX, "GachaItemAtlas", THING, PLAIN, ""},
    {N_LEVEL_REWARD_BOX, N_LEVEL_REWARD_BOX, "GachaItemAtlas", THING, PLAIN, ""},
    {MONEY_POUCH, SELECT_BOX, "GachaItemAtlas", THING, PLAIN, ""},
    {UNDEFINED_PET_SKILL_BOOK, PET_SKILL_CORE, "SkillBookAtlas", THING, PLAIN, ""},
    {COOK_BUFF_ITEM, COOK_BUFF_ITEM, "CookMaterialAtlas", GEAR, PLAIN, ""},
    {COMMON_SOUL_PIECE, EACH_SOUL_PIECE, BY_ICON, THING, PLAIN, "ico_piece"},
    {SOUL_STONE, SOUL_STONE, BY_ICON, THING, PLAIN, "ico_stone"},
    {HATCH_TICKET, ETC_MATERIAL, "MaterialAtlas", THING, PLAIN, ""},
    {SWORD, RING, "EquipItemAtlas", GEAR, METAL, ""},
    {TALISMAN, PET_EQUIP_ITEM_MAX, "EquipItemAtlas", GEAR, PLAIN, ""},
    {ANIMALITY, GOLEM, "CookMaterialAtlas", GEAR, PLAIN, ""},
    {GUILD_SKILL_PASSIVE, GUILD_SKILL_PASSIVE, "SkillBookAtlas", THING, PLAIN, ""},
    {GUILD_SKILL_ACTIVE, GUILD_SKILL_ACTIVE, "SkillBookAtlas", THING, PLAIN, ""},
};
// For kinds outside all ranges: no atlas, but still a frame and a ground, so that the cell can be
// drawn.
constexpr KindLook OTHER{{}, {}, "", THING, PLAIN, ""};

// The result refers to a constant that lasts as long as the program, which is why MarkOf can hand
// out a view of it.
const KindLook& Find(ITEM_TYPE kind) {
    const auto look = std::ranges::find_if(
        LOOKS, [&](const KindLook& each) { return each.first <= kind && kind <= each.last; });
    return look == std::end(LOOKS) ? OTHER : *look;
}

// Grades below 1 are raised to 1, so "Itemframe_" with grade 0 or 1 gives "Itemframe_1", and with
// 3 "Itemframe_3".
std::string Graded(std::string_view family, int grade) {
    return std::string(family) + std::to_string(std::max(grade, 1));
}

const DataManager& Tables() {
    return DataManager::Instance();
}

// Fills only what follows from kind, icon and grade. Tier, name and explanation keep their
// defaults until the caller sets them.
Look Show(ITEM_TYPE kind, const std::string& icon, int grade) {
    return {.atlas = AtlasOf(kind, icon),
            .icon = icon,
            .frame = FrameOf(kind, grade),
            .ground = GroundOf(kind, grade),
            .mark = std::string(MarkOf(kind)),
            .grade = grade};
}

Look Show(ITEM_TYPE kind, const TableDataBase& row) {
    Look look = Show(kind, row.GetIconName(), row.GetGrade());
    // A negative tier is shown as none.
    look.tier = std::max(row.GetTier(), 0);
    look.name = row.GetName();
    look.explain = row.GetExplain();
    return look;
}

// What a book or core teaches, at the middle of all talents.
std::string SkillText(int skill) {
    constexpr int TALENT = 1000;
    const auto row = FindRow(Tables()._Skills, &Skills::skill, skill);
    return row ? GetSkillInfo(*row, TALENT, TALENT, false) : std::string();
}
std::string TextOfPetBook(int book) {
    const auto row = FindRow(Tables()._SkillBookTable, &SkillBookTable::petskillbook, book);
    return row ? SkillText(row->m_npointtoidx) : std::string();
}

// Things that are sold, but never lie in a bag, are known only by their offer.
template <class Rows, class Matches>
std::optional<Look> ShowOffer(ITEM_TYPE kind, Rows PremiumShopTable::* shop, Matches matches) {
    if (!Tables()._PremiumShopTable) return std::nullopt;
    const Rows& offers = Tables()._PremiumShopTable.get()->*shop;
    // The first offer that matches stands for the thing, even if several offers sell it.
    const auto offer = std::ranges::find_if(offers, [&](const auto& each) { return matches(each.second); });
    if (offer == offers.end()) return std::nullopt;
    Look look = Show(kind, offer->second.m_stricon, 0);
    // Replaces the atlas that Show chose by kind, since the icon here is the one of the offer.
    look.atlas = "PremiumShop";
    look.name = offer->second.GetName();
    return look;
}

}  // namespace

std::string AtlasOf(ITEM_TYPE kind, std::string_view icon) {
    const std::string_view atlas = Find(kind).atlas;
    // For BY_ICON, an icon "abc_12" gives the atlas "abc". A shorter or empty icon is no error:
    // substr from 0 returns what there is.
    return std::string(atlas == BY_ICON ? icon.substr(0, 3) : atlas);
}
std::string FrameOf(ITEM_TYPE kind, int grade) {
    return Graded(Find(kind).frame, grade);
}
std::string GroundOf(ITEM_TYPE kind, int grade) {
    return Graded(Find(kind).ground, grade);
}
std::string_view MarkOf(ITEM_TYPE kind) {
    return Find(kind).mark;
}

std::optional<Look> LookOf(ITEM_TYPE kind, int number) {
    // Currencies are described by their kind alone, so the number plays no part and a look always
    // comes back. MONEY_TYPE_MAX is the end and not itself a currency.
    if (kind >= DIAMOND && kind < MONEY_TYPE_MAX) {
        const int money = static_cast<int>(kind);
        Look look = Show(kind, DataStringConverter::GetPayIconName(money, 0), 0);
        look.name = DataStringConverter::GetPayString(money);
        look.explain = DisplayText(Data::Currency::Of(kind).purpose);
        return look;
    }
    // Packages are found by the number of the offer, buff items below by the number of the item
    // that the offer sells.
    if (kind == PACKAGE)
        return ShowOffer(kind, &PremiumShopTable::packageshop,
                         [&](const PackageShopData& offer) { return offer.m_nidx == number; });
    if (kind == BUFF_ITEM)
        return ShowOffer(kind, &PremiumShopTable::materialshop,
                         [&](const MaterialShopData& offer) { return offer.m_nitemidx == number; });
    if (kind == SKILL_BOOK) {
        const auto book = FindRow(Tables()._SkillBookTable, &SkillBookTable::skill_book, number);
        if (!book) return std::nullopt;
        Look look = Show(kind, *book);
        // Replaces the explanation of the book's row with the text of the skill it points to; if
        // that skill has no row, the text is empty.
        look.explain = SkillText(book->m_npointtoidx);
        return look;
    }
    const auto row = FindItemRow(Tables(), kind, number);
    if (!row) return std::nullopt;
    Look look = Show(kind, *row);
    // Adds the hatching time on a line of its own and keeps the row's text, unlike the steps
    // below, which replace it. Stones without hatching rules stay as they are.
    if (const auto hatching = kind == SOUL_STONE ? Hatching::RulesOf(number) : nullptr)
        look.explain += "\n" + Format(DisplayText("부화의 제단에서 {0}이(가) 걸립니다."),
                                      DataStringConverter::GetLengthString(hatching->m_nhatchtime));
    // Here the number is that of the book itself, while a core, handled next, names its book in
    // m_npointtoidx. Both go on from the book to the skill.
    if (kind == PET_SKILL_BOOK) look.explain = TextOfPetBook(number);
    // Decided by the type of the row instead of the kind, so every kind whose rows are
    // SkillCoreData gets the text of its book.
    if (const auto* core = dynamic_cast<const SkillCoreData*>(row.get()))
        look.explain = TextOfPetBook(core->m_npointtoidx);
    if (const auto* skill = dynamic_cast<const GuildSkillPassiveData*>(row.get()))
        look.explain = skill->GetSkillContent1();
    return look;
}
