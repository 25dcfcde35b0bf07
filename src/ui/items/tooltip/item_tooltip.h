#pragma once

#include <array>
#include <vector>

#include "core/notices.h"
#include "core/singletons.h"
#include "engine/toolkit/tween/tweens.h"
#include "ui/items/tooltip/detail_panel.h"
#include "ui/items/tooltip/detail_place.h"

// The one tooltip: details of an item, a guild skill or an ingredient beside the cell that asks for them, and
// the ring that fills under a finger that is held. It goes away with the next touch elsewhere.
class ItemTooltip : public TSingletonPrefab<ItemTooltip> {
public:
    using TYPE = TooltipType;
    // Which edge of the panel lies at the point.
    enum class PIVOT { MIN, MAX, CENTER };
    struct Pivot {
        PIVOT widthPivot = PIVOT::CENTER;
        PIVOT heightPivot = PIVOT::CENTER;
        bool operator==(const Pivot&) const = default;
    };
    // Where it opens: at a point of the world, or filling the DetailPlace that an object stands in.
    struct Spot {
        Spot(const Vec3& point) : point(point) {}
        Spot(const Object& middle);
        Vec3 point;
        Ref<const DetailPlace> place;
        Rect alsoNamed;  // something in the world that is read along with it, and stays in sight
    };

    // Takes the place of what is shown, whose hide callback is then not called.
    void Show(TYPE type, std::shared_ptr<Data::ItemDataBase> item, const Spot& spot, Pivot pivot,
              ItemCallback ok = {}, PopupCallback hide = {});
    // Of an item that the player need not have. Money, boxes and the like only tell their name and purpose.
    void Show(TYPE type, Data::ITEM_TYPE itemType, int itemIdx, const Spot& spot, Pivot pivot,
              ItemCallback ok = {}, PopupCallback hide = {});
    // Above the point, or below it where the screen ends.
    void ShowWords(std::string words, const Vec3& point);
    // In the place of that part of a window, so that nothing there is hidden by half.
    void ShowWords(std::string words, const Widget& over);
    // After the shown item has changed; hides it when it is gone.
    void RefreshTooltip();
    void ShowGuildSkillTooltip(int skillIdx, int level, const Spot& spot, Pivot pivot);
    void ShowCraftTooltip(RowRef<JsonData::CookLabData> recipe, int slot, const Spot& spot, Pivot pivot,
                          PopupCallback hide = {});
    void ShowPetBookSkillTooltip(std::shared_ptr<Data::ItemDataBase> item, const Spot& spot, Pivot pivot);
    void Hide();
    bool IsShown() const;

    // The ring, under the present touch.
    void ShowLongPress();
    void HideLongPress();
    // Either of them, for the `press` of whatever can be held.
    static void ShowPress(bool down);

    // From the point to the panel's middle, in the world.
    Vec3 GetTooltipPosition(Pivot pivot, const Rect& panel) const;

    void Frame() override;

private:
    void ShowWords(std::string words, const Spot& spot, Pivot pivot, Vec2 size = Vec2(0));

    using Panels = std::vector<Ref<DetailPanel>>;
    const Panels& PanelsFor(Data::ITEM_TYPE type) const;
    void Open(const Panels& panels, DetailRequest request);
    void HidePanels();

    Panels _EquipDetailInfo, _ConsumDetailInfo, _GachaDetailInfo, SkillDetailInfo, CoreDetailInfo;
    Panels GuildSkillTooltip, CookLabTooltip, _PetBookSkillTooltip, _Words;
    Ref<Object> _Place;  // holds the panels
    Ref<Object> _LongPressObj;
    Ref<TweenFill> _LongPress;
    Ref<TweenAlpha> _LongPressCircle;

    std::shared_ptr<Data::ItemDataBase> itemData_;
    TYPE tooltipType_ = TYPE::MAX;
    Pivot tooltipPivot_;
    Spot tooltipPosition_{Vec3(0)};
    ItemCallback okCallback_;
    PopupCallback hideCallback_;
    Vec2 touchedAt_{0};  // last
    bool isInPlace_ = false, leaves_ = false;

    FIELDS(ItemTooltip, _EquipDetailInfo, _ConsumDetailInfo, _GachaDetailInfo, SkillDetailInfo,
           CoreDetailInfo, GuildSkillTooltip, CookLabTooltip, _PetBookSkillTooltip, _Words, _Place,
           _LongPressObj, _LongPress, _LongPressCircle)
    ACTIONS(ItemTooltip, Hide)
};
