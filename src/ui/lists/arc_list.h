#pragma once

#include "ui/lists/recycled_list.h"

namespace VoUI {

// A list on an arc, like a wheel whose hub lies Radius to the left. Only the items inside a window of WideAngle exist,
// and each is named by its row. A vertical drag turns the wheel; it runs on, and then brings the nearest item to the
// object's pivot. Let go at rest, or stopped by a touch, it stays where it is, unless centersAtRest is set. Angles are
// degrees, and it moves by unscaled time.
//
// Settings: Radius, Angle (between two items), WideAngle, itemPrefab, Speed (degrees for a unit of dragging),
// InertiaSpeed, Deceleration (the share of the velocity that is left after a second), centersAtRest.
class KyScrollRound final : public UIComponent, public IDragHandler {
public:
    // Begins anew at the first rows. The first call fixes the place of the hub. Throws if the angles give no window of
    // at most a thousand items.
    void SetTotal(int32_t count);
    void OnRefresh();                                   // fills the items again
    void OnCenter(const SceneObject& ts, float speed);  // to the shown item of that name, in 1 / speed seconds
    bool IsActive() const { return IsRunning() && m_Content && m_ItemCount > 0; }

    void OnDragMayFollow(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    bool RunsOn() const override;
    void Declare(Settings& settings) override;

    float Radius = 0;
    float Angle = 10;
    float WideAngle = 100;
    Handle<SceneObject> itemPrefab;
    float Speed = 0.05f;
    float InertiaSpeed = 1;
    float Deceleration = 0.1f;
    bool centersAtRest = false;
    OnRefreshItemDelegate OnRefreshItem;
    OnRefreshItemDelegate OnCenterItem;  // when a move to the centre has ended

private:
    struct SCItem {
        int32_t nIndex;
        Handle<SceneObject> ts;
    };
    struct Centering {
        float from;
        float to;
        float speed;
        Handle<SceneObject> item;
        float progress = 0;
    };

    void OnFrame() override;
    void OnAfterFrame() override;
    void OnDisable() override { m_Dragging = false; }

    void MakeContent();
    bool HasWindow() const { return Angle > 0 && WideAngle >= 0 && WideAngle <= Angle * 1000; }
    void SetAngle(float angle);
    void PoolItemsOutside(int32_t first, int32_t last);
    void CreateItem(int32_t index);
    float CenteredAngle(const SCItem& item) const { return static_cast<float>(item.nIndex) * Angle - WideAngle / 2; }
    void RunOn(float seconds);

    int32_t m_ItemCount = 0;
    uint32_t m_turns = 0;  // counts the calls of SetAngle, so that it notices one from inside a callback
    bool m_isRefreshing = false;
    std::vector<SCItem> m_ItemList;
    ItemPool m_ItemPool;
    Handle<SceneObject> m_Content;
    float m_CurAngle = 0;
    float m_PrevAngles = 0;
    float m_ViewAngleMax = 0;  // it rests between 0 and this
    float m_Velocity = 0;
    bool m_Dragging = false;
    bool m_runsOn = false;  // since the last drag began, until it turns to the nearest item
    float m_StartAngles = 0;
    Vector2 m_PointerStartLocalCursor;
    std::optional<Centering> m_centering;
};

}  // namespace VoUI
