#include "data/model/model_hooks.h"
#include "data/model/pets/decks.h"
#include "net/commands/pet.h"
#include "net/commands/user.h"
#include "net/http_manager.h"

// What the model itself asks of the server.
[[maybe_unused]] static const bool entered = [] {
    ModelHooks::SendLevelUp = [](int curLevel, int nowLevel) {
        HttpManager::SendPost(P_USER_LEVEL_UP{.curLevel = curLevel, .nowLevel = nowLevel},
                              LoadingOption::Small);
    };
    ModelHooks::SendDeck = [](std::string_view field, std::string_view tab, const Data::sentry_slots& slots) {
        HttpManager::SendPost(P_SET_PET_DECK{.deck = {.type = Decks::FiedlStringToIdx(field),
                                                      .deck = Decks::DeckStringToIdx(tab),
                                                      .guildSkillNum = slots.areaSkillIdx,
                                                      .slots = slots.slots}},
                              LoadingOption::Full);
    };
    return true;
}();
