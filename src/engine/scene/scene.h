#pragma once

#include <array>
#include <map>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/object.h"

namespace VoEngine {

// Owns all objects, and calls their components. There is one, TheScene(); opening a scene from a bundle replaces its
// objects.
class Scene {
public:
    Scene();
    ~Scene();

    // An empty, active object: the last child of parent, or a root.
    SceneObject& Create(std::string name, SceneObject* parent = nullptr);
    // A copy of the objects, their components and the components' settings. References into the tree lead into the
    // copy; all other fields start anew. It wakes inside this call, already below its parent.
    SceneObject& Instantiate(const Template& original, SceneObject* parent = nullptr);
    SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr);
    // Destroys the roots that are not kept across scenes, and makes a root of each child of the template's own root.
    void Open(const Template& scene);
    void Clear();  // destroys all objects, the kept ones too

    // The first active object that has this name, or at which this path begins and then ends. Roots come first.
    SceneObject* Find(std::string_view path) const;
    // Follows a path from the roots, also through inactive objects.
    SceneObject* FindFromRoot(std::string_view path) const;
    std::span<const std::unique_ptr<SceneObject>> Roots() const { return m_roots; }
    template <class T>
    std::vector<T*> GetAll(Inactive inactive = Inactive::Skip) const {
        std::vector<T*> all;
        for (const auto& root : m_roots)
            for (T* found : root->GetAllBelow<T>(inactive))
                all.push_back(found);
        return all;
    }

    // ---- For the Engine, which has their order.

    void RunFixedStep();
    void RunFrame();
    void RunRoutines() { m_routines.Update(); }
    void RunAfterFrame();
    void DrawOverlay(Overlay& overlay);
    void DestroyDoomed();  // finishes what Destroy began
    void FreeDestroyed();  // plain pointers to what was destroyed end here
    void TellFocus(bool hasFocus);
    void TellPause(bool isPaused);
    void TellQuit();

private:
    friend Component;
    friend SceneObject;

    Roster<Component>& RosterOf(Component::Step step, int order) { return m_steps[step][order]; }
    SceneObject& Plant(std::unique_ptr<SceneObject> tree, SceneObject* parent);
    void DestroyRoots(bool keptToo);
    void StartNewcomers();
    template <class... Args>
    void RunStep(Component::Step step, std::string_view name, void (Component::*hook)(Args...),
                 std::type_identity_t<Args>... args);
    template <class... Args>
    void TellAll(std::string_view name, void (Component::*hook)(Args...), std::type_identity_t<Args>... args);

    std::array<std::map<int, Roster<Component>>, Component::StepCount> m_steps;  // each by FrameOrder
    KyCoroutineManager m_routines;
    SceneObject::Objects m_roots;
    std::vector<SceneObject*> m_doomedObjects;
    std::vector<Component*> m_doomedComponents;
    std::vector<std::unique_ptr<Referable>> m_graveyard;
};

Scene& TheScene();  // the running Engine's

}  // namespace VoEngine
