/*
 * Sets up the community service from an enciphered table. Start uses the KO and EN rows where they
 * exist, then picks the channel by language and starts the widget, even when the table could not
 * be read.
 */
#include "screens/title/community_site.h"

#include <cstdlib>

#include "core/assets/table_assets.h"
#include "core/build_settings.h"
#include "data/tables/rows/config.h"
#include "engine/service/services.h"

namespace {

constexpr float WIDGET_HEIGHT = 0.2f;

int Number(const std::string& text) {
    // Text that does not begin with a number gives 0.
    return static_cast<int>(std::strtol(text.c_str(), nullptr, 10));
}

std::string SecretOf(const JsonData::CafeTableData& row) {
    // A secret in the build settings goes before the one in the table.
    const std::string& own = BuildSettings::Get().communityClientSecret;
    return own.empty() ? row.clientSecret : own;
}

}  // namespace

void CommunitySite::Start(bool isKorean) {
    Community* site = Services::Get().community.get();
    if (!site) return;
    if (const auto table = ReadEncipheredTable<JsonData::CafeTable_>("c_CafeTable", TableFault::PassOver)) {
        if (const auto* row = table->CafeTable.Get("KO"))
            site->SetUp(Community::Korean{
                .cafeId = Number(row->cafeId), .clientId = row->clientId, .clientSecret = SecretOf(*row)});
        // The EN row uses the same columns differently: cafeId holds the consumer key and clientId
        // the community number.
        if (const auto* row = table->CafeTable.Get("EN"))
            site->SetUp(Community::Global{.consumerKey = row->cafeId,
                                          .secret = SecretOf(*row),
                                          .communityNumber = Number(row->clientId),
                                          .loungeNumber = row->loungeNo});
    }
    site->SetChannel(isKorean ? "ko" : "en");
    site->StartWidget(WIDGET_HEIGHT, false);
}
