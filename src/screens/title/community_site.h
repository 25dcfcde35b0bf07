#pragma once

#include <string>

// The players' community site, whose boards stand in a table of their own.
namespace CommunitySite {

void Start(bool isKorean);
// An article of the Korean board; false when another board or none is in use.
bool OpenArticle(const std::string& number);

}  // namespace CommunitySite
