#pragma once

#include <string>
#include <string_view>

#include "engine/draw/shapes.h"
#include "engine/record/fields.h"
#include "engine/scene/component.h"

// Marks something that the guided tour can point at: <add.TutorialObject _ObjectIdx="GuildQuest"/>. The
// steps of the tour (table tutorialdesc) name it; the packer refuses names that nothing bears.
class TutorialObject : public Component {
public:
    // Marks that screens put on cells of their lists, which no layout can.
    static constexpr std::string_view RECIPE = "고기경단 아이콘", CHAPTER = "챕터1버튼", PET = "터틀아이콘",
                                      GUILD_SKILL = "소환술스킬아이콘", STAGE = "StageRow1",
                                      MATERIAL = "CookMaterial1";
    static constexpr std::string_view MADE_BY_CODE[] = {RECIPE, CHAPTER, PET, GUILD_SKILL, STAGE, MATERIAL};
    // A cell is marked once, however often it is filled.
    static void Mark(Object& cell, std::string_view name);

    // The first of that name in sight, or null.
    static const TutorialObject* Find(std::string_view name);

    // Whatever the case of its letters.
    bool Equals(std::string_view idx) const;
    // Its place in the pixels of another object.
    Rect GetRect(const Object& parent) const;
    // The same of the popup that it stands in; empty: of none.
    Rect GetSurroundings(const Object& parent) const;

    void Shown() override;
    void Hidden() override;

private:
    std::string _ObjectIdx;

    FIELDS(TutorialObject, _ObjectIdx)
};
