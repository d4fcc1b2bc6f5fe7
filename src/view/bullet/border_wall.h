#pragma once

#include <cstdint>
#include <vector>

#include "engine/scene/object.h"
#include "view/bullet/bullet.h"

namespace VoView {

// The electrified border of the pitch, made of copies of its model, which must be 7 world units long along x. For a
// shorter piece each child of the model is scaled to that length and moved to its middle. Whoever runs into the border
// is shown hit. ViewEnd takes the copies away and leaves the view.
class ObjViewComWall final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::Wall;

    ObjViewComWall(ObjView& owner, const SObjViewComBulletInit& init);
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    void Build(SceneObject& model);
    void AddSide(const SceneObject& model, const Vector3& corner, int32_t length, bool isAlongX);
    void TakeDown();

    std::vector<Handle<SceneObject>> m_ObjList;
    bool m_hasEnded = false;
};

}  // namespace VoView
