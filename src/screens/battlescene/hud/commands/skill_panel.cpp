/*
 * Offers the one skill book from the summoner's active slot. Init takes the book when a battle
 * begins, Fill draws it when the panel opens, and a touch on the cell or on the use button ends in
 * Choose, which asks WhyNot before it hands the book to the battle manager. books_ holds one entry
 * or none, and an empty list means that nothing usable is equipped. Init has to run before Fill,
 * or the panel has no skill to show.
 */
#include "screens/battlescene/hud/commands/skill_panel.h"

#include "battle/flow/battle_mgr_base.h"
#include "battle/flow/player_mgr_base.h"
#include "battle/units/summoner/summoner_base.h"
#include "core/notices.h"
#include "core/texts/text.h"
#include "data/looks/look.h"
#include "data/model/items/skill_item_data.h"
#include "data/model/user_data.h"
#include "data/tables/rows/items.h"
#include "data/tables/rows/skills.h"
#include "engine/text/format.h"
#include "engine/toolkit/touch/touch.h"
#include "engine/toolkit/widget/label.h"
#include "screens/battlescene/hud/commands/battle_choice.h"
#include "screens/battlescene/hud/commands/skill_button.h"
#include "ui/items/tooltip/item_tooltip.h"
#include "ui/pieces/list/card_cell.h"

COMPONENT(SkillPanel)

using Data::SkillBookItemData;

namespace {
constexpr std::string_view NO_SKILL = "장착한 스킬이 없어요. 소환술사 정보에서 슬롯에 넣어 주세요.";
}

void SkillPanel::Created() {
    _SkillGrid->chosen.Add({this, &SkillPanel::Choose});
    _SkillGrid->made.Add({this, &SkillPanel::ListenTo});
}

// Hooked to the making of a cell, not to its filling: handlers added in ShowSkill would pile up
// with each redraw.
void SkillPanel::ListenTo(Object& cell) {
    TouchArea& area = TouchArea::On(cell);
    area.press.Add([](Object&, bool down) { ItemTooltip::ShowPress(down); });
    area.longPress.Add({this, &SkillPanel::Explain});
}

void SkillPanel::Explain(Object& cell) {
    if (ItemTooltip* tooltip = ItemTooltip::Instance(); tooltip && !books_.empty())
        tooltip->ShowWords(books_[0]->GetDescription(), cell.WorldPosition());
}

void SkillPanel::Init(SkillButton* command) {
    constexpr size_t ACTIVE = 1;
    const auto& book = Data::UserData::Instance()._EquipSummonerSkill[ACTIVE];
    // Emptied before the checks, so a battle without a usable book does not go on with the last
    // one's.
    books_.clear();
    // An empty slot, a book without its table row and a row index of 0 or less all count as no
    // skill.
    if (!book || !book->skillTableData || book->skillTableData->idx <= 0) return;
    books_.push_back(book);
    const auto look = LookOf(Data::ITEM_TYPE::SKILL_BOOK, book->sidx);
    if (command && look) command->SetPicture(*look);
}

// The order decides which reason is told when several hold: silence, no book, mana, weapon,
// target. With too little mana and the wrong weapon it speaks of mana. The test for an empty list
// must stay ahead of the last three, which read books_[0].
std::string SkillPanel::WhyNot() const {
    if (BattleMgrBase::Instance && BattleMgrBase::Instance->IsSummonerSilence())
        return DisplayText("침묵에 걸려 스킬을 쓸 수 없어요.");
    if (books_.empty()) return DisplayText(NO_SKILL);
    const bool isEnough =
        BattleMgrBase::Instance && BattleMgrBase::Instance->IsEnoughMP(books_[0]->tableData->m_nmana);
    if (!isEnough) return DisplayText("마나가 부족합니다.");
    const PlayerMgrBase* side = PlayerMgrBase::OfPlayer();
    const SummonerBase* summoner = side ? side->_Summoner.get() : nullptr;
    // Past this test summoner is not null, which the target check below relies on.
    if (!summoner || !books_[0]->CanUseWeaponType(summoner->GetWeaponType()))
        return DisplayText("필요무기를 착용하고 있지 않습니다.");
    return summoner->HasTarget(*books_[0]) ? "" : DisplayText("지금은 이 스킬을 받을 친구가 없어요.");
}

void SkillPanel::Fill() {
    _SkillGrid->Fill<BattleChoice>(books_.size(), {this, &SkillPanel::ShowSkill});
    _Effect->SetText(books_.empty() ? "" : books_[0]->GetDescription());
    ShowNextStep();
}

// Three states: no book, waiting for a target, ready. The use button shows only in the last.
void SkillPanel::ShowNextStep() {
    const bool isAiming = BattleMgrBase::Instance && BattleMgrBase::Instance->isSelectMode;
    _Use->SetActive(!books_.empty() && !isAiming);
    _Name->SetText(books_.empty() ? DisplayText(NO_SKILL)
                   : isAiming     ? Format("{0}  [FFD877]{1}[-]", books_[0]->GetName(),
                                           DisplayText("누구에게 쓸지 누르세요."))
                                  : books_[0]->GetName());
}

void SkillPanel::ShowSkill(BattleChoice& cell, int index) {
    const SkillBookItemData& book = *books_[static_cast<size_t>(index)];
    if (const auto look = LookOf(Data::ITEM_TYPE::SKILL_BOOK, book.sidx)) cell.SetLook(*look);
    const int mana = book.tableData->m_nmana;
    cell.SetCost(mana, BattleMgrBase::Instance && BattleMgrBase::Instance->IsEnoughMP(mana));
    // The same answer that Choose acts on, so the dimmed look and the refusal agree.
    cell.Card().Set(CardCell::Mark::Disabled, !WhyNot().empty());
    cell.Card().Set(CardCell::Mark::Selected,
                    BattleMgrBase::Instance && BattleMgrBase::Instance->isSelectMode);
}

// OnUse comes here with 0 and without a check; that index exists because ShowNextStep hides the
// button while books_ is empty.
void SkillPanel::Choose(int index) {
    const SkillBookItemData& book = *books_[static_cast<size_t>(index)];
    if (!BattleMgrBase::Instance) return;
    if (const std::string reason = WhyNot(); !reason.empty()) return Notices::ShowRefusal(reason);
    // Before the two redraws, since both read isSelectMode.
    BattleMgrBase::Instance->OnSelectTarget(book);
    _SkillGrid->Refresh();  // it may wait for a target now
    ShowNextStep();
}
