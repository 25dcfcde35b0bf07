/*
 * Checks the pictures of the help pages and the steps of the guided tour, each only if its table
 * could be read. For the tour it first collects every mark that layouts or code set, then goes
 * through the steps and compares their targets, pictures and save points with that set and with
 * the tour's rules. At the end it makes sure that each rule leads to a step that exists.
 */
#include "tools/check/tour.h"

#include <algorithm>
#include <set>

#include "data/tables/guide_steps.h"
#include "data/tables/rows/config.h"
#include "data/tables/rows/quests.h"
#include "engine/layout/template.h"
#include "engine/text/utf8.h"
#include "screens/guide/moments.h"
#include "screens/guide/tutorial_manager.h"
#include "screens/travel/asset_groups.h"
#include "tools/check/faults.h"
#include "tools/pack/plan.h"
#include "ui/tutorial_object.h"

namespace {

// Marks are kept in lower case and targets are lowered before the search, so case makes no
// difference.
void CollectMarks(const Template::Node& node, std::set<std::string>& marks) {
    if (const std::string* mark = node.Attribute("_ObjectIdx")) marks.insert(LowerCase(*mark));
    for (const Template::Node& child : node.children) CollectMarks(child, marks);
}

std::set<std::string> MarksOf(const ContentPlan& plan) {
    std::set<std::string> marks;
    // Some marked objects are made by code and stand in no layout; without them their steps would
    // be reported.
    for (std::string_view mark : TutorialObject::MADE_BY_CODE) marks.insert(LowerCase(mark));
    for (const auto& [name, place] : plan.assets) {
        const bool isLayout =
            place.asset.part == BundlePart::Template || place.asset.part == BundlePart::Scene;
        // A plain search of the text comes first, so that layouts without any mark need not be
        // parsed.
        if (!isLayout || plan.texts.at(place.asset.source).find("_ObjectIdx") == std::string::npos) continue;
        // A layout that gives no result here adds no marks.
        if (const auto layout = Template::Read(plan.texts.at(place.asset.source), name))
            CollectMarks(layout->Root(), marks);
    }
    return marks;
}

bool IsLesson(const std::string& picture) {
    // Only the asset's name is compared, not its bundle.
    return std::ranges::any_of(AssetGroups::TUTORIAL_IMAGES,
                               [&](const AssetEntry& each) { return each.asset == picture; });
}

bool GoesOnInTown(int step) {
    // The town can resume at the last step, or at one for which a rule of the moment Town exists.
    return step == GuideStep::LAST || std::ranges::any_of(TourRules(), [step](const TourRule& rule) {
               return rule.moment == TourMoment::Town && rule.step == step;
           });
}

}  // namespace

std::vector<std::string> CheckTour(const ContentPlan& plan, const StaticTables& tables) {
    const TableDocuments documents = ReadTableDocuments(plan);
    TableFaultList faults(documents);
    if (tables._GlobalConfigureTable)
        for (const auto& [title, page] : tables._GlobalConfigureTable->popupimg)
            if (!IsLesson(page.m_strname))
                faults.Add("c_globalconfigtable",
                           "popupimg " + title + ": the lobby loads no picture " + page.m_strname,
                           "popupimg." + title);
    if (!tables._TutorialTable) return faults.Take();

    const JsonData::TutorialTable& table = *tables._TutorialTable;
    const std::set<std::string> marks = MarksOf(plan);
    for (const auto& [key, step] : table.tutorialdesc) {
        // The number goes into both the message and the path that tells the list which entry is
        // meant.
        auto report = [&, key = key](const std::string& fault) {
            const std::string number = std::to_string(key);
            faults.Add("c_tutorial", "tutorialdesc " + number + ": " + fault, "tutorialdesc." + number);
        };
        // Empty and "0" both mean that the step points at nothing.
        const bool hasTarget = !step.m_strobject.empty() && step.m_strobject != "0";
        if (hasTarget && !marks.contains(LowerCase(step.m_strobject)))
            report("no layout marks anything as " + step.m_strobject + ", nor does code");
        // A step that blocks until something is touched would never end without a target.
        if (step.m_nblockstep > 0 && !hasTarget) report("it waits for a touch on nothing");
        if (step.m_ndialogtype == static_cast<int>(TutorialManager::TEXT_TYPE::FULLIMAGE) &&
            !IsLesson(step.m_strdsec))
            report("the lobby loads no picture " + step.m_strdsec);
        // 0 saves nothing. Any other value must be the step's own number, and the town must be
        // able to resume there: step 12 may save 12 if a Town rule has it, but never 11.
        if (step.m_nsavepoint != 0 && (step.m_nsavepoint != key || !GoesOnInTown(key)))
            report("the town cannot go on from what it saves");
    }
    // The missing step has no entry of its own, so the fault points at the whole list.
    for (const TourRule& rule : TourRules())
        if (!table.tutorialdesc.contains(rule.next))
            faults.Add("c_tutorial", "tutorialdesc lacks the step " + std::to_string(rule.next),
                       "tutorialdesc");
    return faults.Take();
}
