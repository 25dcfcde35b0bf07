#pragma once

#include <string>

// Pages outside the game that the operators name in the link table.
namespace Links {

// An article of the board that is in use: "event", "notice". False, and nothing happens, when there is none.
bool OpenArticle(const std::string& name);
bool HasArticle(const std::string& name);
// A legal text: an article of the Korean board, for others a web page.
void OpenPage(const std::string& name);

}  // namespace Links
