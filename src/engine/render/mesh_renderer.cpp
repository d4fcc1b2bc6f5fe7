/*
 * Merges the shapes of an object and those below it into one mesh when the settings are filled,
 * then puts that mesh on the draw list while the view sees it. A jointed figure keeps its vertices
 * in the space of their joints and moves them by one matrix per joint. WorldBounds refreshes these
 * matrices along with the bounds, so Complete calls it before it reads either.
 */
#include "engine/render/mesh_renderer.h"

#include <algorithm>
#include <stdexcept>

#include "engine/assets/settings.h"
#include "engine/render/shape.h"
#include "engine/scene/object.h"

namespace VoEngine {

namespace {

constexpr float smallFigure = 0.5f;  // of the picture's height, from corner to corner of its bounds

// Parents come before their children. A child with its own MeshRenderer is left out with
// everything below it, so no two renderers claim the same shapes.
void CollectShapeOwners(SceneObject& object, std::vector<SceneObject*>& owners) {
    if (object.Get<Shape>()) owners.push_back(&object);
    for (const auto& child : object.Children())
        if (!child->Get<MeshRenderer>()) CollectShapeOwners(*child, owners);
}

// Multiplies the local placements from below root down to the object. Root's own is left out,
// since toWorld applies it later. The object must be root or lie below it, because the walk up
// ends only there.
Matrix PlacementBelow(const SceneObject& object, const SceneObject& root) {
    if (&object == &root) return Matrix(1);
    return PlacementBelow(*object.Parent(), root) *
           MatrixOf(object.LocalPosition(), object.LocalRotation(), object.LocalScale());
}

}  // namespace

void MeshRenderer::Declare(Settings& settings) {
    Renderer::Declare(settings);
    settings.Add("mesh", m_mesh);
    settings.AddDerived(m_coarseMesh);
    settings.Add("rigid", m_isRigid);
    settings.Add("receivesShadows", mReceivesShadows);
    settings.AddDerived(m_joints);
    settings.AddDerived(m_jointReaches);
    if (settings.IsReading() && !m_isRigid)
        settings.Expect(ObjectsWithShapes().size() <= Draw::jointLimit, "rigid",
                        "rigid=\"true\", or at most 64 joints");
}

std::vector<SceneObject*> MeshRenderer::ObjectsWithShapes() const {
    std::vector<SceneObject*> owners;
    CollectShapeOwners(Object(), owners);
    return owners;
}

void MeshRenderer::OnSettingsFilled() {
    Renderer::OnSettingsFilled();
    if (m_mesh) return;
    const std::vector<SceneObject*> owners = ObjectsWithShapes();
    if (owners.empty()) return;
    // A single owner that is this very object needs no joint: toWorld alone moves it.
    const bool isJointed = !m_isRigid && (owners.size() > 1 || owners.front() != &Object());
    m_mesh = std::make_shared<Mesh>();
    if (isJointed) m_coarseMesh = std::make_shared<Mesh>();
    for (SceneObject* owner : owners) {
        const size_t firstVertex = m_mesh->mVertices.size();
        owner->ForEach<Shape>([&](Shape& shape) {
            const std::unique_ptr<ShapeSettings> settings = shape.Take();
            if (!settings) return;
            // A joint's matrix places its vertices anew for each draw, so they stay in its own
            // space. Otherwise the placement is baked in once.
            const Matrix placement = isJointed ? Matrix(1) : PlacementBelow(*owner, Object());
            // The owner joins m_joints only after its shapes are added, so the present size is the
            // index it will get.
            const auto joint = static_cast<int>(m_joints.size());
            if (!settings->AddTo(*m_mesh, placement, joint)) throw std::length_error("fewer or coarser shapes");
            // The full mesh is served by now, so the sides may be cut for the coarse one: 24
            // become (24 * 7 + 5) / 10 = 17.
            if (!isJointed) return;
            // The widest parts, such as the brim of a hat, are Lathes. There one would see the corners.
            if (settings->form != ShapeForm::Lathe) settings->sides = std::max(3, (settings->sides * 7 + 5) / 10);
            settings->AddTo(*m_coarseMesh, placement, joint);
        });
        if (!isJointed) continue;
        // The largest distance on each axis, whatever its sign: vertices at x = -0.3 and 0.2 give
        // 0.3. Only this owner's vertices count, from firstVertex on.
        Vector3 reach;
        for (const Vertex& vertex : std::span(m_mesh->mVertices).subspan(firstVertex))
            reach = Most(reach, Most(vertex.position, -vertex.position));
        m_joints.emplace_back(owner);
        m_jointReaches.push_back(reach);
    }
}

const Box& MeshRenderer::WorldBounds() {
    if (m_joints.empty())
        m_worldBounds = TransformBox(Object().LocalToWorld(), m_mesh ? m_mesh->Bounds() : Box{});
    else
        FollowJoints();
    return m_worldBounds;
}

void MeshRenderer::FollowJoints() {
    m_jointMatrices.resize(m_joints.size());
    // Starting from the object's position leaves valid bounds, a single point, when no joint is
    // shown.
    Vector3 min = Object().Position();
    Vector3 max = min;
    for (size_t index = 0; index < m_joints.size(); ++index) {
        const SceneObject* joint = m_joints[index].Get();
        const bool isShown = joint && joint->IsActiveInHierarchy();
        // A matrix of zeros pulls all vertices of a hidden joint into one point, so its triangles
        // have no area.
        m_jointMatrices[index] = isShown ? joint->LocalToWorld() : Matrix(0);
        if (!isShown) continue;
        const Box box = TransformBox(m_jointMatrices[index], {{}, m_jointReaches[index]});
        min = Least(min, box.Min());
        max = Most(max, box.Max());
    }
    m_worldBounds = Box::Between(min, max);
}

void MeshRenderer::Complete(const View& view, Draw draw, DrawList& draws) {
    if (!m_mesh || !view.Sees(WorldBounds())) return;
    const bool isSmall = m_coarseMesh && view.ShareOfHeight(m_worldBounds) < smallFigure;
    draw.mesh = isSmall ? m_coarseMesh.get() : m_mesh.get();
    // The draw holds pointers to what this renderer and its object own, so both must outlive the
    // use of the list.
    draw.toWorld = &Object().LocalToWorld();
    if (!m_joints.empty()) draw.joints = m_jointMatrices;
    draw.distance = view.DistanceTo(m_worldBounds.center);
    if (mReceivesShadows) draw.receiverBounds = &m_worldBounds;
    draws.push_back(draw);
}

}  // namespace VoEngine
