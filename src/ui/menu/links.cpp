/*
 * Resolves link names to articles of the community site or to web pages, by the row whose
 * buttonurl is the name. ArticleOf is the common step: it picks the column for the site's channel
 * and reads a number from it. TellOfPage goes the other way, from an article's number back to a
 * name, for LocalCommunity.
 */
#include "ui/menu/links.h"

#include <algorithm>

#include "core/global/global_data.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/tables/data_manager.h"
#include "data/tables/find_row.h"
#include "data/tables/rows/config.h"
#include "engine/files/device.h"
#include "engine/scene/world.h"
#include "engine/service/local.h"
#include "engine/text/read_number.h"
#include "ui/menu/chances.h"
#include "ui/menu/doors.h"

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

// The names of the links, as the buttons that lead there say them.
constexpr std::pair<std::string_view, std::string_view> PAGES[] = {
    {"terms", "이용약관"},
    {"privacyinfo", "개인정보 처리방침"},
    {"agreeservice", "서비스 이용약관"},
    {"agreeprivate", "개인정보 처리방침"},
    {"chanceinfo", "확률 안내"},
    {"event", "이벤트"},
    {"notice", "공지"},
};

// Where no community site can be reached. Its home also opens by itself at the sign-in, so that is no more
// than a line.
void TellOfPage(int article) {
    const std::string text = DisplayText("이 페이지는 게임 밖의 커뮤니티 게시판에 있어요.");
    if (article == LocalCommunity::HOME) return Notices::ShowLine(text, Notices::YELLOW);
    // Each name is resolved anew and compared, so the match follows the present channel. A name
    // without an article yields nullopt, which equals no number; if two names share one, the
    // earlier in PAGES wins.
    const auto* page = std::ranges::find_if(
        PAGES, [article](const auto& entry) { return ArticleOf(std::string(entry.first)) == article; });
    const bool isKnown = page != std::end(PAGES);
    if (auto* chances =
            isKnown && page->first == "chanceinfo" ? World::Current().Find<ChancesPopup>(true) : nullptr)
        return chances->Open();
    Notices::Show(DisplayText(isKnown ? page->second : "공식 커뮤니티"), text);
}
[[maybe_unused]] const bool isToldOfPages = (LocalCommunity::tell = &TellOfPage, true);

// Way's constructor links the object into a list by its address, so these must live as long as the
// program.
const Doors::Way wayToEvent(
    "Event", [] { return Links::HasArticle("event"); }, [] { Links::OpenArticle("event"); });
const Doors::Way wayToNotice(
    "Notice", [] { return Links::HasArticle("notice"); }, [] { Links::OpenArticle("notice"); });

}  // namespace

bool Links::HasArticle(const std::string& name) {
    return ArticleOf(name).has_value();
}

bool Links::OpenArticle(const std::string& name) {
    // A value means that there is a community, since ArticleOf gives none without one; so the
    // pointer is used unchecked below.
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
    // The article needs all three conditions; otherwise the row's m_strEnurl is opened as a link,
    // and a name without a row does nothing.
    if (isKorean && site && site->Channel() == "ko") {
        OpenArticle(name);
    } else if (const auto link = FindLink(name)) {
        OpenLink(link->m_strEnurl);
    }
}
