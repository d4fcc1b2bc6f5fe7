/*
 * Keeps the tree of scene objects: who owns whom, which objects are active, how they end and which
 * components they carry. An object is owned by its parent's list of children or by the scene's
 * roots, and each move takes it out of one list and hands it to another. Changes to activity and
 * endings first set flags across the whole subtree and then run component hooks, since hooks may
 * change the tree again. Destroy only queues an object with the scene, whereas DestroyNow runs the
 * last hooks and moves it to the scene's graveyard. Each structural change raises a version number
 * up to the root.
 */
#include "engine/scene/object.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/rectangle.h"
#include "engine/scene/scene.h"

namespace VoEngine {

namespace {

// Hands over the ownership of `wanted`, which must be in the list. The pointer is moved out before
// the erase, so only an empty slot is removed and the object lives on.
template <class T>
std::unique_ptr<T> TakeFrom(std::vector<std::unique_ptr<T>>& owners, const T& wanted) {
    // What came last mostly goes first.
    const auto found = std::find_if(owners.rbegin(), owners.rend(), [&](auto& each) { return each.get() == &wanted; });
    std::unique_ptr<T> taken = std::move(*found);
    // The base of a reverse iterator lies one past its element, hence the - 1.
    owners.erase(found.base() - 1);
    return taken;
}

}  // namespace

std::string SceneObject::Path() const {
    return m_parent ? m_parent->Path() + "/" + m_name : m_name;
}

void SceneObject::SetLayer(int layer) {
    if (layer < 0 || layer > 31) throw std::out_of_range("a layer is a number from 0 to 31");
    m_layer = layer;
}

void SceneObject::SetLayerOfTree(int layer) {
    Walk(Inactive::Include, [layer](SceneObject& object) { object.SetLayer(layer); });
}

Scene& SceneObject::OwnScene() const {
    if (!m_scene) throw std::logic_error("an object of a template can only be read and copied");
    return *m_scene;
}

// ---- Activity

void SceneObject::SetActive(bool isActive) {
    if (m_isActive == isActive) return;
    m_isActive = isActive;
    MarkTreeChanged();
    // Below an inactive parent this finds nothing to do: the flag is stored and counts once the
    // parent becomes active.
    FollowActivity();
    if (m_parent) m_parent->Tell("OnChildChanged", &Component::OnChildChanged);
}

// All flags are set before any hook runs, and each component then does what is due by the flags of that moment. So a
// hook may switch, move and destroy whatever it likes.
void SceneObject::FollowActivity() {
    // The parent's flag already sums up everything above it, so one level is enough.
    const bool isActive = m_scene && m_isActive && !m_isEnding && (!m_parent || m_parent->m_isActiveInHierarchy);
    if (isActive == m_isActiveInHierarchy) return;
    std::vector<Component*> concerned;
    SpreadActivity(isActive, concerned);
    for (Component* component : concerned) {
        if (isActive)
            component->Wake();
        else
            component->StopRoutines();
    }
    // A second pass, so that every component collected here has been through Wake, or has had its
    // routines stopped, before the first one runs or stops.
    for (Component* component : concerned)
        component->RunOrStop();
}

void SceneObject::SpreadActivity(bool isActive, std::vector<Component*>& concerned) {
    m_isActiveInHierarchy = isActive;
    for (const auto& component : m_components)
        concerned.push_back(component.get());
    // A child that is switched off itself is passed over with all below it. Its flag is false
    // already, so nothing there needs a change.
    for (const auto& child : m_children)
        if (child->m_isActive && !child->m_isEnding) child->SpreadActivity(isActive, concerned);
}

// ---- The end

void SceneObject::Destroy() {
    if (m_isEnding || IsGone()) return;
    // The guard above lets an object into the queue once. For an object of a template OwnScene
    // throws before anything is marked.
    OwnScene().m_doomedObjects.push_back(this);
    // Children aren't marked, so handles to them still work and they can be moved away in time.
    SetGoneWithComponents(true);
}

void SceneObject::DestroyNow() {
    if (m_isEnding) return;
    Scene& scene = OwnScene();
    std::vector<Component*> concerned;
    BeginEnding(concerned);
    for (Component* component : concerned)
        component->RunOrStop();
    // Finish starts only after all components of the tree have been through RunOrStop.
    for (Component* component : concerned)
        component->Finish();
    SetTreeGone();
    // TakeOut clears m_parent, so it is read first.
    SceneObject* parent = m_parent;
    // The object is parked and not freed, because hooks or loops further up the call stack may
    // still be using it.
    scene.m_graveyard.push_back(TakeOut());
    if (parent) parent->Tell("OnChildrenChanged", &Component::OnChildrenChanged);
}

// While the last hooks run, the tree can be read through handles but no longer changed.
void SceneObject::BeginEnding(std::vector<Component*>& concerned) {
    m_isEnding = true;
    m_isActiveInHierarchy = false;
    // Destroy may have marked the object as gone earlier; this makes its handles work again for
    // the last hooks.
    SetGoneWithComponents(false);
    // The exchange collects a component once, even if its own ending has already begun.
    for (const auto& component : m_components)
        if (!std::exchange(component->m_isEnding, true)) concerned.push_back(component.get());
    for (const auto& child : m_children)
        if (!child->m_isEnding) child->BeginEnding(concerned);
}

void SceneObject::SetTreeGone() {
    SetGoneWithComponents(true);
    for (const auto& child : m_children)
        child->SetTreeGone();
}

// Components have a flag of their own that their handles read, so marking the object alone would
// leave those handles working.
void SceneObject::SetGoneWithComponents(bool isGone) {
    SetGone(isGone);
    for (const auto& component : m_components)
        component->SetGone(isGone);
}

// ---- The tree

void SceneObject::SetParent(SceneObject* parent, Keep keep) {
    // With the same parent nothing happens, not even a move to the last place.
    if (parent == m_parent || m_isEnding) return;
    Scene& scene = OwnScene();
    // Everything that can be refused is checked before the tree is touched, so a throw leaves it
    // as it was.
    if (parent && (parent->m_scene != m_scene || parent->m_isEnding || parent->IsInside(*this)))
        throw std::invalid_argument(parent->Path() + " can't be the parent of " + Path());
    // A parent at depth 126 can take a tree of height 2, which ends at 128, but not one of height
    // 3.
    if (parent && parent->Depth() + Height() > depthLimit)
        throw std::invalid_argument("the tree would be too deep below " + parent->Path());

    // The world placement depends on the parents, so it has to be read before the move.
    const Vector3 position = Position();
    const Quaternion rotation = Rotation();
    const Vector3 scale = Scale();
    SceneObject* oldParent = m_parent;
    if (parent)
        parent->Adopt(TakeOut());
    else
        scene.m_roots.push_back(TakeOut());
    MarkMoved();
    if (m_rectangle) m_rectangle->Place();
    if (keep == Keep::World) {
        const Vector3 outer = parent ? parent->Scale() : Vector3{1, 1, 1};
        SetPosition(position);
        SetRotation(rotation);
        // A world scale of 6 below a parent scaled by 2 becomes 3. A parent scaled to 0 gives a
        // number that isn't finite, which the setter ignores.
        SetLocalScale({scale.x / outer.x, scale.y / outer.y, scale.z / outer.z});
    }

    // Only components that ran before the move and still run after it hear of the new parent;
    // those that the move itself starts or stops don't.
    std::vector<Component*> moved;
    for (Component* component : GetAllBelow<Component>())
        if (component->m_isRunning) moved.push_back(component);
    FollowActivity();
    for (Component* component : moved)
        if (component->m_isRunning) component->Call("OnParentChanged", &Component::OnParentChanged);
    if (oldParent) oldParent->Tell("OnChildrenChanged", &Component::OnChildrenChanged);
    if (parent) parent->Tell("OnChildrenChanged", &Component::OnChildrenChanged);
}

bool SceneObject::IsInside(const SceneObject& tree) const {
    return this == &tree || (m_parent && m_parent->IsInside(tree));
}

SceneObject* SceneObject::Child(int index) const {
    return index >= 0 && index < ChildCount() ? m_children[index].get() : nullptr;
}

int SceneObject::SiblingIndex() const {
    const Objects& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this, &Objects::value_type::get) - siblings.begin());
}

void SceneObject::SetSiblingIndex(int index) {
    if (m_isEnding) return;
    Objects& siblings = Siblings();
    const auto from = siblings.begin() + SiblingIndex();
    const auto to = siblings.begin() + Clamp(index, 0, static_cast<int>(siblings.size()) - 1);
    if (from == to) return;
    // Rotating keeps the order of the others: in A B C D, moving A to index 2 gives B C A D, and
    // moving D to index 1 gives A D B C.
    if (from < to)
        std::rotate(from, from + 1, to + 1);
    else
        std::rotate(to, from, from + 1);
    MarkTreeChanged();
    if (m_parent) m_parent->Tell("OnChildrenChanged", &Component::OnChildrenChanged);
}

// Steps of "." and ".." are followed only at the front; after the first name they are looked up as
// names. "../Bg" searches the parent's children for Bg, ".." at a root gives null, and an empty
// path gives this object.
SceneObject* SceneObject::Find(std::string_view path) {
    SceneObject* from = this;
    while (from && !path.empty()) {
        const std::string_view first = path.substr(0, path.find('/'));
        if (first != "." && first != "..") return FindAmong(from->m_children, path, Inactive::Include);
        if (first == "..") from = from->m_parent;
        // The last part has no slash after it, and remove_prefix must not go beyond the end.
        path.remove_prefix(std::min(first.size() + 1, path.size()));
    }
    return from;
}

SceneObject* SceneObject::FindByPathOrName(std::string_view text) {
    SceneObject* found = Find(text);
    if (found) return found;
    Walk(Inactive::Include, [&](SceneObject& object) {
        // Walk can't be stopped early, so later matches are ignored to keep the first.
        if (!found && object.m_name == text) found = &object;
    });
    return found;
}

// Of siblings with one name, the first below which the rest of the path is found counts.
SceneObject* SceneObject::FindAmong(const Objects& objects, std::string_view path, Inactive inactive) {
    const size_t slash = path.find('/');
    for (const auto& object : objects) {
        if (object->m_name != path.substr(0, slash) || object->IsGone()) continue;
        if (inactive == Inactive::Skip && !object->m_isActiveInHierarchy) continue;
        if (slash == std::string_view::npos) return object.get();
        if (SceneObject* found = FindAmong(object->m_children, path.substr(slash + 1), inactive)) return found;
    }
    return nullptr;
}

SceneObject::Objects& SceneObject::Siblings() const {
    return m_parent ? m_parent->m_children : OwnScene().m_roots;
}

// A root has depth 1 and an object without children has height 1, so a parent's depth plus a
// tree's height is the deepest level after joining them.
int SceneObject::Depth() const {
    return m_parent ? m_parent->Depth() + 1 : 1;
}

int SceneObject::Height() const {
    int below = 0;
    for (const auto& child : m_children)
        below = std::max(below, child->Height());
    return below + 1;
}

std::unique_ptr<SceneObject> SceneObject::TakeOut() {
    // This must come before m_parent is cleared, or the old parents would miss the change.
    MarkTreeChanged();
    std::unique_ptr<SceneObject> self = TakeFrom(Siblings(), *this);
    m_parent = nullptr;
    return self;
}

SceneObject& SceneObject::Adopt(std::unique_ptr<SceneObject> child) {
    child->m_parent = this;
    MarkTreeChanged();
    return *m_children.emplace_back(std::move(child));
}

void SceneObject::MarkTreeChanged() {
    // The number wraps around, so compare two readings for being different, not for which is
    // greater.
    for (SceneObject* object = this; object; object = object->m_parent)
        ++object->m_treeVersion;
}

// ---- Components

Component& SceneObject::Add(Component::Factory factory) {
    if (m_isEnding || IsGone() || !m_scene) throw std::logic_error(Path() + " takes no more components");
    Component& component = Attach(factory());
    // The rectangle gets its place before any hook can read it.
    if (&component == m_rectangle) m_rectangle->Place();
    component.Wake();
    component.RunOrStop();
    return component;
}

Component& SceneObject::Attach(std::unique_ptr<Component> component) {
    if (component->m_factory == Component::Make<Rectangle>) {
        // Thrown before anything is changed; the refused component is freed with its pointer.
        if (m_rectangle) throw std::logic_error(Path() + " has a Rectangle already");
        m_rectangle = static_cast<Rectangle*>(component.get());
    }
    component->m_object = this;
    // Numbers rise and aren't reused within an object, so the list stays sorted by them, which
    // IndexAfter relies on.
    component->m_number = m_attachedCount++;
    MarkTreeChanged();
    return *m_components.emplace_back(std::move(component));
}

std::unique_ptr<Component> SceneObject::TakeOut(Component& component) {
    // Otherwise GetRectangle would go on returning a component that this object no longer holds.
    if (&component == m_rectangle) m_rectangle = nullptr;
    MarkTreeChanged();
    return TakeFrom(m_components, component);
}

size_t SceneObject::IndexAfter(const Component& component) const {
    // If number 1 of 0, 1, 2 is taken out during a ForEach, only 0 is counted, and the walk goes
    // on at index 1, where number 2 now stands.
    return std::ranges::count_if(m_components, [&](const auto& each) { return each->m_number <= component.m_number; });
}

void SceneObject::Tell(std::string_view name, void (Component::*hook)()) const {
    ForEach<Component>([&](Component& component) {
        if (component.m_isRunning) component.Call(name, hook);
    });
}

}  // namespace VoEngine
