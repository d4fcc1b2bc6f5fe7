#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/rectangle.h"

namespace VoEngine {

// What an element asks for on one axis. It gets at least `least`, and `preferred` if there is room; room beyond that is
// shared out by `flexible`. A negative number says nothing.
struct LayoutSizes {
    float least = -1;
    float preferred = -1;
    float flexible = -1;
};

// These three are for components. Only those that run count.
class ILayoutElement {
public:
    virtual ~ILayoutElement() = default;
    // Called before Sizes in each layout, from the bottom of the tree up. For Vertical the widths are settled.
    virtual void Measure(Axis /*axis*/) {}
    virtual LayoutSizes Sizes(Axis axis) = 0;
    virtual int LayoutPriority() const { return 0; }
};
class ILayoutStep {
public:
    virtual ~ILayoutStep() = default;
    virtual void LayOut(Axis axis) = 0;  // called from the top of the tree down
    // False: it sizes its own object, and runs before one that places the children.
    virtual bool PlacesChildren() const = 0;
};
class IAfterLayout {
public:
    virtual ~IAfterLayout() = default;
    virtual void OnAfterLayout() = 0;
};

// What the object's elements ask for together. For each number the highest priority that says something wins, and the
// largest among equals. None is negative, and `preferred` is at least `least`.
LayoutSizes SizesOf(const SceneObject& object, Axis axis);

// Lays out what has been marked, once a frame before the canvases are drawn: all widths first, then all heights.
class Layout {
public:
    // The object's size or what it asks for has changed. This also marks the containers that it lies in.
    void Mark(SceneObject& object);
    // The component, an IAfterLayout, is called once, after the next layout.
    void CallAfterLayout(Component& component);
    void CancelAfterLayout(const Component& component);

    // Lays out now. An after-layout callback may call this too; from inside a step it does nothing.
    void Update();
    bool IsRunning() const { return m_depth > 0; }
    uint32_t Count() const { return m_count; }  // of the trees that were laid out so far

private:
    void LayOutMarked();

    std::vector<Handle<SceneObject>> m_marked;
    std::vector<Handle<SceneObject>> m_round;
    std::vector<Handle<Component>> m_waiting;
    const SceneObject* m_current = nullptr;  // the tree that is being laid out
    int m_depth = 0;
    uint32_t m_count = 0;
};

Layout& TheLayout();  // the running Engine's

}  // namespace VoEngine
