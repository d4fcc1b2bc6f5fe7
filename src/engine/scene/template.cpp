/*
 * Builds trees of objects from asset files and copies existing trees. Both ways make the whole
 * tree first, note its components in a list, and fill in the settings from that list. Builder
 * makes objects without a scene and calls TellFilled itself, so a template is complete once it is
 * read. Copier gives its objects the scene it was passed and leaves TellFilled to the caller,
 * which Scene does once the copy has its place.
 */
#include "engine/scene/template.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/settings.h"
#include "engine/engine.h"
#include "engine/scene/rectangle.h"

namespace VoEngine {

namespace {

// The attributes of an <Object>.
struct ObjectSettings {
    void Declare(Settings& settings) {
        settings.Add("name", name);
        settings.Expect(name.find('/') == std::string::npos, "name", "a name without /, or a path that the base has");
        settings.Add("active", isActive);
        settings.Add("position", position);
        settings.Add("rotation", rotation);
        settings.Add("scale", scale);
        if (const auto layerName = settings.Shorthand<std::string>("layer")) {
            // An unknown name gives a negative number, which the next line refuses.
            layer = Engine::Instance().LayerNamed(*layerName);
            settings.Expect(layer >= 0, "layer", "Default, UI or a name from Layers.values");
        }
    }

    // Must stay the first member: MakeObject passes the parent's layer as the first value in
    // braces. An object without a layer below one on layer 3 so gets 3, and hands it on to its own
    // children.
    int layer = 0;  // the parent's, unless it names one
    std::string name;
    bool isActive = true;
    Vector3 position;
    Vector3 rotation;
    Vector3 scale{1, 1, 1};
};

}  // namespace

// All objects and components are made before the first settings are read, because those may name any of them.
class Template::Builder {
public:
    explicit Builder(AssetSource& source) : m_source(source) {}

    std::unique_ptr<SceneObject> Build(const Element& root) {
        std::unique_ptr<SceneObject> tree = MakeObject(root, 0);
        for (const auto& [component, element] : m_components) {
            // A copy, because enabled is handled here for all components and taken out before the
            // component reads the rest.
            Element settings = *element;
            if (const Attribute* enabled = settings.Find("enabled")) {
                component->m_isEnabled = enabled->text == "true";
                // Anything but true has already set the flag to false, so only a text that is not
                // false either, such as yes, is refused.
                if (!component->m_isEnabled && enabled->text != "false") enabled->Refuse("true or false");
                std::erase_if(settings.attributes, [](const Attribute& each) { return each.name == "enabled"; });
            }
            Settings::Read(*component, settings, m_source, &component->Object());
        }
        // A std::length_error thrown while the tree is told is reported against the root element.
        try {
            TellFilled(*tree);
        } catch (const std::length_error& error) {
            root.Refuse(error.what());
        }
        return tree;
    }

private:
    std::unique_ptr<SceneObject> MakeObject(const Element& element, int parentLayer) {
        ObjectSettings settings{parentLayer};
        // Passes the tag, origin and attributes but leaves out the children, which are objects and
        // components of their own and are handled below.
        Settings::Read(settings, {element.tag, element.origin, element.attributes}, m_source);
        std::unique_ptr<SceneObject> object(new SceneObject(nullptr, std::move(settings.name)));
        object->m_isActive = settings.isActive;
        object->m_layer = settings.layer;
        // The fields are written directly; there is no rectangle yet that would have to follow,
        // and no child to mark as moved.
        object->m_position = settings.position;
        object->m_rotation = FromEuler(settings.rotation);
        object->m_scale = settings.scale;
        // Directly below a Scene only objects are accepted, because Scene::Open keeps just the
        // children of that root and would lose its components.
        for (const Element& child : element.children) {
            if (child.tag == "Object")
                object->Adopt(MakeObject(child, settings.layer));
            else if (element.tag == "Scene")
                child.Refuse("<Object>");
            else
                MakeComponent(*object, child);
        }
        return object;
    }

    void MakeComponent(SceneObject& object, const Element& element) {
        const Component::Factory factory = Engine::Instance().ComponentNamed(element.tag);
        if (!factory) element.Refuse("<Object> or the class name of a component");
        // An object has a single m_rectangle, so a second one is turned away before it is made.
        if (factory == Component::Make<Rectangle> && object.m_rectangle) element.Refuse("only one of these");
        // Keeps a pointer into the element tree, which must therefore outlive Build; Read holds it
        // in a local variable until then.
        m_components.emplace_back(&object.Attach(factory()), &element);
    }

    AssetSource& m_source;
    std::vector<std::pair<Component*, const Element*>> m_components;
};

class Template::Copier {
public:
    explicit Copier(Scene* scene) : m_scene(scene) {}

    std::unique_ptr<SceneObject> Copy(const SceneObject& original) {
        std::unique_ptr<SceneObject> tree = CopyObject(original);
        // Sorted by the address of the original. The list must be complete before the first
        // settings are copied, because a reference may lead to an object that comes later in the
        // tree.
        std::ranges::sort(m_copies, {}, &Settings::Copies::value_type::first);
        Settings settings(m_copies);
        for (const auto& [from, to] : m_components)
            settings.Copy(*from, *to);
        return tree;
    }

private:
    std::unique_ptr<SceneObject> CopyObject(const SceneObject& original) {
        std::unique_ptr<SceneObject> copy(new SceneObject(m_scene, original.m_name));
        m_copies.emplace_back(&original, copy.get());
        copy->m_isActive = original.m_isActive;
        copy->m_layer = original.m_layer;
        copy->m_position = original.m_position;
        copy->m_rotation = original.m_rotation;
        copy->m_scale = original.m_scale;
        for (const auto& component : original.m_components) {
            // What is already gone gets no twin and no entry in m_copies; the children below are
            // filtered in the same way.
            if (component->IsGone()) continue;
            Component& twin = copy->Attach(component->m_factory());
            // Copied by hand, since enabled is not among the settings that a component declares.
            twin.m_isEnabled = component->m_isEnabled;
            m_copies.emplace_back(component.get(), &twin);
            m_components.emplace_back(component.get(), &twin);
        }
        copy->m_children.reserve(original.m_children.size());
        for (const auto& child : original.m_children)
            if (!child->IsGone()) copy->Adopt(CopyObject(*child));
        return copy;
    }

    Scene* m_scene;
    Settings::Copies m_copies;
    std::vector<std::pair<Component*, Component*>> m_components;
};

std::shared_ptr<Template> Template::Read(const AssetFile& file) {
    // The file name decides which root tag is expected: Scene for .scene, and Object for all
    // others.
    const Element root = Element::Read(file, file.fileName.ends_with(".scene") ? "Scene" : "Object");
    return std::make_shared<Template>(Builder(file.source).Build(root));
}

Template::Template(std::unique_ptr<SceneObject> root) : m_root(std::move(root)) {}

Template::~Template() = default;

std::unique_ptr<SceneObject> Template::Copy(const SceneObject& original, Scene* scene) {
    return Copier(scene).Copy(original);
}

// From the top down and the rectangle first, so that each component finds its object's size.
void Template::TellFilled(SceneObject& tree) {
    // OnSettingsFilled is private in Rectangle, so the call goes through the base class and still
    // reaches the override, which runs Place.
    if (tree.m_rectangle) static_cast<Component*>(tree.m_rectangle)->OnSettingsFilled();
    for (const auto& component : tree.m_components)
        if (component.get() != tree.m_rectangle) component->OnSettingsFilled();
    for (const auto& child : tree.m_children)
        TellFilled(*child);
}

}  // namespace VoEngine
