/*
 * Fills the places in a skill's description with numbers from its roles. GetSkillInfo walks the
 * translated text from bracket to bracket, lets Split take a place apart, finds the role's number
 * with ShownValue and scales it by the chosen talent. The result is written over the place in the
 * same string.
 */
#include "data/texts/skill_info.h"

#include <cmath>

#include "core/global/global_data.h"
#include "core/texts/text.h"
#include "data/tables/data_manager.h"
#include "engine/text/format.h"
#include "engine/text/trim.h"

namespace {

constexpr float STATUS_RATE = Data::GlobalData::STATUS_RATE;

// Role, selector and suffix of a place; false when it is none.
bool Split(std::string_view inside, std::array<std::string_view, 3>& parts) {
    inside = Trim(inside);
    for (size_t part = 0; part < parts.size(); ++part) {
        size_t comma = inside.find(',');
        parts[part] = inside.substr(0, comma);
        // A single part is no place, so colour tags such as [-] stay as they are. With two parts
        // the suffix remains empty.
        if (comma == inside.npos) return part > 0;
        inside.remove_prefix(comma + 1);
    }
    return true;
}

}  // namespace

std::optional<float> ShownValue(const SkillRoleData& role, std::string_view selector) {
    for (const std::vector<float>* list : {&role.rateValue, &role.referAValue, &role.referBValue})
        if (list->size() >= 2 && Format("{0}", (*list)[1]) == selector) return (*list)[0];
    return {};
}

std::string GetSkillInfo(const SkillData& data, int jam1, int jam2, bool areMost, const SkillRoles* roles,
                         const TalentMarks& marks) {
    std::string text = DisplayText(data.info);
    size_t open = 0;
    while ((open = text.find('[', open)) != text.npos) {
        size_t close = text.find(']', open);
        if (close == text.npos) break;
        std::array<std::string_view, 3> parts;
        if (!Split(std::string_view(text).substr(open + 1, close - open - 1), parts)) {
            open = close;
            continue;
        }
        auto [id, selector, suffix] = parts;
        // Any other selector takes the full rate, so its share is 1 and the number stays unscaled.
        float talent = selector == "2" ? jam2 : selector == "1" ? jam1 : STATUS_RATE;
        // Cut to whole percent, not rounded: 85.7% counts as 0.85.
        float share = static_cast<float>(static_cast<int>(talent / STATUS_RATE * 100)) / 100;
        const SkillRoleData* role = roles ? roles->skillRole.Get(id) : nullptr;
        const float number = role ? share * ShownValue(*role, selector).value_or(0) : 0.0f;
        std::string shown =
            areMost ? Format("{0}", std::round(number * 100) / 100) : Format("{0:F2}", number);
        shown += suffix;
        if (areMost) shown = Format(DisplayText("최대 {0}"), shown);
        std::string value = "[FF9F28]" + shown + "[-]";
        if (selector == "1" || selector == "2") value += marks[selector == "1" ? 0 : 1];
        text.replace(open, close - open + 1, value);
        // Goes on behind the new value, whose own colour tags must not be searched again.
        open += value.size();
    }
    return text;
}

// The number before it tells the talent in whole percent.
std::string TalentMark(int before, int now) {
    // 857 and 859 both become 85 and get no mark, as the shown value would not differ.
    before /= 10;
    now /= 10;
    return now > before ? "[7DE8C8]▲[-]" : now < before ? "[FF9B7C]▼[-]" : "";
}

std::string GetSkillInfo(const SkillData& data, int jam1, int jam2, bool areMost, const TalentMarks& marks) {
    return GetSkillInfo(data, jam1, jam2, areMost, DataManager::Instance()._SkillRoles.get(), marks);
}
