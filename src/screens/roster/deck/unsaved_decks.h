#pragma once

#include <string>

#include "net/http_manager.h"

// Tabs that differ from what the server holds. They outlive the deck screen, so that a tab whose saving was
// refused is sent again with the next one.
namespace UnsavedDecks {

void Mark(const std::string& field, const std::string& tab);
// Sends all of them.
void Save(LoadingOption option = LoadingOption::Full);

}  // namespace UnsavedDecks
