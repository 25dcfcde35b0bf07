#pragma once

// The players' community site, whose boards stand in a table of their own.
namespace CommunitySite {

void Start(bool isKorean);

}  // namespace CommunitySite
