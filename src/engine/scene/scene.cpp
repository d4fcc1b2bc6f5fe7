/*
 * Owns the roots and drives the components' hooks. Trees come in through Plant, or through Open
 * for a whole scene, and are told that their settings are filled before activity spreads through
 * them. The fixed step, the frame and the step after it each start newcomers first, then walk the
 * rosters of their step from the lowest order number up. Removal has two stages: DestroyDoomed
 * works off the lists of the doomed, and FreeDestroyed repeats that while it empties the
 * graveyard.
 */
#include "engine/scene/scene.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/template.h"

namespace VoEngine {

namespace {

// Hooks may make more work of their own kind. After this many rounds the rest waits for the next frame.
constexpr int roundLimit = 16;

}  // namespace

Scene::Scene() {
    m_routines.Create();
}

// The Engine has cleared it while the other systems still stood.
Scene::~Scene() {
    m_routines.Release();
}

SceneObject& Scene::Create(std::string name, SceneObject* parent) {
    return Plant(std::unique_ptr<SceneObject>(new SceneObject(this, std::move(name))), parent);
}

SceneObject& Scene::Instantiate(const Template& original, SceneObject* parent) {
    return Instantiate(original.Root(), parent);
}

SceneObject& Scene::Instantiate(const SceneObject& original, SceneObject* parent) {
    return Plant(Template::Copy(original, this), parent);
}

SceneObject& Scene::Plant(std::unique_ptr<SceneObject> tree, SceneObject* parent) {
    // Both checks come before the tree is handed over, so a refusal leaves the scene as it was and
    // the unique_ptr frees the tree.
    if (parent && (parent->m_scene != this || parent->m_isEnding))
        throw std::invalid_argument(parent->Path() + " takes no more children");
    if (parent && parent->Depth() + tree->Height() > SceneObject::depthLimit)
        throw std::invalid_argument("the tree would be too deep below " + parent->Path());
    SceneObject& object = parent ? parent->Adopt(std::move(tree)) : *m_roots.emplace_back(std::move(tree));
    // The tree already has its owner and parent here, so hooks can look upwards. Settings come
    // before activity, because a component that wakes may rely on them.
    Template::TellFilled(object);
    object.FollowActivity();
    if (parent) parent->Tell("OnChildrenChanged", &Component::OnChildrenChanged);
    return object;
}

// All roots stand before the first one wakes, so that they can find each other.
void Scene::Open(const Template& scene) {
    DestroyRoots(false);
    std::vector<Component*> concerned;
    for (auto& root : std::exchange(Template::Copy(scene.Root(), this)->m_children, {})) {
        // The template's own root only holds the others and goes away, so the pointer to it must
        // not stay behind.
        root->m_parent = nullptr;
        Template::TellFilled(*root);
        if (root->m_isActive) root->SpreadActivity(true, concerned);
        m_roots.push_back(std::move(root));
    }
    // Two passes, so that Wake has been called on all the collected components before the first
    // RunOrStop.
    for (Component* component : concerned)
        component->Wake();
    for (Component* component : concerned)
        component->RunOrStop();
}

void Scene::Clear() {
    // Hooks may make new roots while the old ones go, hence the rounds; the limit ends the loop if
    // they keep doing so.
    for (int round = 0; round < roundLimit && !m_roots.empty(); ++round)
        DestroyRoots(true);
}

void Scene::DestroyRoots(bool keptToo) {
    // Collected first, so that the walk over m_roots is over before any root is destroyed.
    std::vector<SceneObject*> leaving;
    for (const auto& root : m_roots)
        if (keptToo || !root->m_isKept) leaving.push_back(root.get());
    // The last goes first, so what was made at the start serves the others to their end.
    std::for_each(leaving.rbegin(), leaving.rend(), [](SceneObject* root) { root->DestroyNow(); });
}

SceneObject* Scene::Find(std::string_view path) const {
    SceneObject* found = SceneObject::FindAmong(m_roots, path, Inactive::Skip);
    for (size_t index = 0; !found && index < m_roots.size(); ++index) {
        // The walk is not cut short after a hit; the test of found turns the remaining visits into
        // no-ops and keeps the first one.
        m_roots[index]->Walk(Inactive::Skip, [&](const SceneObject& object) {
            if (!found) found = SceneObject::FindAmong(object.m_children, path, Inactive::Skip);
        });
    }
    return found;
}

SceneObject* Scene::FindFromRoot(std::string_view path) const {
    return SceneObject::FindAmong(m_roots, path, Inactive::Include);
}

void Scene::StartNewcomers() {
    bool hasStartedOne = true;
    // ForEach passes over those who join during its walk, so a component that an OnStart adds to
    // the same roster gets its turn in the next round. A round that starts nobody is the last.
    for (int round = 0; round < roundLimit && std::exchange(hasStartedOne, false); ++round) {
        // A hook may bring in a new order during this walk; inserting into a std::map leaves its
        // iterators valid.
        for (auto& [order, roster] : m_steps[Component::Start]) {
            roster.ForEach([&](Component& component) {
                if (component.IsGone()) return;
                // Leaves the roster and counts as started before the hook runs, so that no later
                // round starts it again.
                component.m_places[Component::Start].Leave();
                component.m_hasStarted = hasStartedOne = true;
                component.JoinSteps();
                component.Call("OnStart", &Component::OnStart);
            });
        }
    }
}

// The type_identity_t keeps args out of deduction. Args come from the hook alone, so an Overlay&
// stays a reference instead of clashing with a deduced Overlay.
template <class... Args>
void Scene::RunStep(Component::Step step, std::string_view name, void (Component::*hook)(Args...),
                    std::type_identity_t<Args>... args) {
    for (auto& [order, roster] : m_steps[step]) {
        roster.ForEach([&](Component& component) {
            if (!component.IsGone()) component.Call(name, hook, args...);
        });
    }
}

void Scene::RunFixedStep() {
    StartNewcomers();
    RunStep(Component::Fixed, "OnFixedStep", &Component::OnFixedStep);
}

void Scene::RunFrame() {
    StartNewcomers();
    RunStep(Component::Frame, "OnFrame", &Component::OnFrame);
}

// What was made during the frame starts here, so that it is never drawn before its OnStart.
void Scene::RunAfterFrame() {
    StartNewcomers();
    RunStep(Component::AfterFrame, "OnAfterFrame", &Component::OnAfterFrame);
}

void Scene::DrawOverlay(Overlay& overlay) {
    RunStep(Component::DrawOverlay, "OnOverlay", &Component::OnOverlay, overlay);
}

// By index, because the hooks may doom more.
void Scene::DestroyDoomed() {
    // Doomed components go before the next doomed object. With two components and one object the
    // order is component, component, object; a component doomed by that object's hooks then
    // follows in the same loop.
    for (size_t components = 0, objects = 0;
         components < m_doomedComponents.size() || objects < m_doomedObjects.size();) {
        if (components < m_doomedComponents.size())
            m_doomedComponents[components++]->DestroyNow();
        else
            m_doomedObjects[objects++]->DestroyNow();
    }
    m_doomedComponents.clear();
    m_doomedObjects.clear();
}

// A destructor may destroy something else, by letting go of what it owns.
void Scene::FreeDestroyed() {
    for (DestroyDoomed(); !m_graveyard.empty(); DestroyDoomed())
        std::exchange(m_graveyard, {});
}

template <class... Args>
void Scene::TellAll(std::string_view name, void (Component::*hook)(Args...), std::type_identity_t<Args>... args) {
    std::vector<Component*> all = GetAll<Component>();
    // Stable, so that components of equal order keep the order in which the tree lists them.
    std::ranges::stable_sort(all, {}, &Component::FrameOrder);
    for (Component* component : all)
        if (component->m_isRunning && !component->IsGone()) component->Call(name, hook, args...);
}

void Scene::TellFocus(bool hasFocus) {
    TellAll("OnFocus", &Component::OnFocus, hasFocus);
}

void Scene::TellPause(bool isPaused) {
    TellAll("OnPause", &Component::OnPause, isPaused);
}

void Scene::TellQuit() {
    TellAll("OnQuit", &Component::OnQuit);
}

}  // namespace VoEngine
