/*
 * Keeps a list of the topmost objects whose trees need a layout, and works through it in rounds.
 * For each axis a tree is measured from the leaves up, then laid out from the top down. Update
 * then calls the waiting components one at a time and lays out again after each, since a callback
 * may mark more. m_current is set only while a tree is being laid out and turns away an Update
 * from inside a step, and m_depth leaves the callbacks to the outermost Update.
 */
#include "engine/ui/layout/layout.h"

#include <algorithm>
#include <climits>

#include "base/guarded_call.h"
#include "engine/scene/object.h"

namespace VoEngine {

namespace {

// A layout may mark other trees, and a callback may ask to be called again. After so many rounds the rest waits for the
// next frame.
constexpr int layoutRoundLimit = 8;

bool HasStep(const SceneObject& object, bool onlyContainers) {
    bool hasOne = false;
    object.ForEachRunning<ILayoutStep>([&](ILayoutStep& step) { hasOne |= !onlyContainers || step.PlacesChildren(); });
    return hasOne;
}

// Both walks go by index, because a step may change the children.
void MeasureTree(const SceneObject& object, Axis axis) {
    // Below an object without a step nothing is laid out, so its children are not measured either.
    for (int index = 0; index < object.ChildCount() && HasStep(object, false); ++index)
        MeasureTree(*object.Child(index), axis);
    object.ForEachRunning<ILayoutElement>([axis](ILayoutElement& element) { element.Measure(axis); });
}

void LayOutTree(const SceneObject& object, Axis axis) {
    if (!HasStep(object, false)) return;
    // Steps that size the object itself come first, because those that place children divide up
    // that size.
    for (const bool placesChildren : {false, true}) {
        object.ForEachRunning<ILayoutStep>([&](ILayoutStep& step) {
            if (step.PlacesChildren() == placesChildren) step.LayOut(axis);
        });
    }
    for (int index = 0; index < object.ChildCount(); ++index)
        LayOutTree(*object.Child(index), axis);
}

}  // namespace

LayoutSizes SizesOf(const SceneObject& object, Axis axis) {
    constexpr float LayoutSizes::* fields[] = {&LayoutSizes::least, &LayoutSizes::preferred, &LayoutSizes::flexible};
    // Pairs compare by priority first and by size second, so 80 at priority 1 beats 120 at
    // priority 0. A number that no element states stays 0.
    std::pair<int, float> best[] = {{INT_MIN, 0}, {INT_MIN, 0}, {INT_MIN, 0}};
    object.ForEachRunning<ILayoutElement>([&](ILayoutElement& element) {
        const LayoutSizes sizes = element.Sizes(axis);
        for (int index = 0; index < 3; ++index)
            if (const float size = sizes.*fields[index]; size >= 0)
                best[index] = std::max(best[index], {element.LayoutPriority(), size});
    });
    return {best[0].second, std::max(best[0].second, best[1].second), best[2].second};
}

void Layout::Mark(SceneObject& object) {
    SceneObject* top = &object;
    // Climbs as long as the parent places its children, so nested containers are laid out once,
    // from their common top.
    while (top->Parent() && HasStep(*top->Parent(), true))
        top = top->Parent();
    // Resizing during a layout marks the same tree again. Ignoring that keeps it from being laid
    // out in every round.
    if (top == m_current || !HasStep(*top, false)) return;
    if (std::ranges::find(m_marked, top, &Handle<SceneObject>::Get) == m_marked.end()) m_marked.emplace_back(top);
}

void Layout::CallAfterLayout(Component& component) {
    CancelAfterLayout(component);
    m_waiting.emplace_back(component);
}

void Layout::CancelAfterLayout(const Component& component) {
    std::erase(m_waiting, &component);
}

// Only the outermost call runs callbacks, so none is called from inside itself.
void Layout::Update() {
    if (m_current) return;
    ++m_depth;
    LayOutMarked();
    // The number of calls is fixed at the start: 3 waiting components allow 24, and what is left
    // stays in the list.
    for (size_t calls = m_waiting.size() * layoutRoundLimit; m_depth == 1 && !m_waiting.empty() && calls > 0; --calls) {
        Component* component = m_waiting.front().Get();
        // Taken out before the call, so that the callback can put itself in line again.
        m_waiting.erase(m_waiting.begin());
        auto* callback = dynamic_cast<IAfterLayout*>(component);
        if (callback && component->IsRunning())
            GuardedCall("Layout", "OnAfterLayout", [&] { callback->OnAfterLayout(); });
        LayOutMarked();
    }
    --m_depth;
}

void Layout::LayOutMarked() {
    for (int round = 0; round < layoutRoundLimit && !m_marked.empty(); ++round) {
        // Marks made during this round land in the other list and wait for the next one, so the
        // loop's own list does not change under it.
        m_round.swap(m_marked);
        for (const Handle<SceneObject>& top : m_round) {
            m_current = top.Get();
            if (!m_current) continue;
            ++m_count;
            GuardedCall("Layout", "LayOut", [this] {
                for (const Axis axis : {Horizontal, Vertical}) {
                    MeasureTree(*m_current, axis);
                    LayOutTree(*m_current, axis);
                }
            });
        }
        m_current = nullptr;
        m_round.clear();
    }
}

}  // namespace VoEngine
