#pragma once

#include <memory>
#include <vector>

#include "engine/render/drawable.h"

namespace VoEngine {

// Draws a mesh. Without the setting "mesh" it makes one from the Shapes on its object and below, down to the next
// MeshRenderer. Each object that has shapes is then a joint: its shapes move with it and vanish while it is inactive,
// and the whole figure is still one draw. Scenery says rigid="true", and may have any number of objects.
//
// Projectors draw only on those that say receivesShadows="true".
class MeshRenderer final : public Renderer {
public:
    const std::shared_ptr<Mesh>& GetMesh() const { return m_mesh; }
    const Box& WorldBounds();

    void Declare(Settings& settings) override;

    bool mReceivesShadows = false;

private:
    void OnSettingsFilled() override;
    void Complete(const View& view, Draw draw, DrawList& draws) override;
    std::vector<SceneObject*> ObjectsWithShapes() const;
    void FollowJoints();

    std::shared_ptr<Mesh> m_mesh;
    std::shared_ptr<Mesh> m_coarseMesh;  // a figure's, with fewer triangles, for where it is drawn small
    bool m_isRigid = false;
    std::vector<Handle<SceneObject>> m_joints;
    std::vector<Vector3> m_jointReaches;  // how far each joint's vertices lie from it, along each axis

    std::vector<Matrix> m_jointMatrices;
    Box m_worldBounds;
};

}  // namespace VoEngine
