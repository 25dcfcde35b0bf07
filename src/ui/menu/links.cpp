#include "ui/menu/links.h"

#include "core/global/global_data.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "engine/files/device.h"
#include "engine/service/services.h"
#include "engine/text/read_number.h"

namespace {

auto FindLink(const std::string& name) {
    return FindRow(DataManager::Instance()._ZStringTable, &JsonData::ZStringTable::buttonurl, name);
}

std::optional<int> ArticleOf(const std::string& name) {
    const Community* site = Services::Get().community.get();
    const auto link = FindLink(name);
    if (!site || !link) return std::nullopt;
    return ReadNumber(site->Channel() == "ko" ? link->m_strurl : link->m_strEnurl);
}

}  // namespace

bool Links::HasArticle(const std::string& name) {
    return ArticleOf(name).has_value();
}

bool Links::OpenArticle(const std::string& name) {
    const std::optional<int> article = ArticleOf(name);
    if (article)
        Services::Get().community->OpenArticle(*article);
    else
        Log::Error("No article of the community is named ", name);
    return article.has_value();
}

void Links::OpenPage(const std::string& name) {
    const Community* site = Services::Get().community.get();
    const bool isKorean = Data::GlobalData::Instance()->GetMyLanguage() == "KO";
    if (isKorean && site && site->Channel() == "ko") {
        OpenArticle(name);
    } else if (const auto link = FindLink(name)) {
        OpenLink(link->m_strEnurl);
    }
}
