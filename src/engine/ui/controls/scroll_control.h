#pragma once

#include <memory>
#include <tuple>

#include "engine/ui/controls/sliders.h"
#include "engine/ui/layout/layout.h"

namespace VoEngine {

// What happens when the content is moved past its ends.
enum class ScrollEnds { Unrestricted, Elastic, Clamped };
enum class BarVisibility { Permanent, AutoHide, AutoHideAndExpandViewport };  // the last two are alike

// Lets the player move the rectangle `content` inside `viewport`, or inside its own rectangle, by dragging, by the
// wheel and by scroll bars. The content runs on after a fling. It moves by unscaled time, and without a content does
// nothing. A RectMask on the viewport hides the rest.
//
// Settings: content, viewport, horizontal, vertical, ends, elasticity, inertia, deceleration, wheelStep, horizontalBar,
// verticalBar, horizontalBarVisibility, verticalBarVisibility.
class ScrollControl : public UIComponent, public IDragHandler, public IWheelHandler, public IAfterLayout {
public:
    Rectangle& Viewport() const { return mViewport ? *mViewport : GetRectangle(); }
    void StopMovement() { mVelocity = {}; }
    bool IsDragging() const { return m_isDragging; }
    void ShiftContent(const Vector2& way);  // without disturbing a drag or its velocity
    // 0 with the content's left or bottom end in view, 1 with the other.
    virtual float NormalizedPosition(Axis axis);
    virtual void SetNormalizedPosition(Axis axis, float share);

    ScrollBar* Bar(Axis axis) const { return m_bars[axis].Get(); }
    void SetBar(Axis axis, ScrollBar* bar);
    BarVisibility VisibilityOfBar(Axis axis) const { return m_barVisibility[axis]; }
    void SetVisibilityOfBar(Axis axis, BarVisibility visibility);

    // A derived class may add to these, and another component may call them. OnDragBegin also makes a drag that is
    // under way go on from where the content is now.
    void OnDragMayFollow(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;
    bool RunsOn() const override;
    void OnWheel(const PointerEvent& event) override;
    void OnAfterLayout() override;
    void Declare(Settings& settings) override;

    Handle<Rectangle> mContent;
    Handle<Rectangle> mViewport;
    bool mScrolls[2] = {true, true};  // by Axis
    ScrollEnds mEnds = ScrollEnds::Elastic;
    float mElasticity = 0.1f;  // about the seconds that the way back takes
    bool mHasInertia = true;
    float mDeceleration = 0.135f;  // the share of the velocity that is left after a second
    float mWheelStep = 80;         // units for a notch
    Vector2 mVelocity;             // units a second
    Listeners<Vector2> mOnMoved;   // with the normalized position

protected:
    // A derived class that overrides these calls them too.
    void OnWake() override;
    void OnEnable() override;
    void OnDisable() override;
    void OnAfterFrame() override;

    // For a list that has cells only for the part of its content that is near the view.
    virtual void Measure();  // finds the two bounds anew
    // From which share of the whole to which the content exists.
    virtual std::pair<float, float> PartThatExists() const { return {0, 1}; }
    virtual float FlingFactor() const { return 1; }
    virtual bool MayRunOn() { return true; }  // asked in each frame after a fling, when the velocity is settled

    // In the viewport's own space. A content that is smaller than the view counts as large as that.
    const Rect& ViewBounds() const { return m_view; }
    const Rect& ContentBounds() const { return m_content; }
    // How far the content has to go to cover the view again, after it has made that move.
    Vector2 WayBack(const Vector2& move) const;
    void MoveTo(Vector2 position);  // a clamped content stops at its ends

private:
    using Shown = std::tuple<Rect, Rect, std::pair<float, float>>;

    void RunOn(float seconds);
    void ShowOnBars();

    Handle<ScrollBar> m_bars[2];
    BarVisibility m_barVisibility[2] = {};
    std::unique_ptr<Referable> m_barListeners[2];  // own the callbacks on the bars
    Rect m_view;
    Rect m_content;
    bool m_isDragging = false;
    Vector2 m_dragStart;
    Vector2 m_positionAtDragStart;
    Vector2 m_lastPosition;
    Shown m_lastShown;
    bool m_isSettingBars = false;
};

// How far a content follows when it is dragged that far past its end. It never gets to viewSize.
float RubberBand(float overshoot, float viewSize);

}  // namespace VoEngine
