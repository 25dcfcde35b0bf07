#include "screens/roster/deck/unsaved_decks.h"

#include <set>
#include <utility>

#include "core/at_restart.h"
#include "data/model/user_data.h"
#include "engine/log.h"
#include "net/commands/pet.h"

namespace {

std::set<std::pair<std::string, std::string>> unsaved;  // field and tab
const AtRestart forgetUnsavedDecks([] { unsaved.clear(); });

}  // namespace

void UnsavedDecks::Mark(const std::string& field, const std::string& tab) {
    unsaved.emplace(field, tab);
}

void UnsavedDecks::Save(LoadingOption option) {
    for (const auto& [field, tab] : std::exchange(unsaved, {})) {
        const auto slots = Decks::Find(Data::UserData::Instance()._DeckFields, field, tab);
        if (!slots) continue;
        // No news, even if nobody waits: an older team would take the place of a newer.
        HttpManager::SendPost(SendData{.info = GetData(P_SET_PET_DECK{Decks::ToRecord(field, tab, *slots)}),
                                       .loadingOption = option,
                                       .refusal = [field, tab] { Mark(field, tab); }});
        Log::Info("Save Deck - ", field, ", ", tab);
    }
}
