#include "tools/career/time_taken.h"

double TimeTaken::Fighting(BattleType type, float seconds) {
    const double way = type == BattleType::Capture ? TO_MONSTER : TO_BOSS;
    return way + INTO_BATTLE + static_cast<double>(seconds) + RESULT;
}

double TimeTaken::InTown(GuildUI::QuestTrigger deed, int times) {
    using enum GuildUI::QuestTrigger;
    auto each = [deed] {
        switch (deed) {
            case BOSSSTAGECLEARCNT:
                return 75;
            case ARENAWINCNT:  // with a lost match now and then
                return 55;
            case EQUIPWEARING:  // looked for among the smith's offers
                return 25;
            case DONATECNT:
                return 2;
            default:  // a dish, a blow of the smith's hammer, a moonstone, a point for the guild
                return 8;
        }
    };
    return TO_TOWN + each() * times;
}

double TimeTaken::Asking(HttpProtocol command) {
    switch (command) {
        case HttpProtocol::P_SET_PET_EVOLUTION:
            return 25;
        case HttpProtocol::P_SET_HATCHER_COMPLETE:  // somebody comes out, and is looked at
            return 12;
        case HttpProtocol::P_USER_SET_STAT:
        case HttpProtocol::P_ITEM_ADD_FOOD:
            return 8;
        case HttpProtocol::P_SET_PET_SKILL_TRAINING:
        case HttpProtocol::P_ITEM_EQUIP:
        case HttpProtocol::P_PET_EQUIP_ITEM:
        case HttpProtocol::P_SKILL_BOOK_LEARN:
        case HttpProtocol::P_BUY_SKILL_POINT:
        case HttpProtocol::P_GUILD_SKILLUP:
        case HttpProtocol::P_USER_MISSION_REWARD:
            return 5;
        case HttpProtocol::P_ITEM_ENCHANT:
        case HttpProtocol::P_SET_HATCHER:
        case HttpProtocol::P_SHOP_ITEM_BUY:
        case HttpProtocol::P_ITEM_SELL:
        case HttpProtocol::P_USER_ATTEND_REWARD:
            return 4;
        default:
            return 0;
    }
}
