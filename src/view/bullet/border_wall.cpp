/*
 * Builds a border around the pitch from copies of one model, and shows hits on whoever touches it.
 * The loaded model starts Build, which lays four sides through AddSide, and ViewEnd starts
 * TakeDown. Both orders of these two events work, because m_hasEnded stops a late Build and also
 * silences further hits.
 */
#include "view/bullet/border_wall.h"

#include <utility>

#include "base/events/object_records.h"
#include "engine/scene/scene.h"
#include "scheme/play/scenes.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

constexpr int32_t wallSegmentLength = 7;

void ShortenSegment(const SceneObject& segment, float length) {
    for (const auto& child : segment.Children()) {
        // A child one unit long and centred on its origin, cut to length 3, gets scale 3 and x
        // 1.5, and so spans 0 to 3.
        child->SetLocalScale({length, 1, 1});
        child->SetLocalPosition({length / 2, 0, 0});
    }
}

}  // namespace

ObjViewComWall::ObjViewComWall(ObjView& owner, const SObjViewComBulletInit& init) : ObjViewComBullet(owner, init) {
    Listen(VoEventType::ObjResLoadDone);
    Listen(VoEventType::ViewEnd);
    // A sound alone is no reason to listen: without a flash or an effect the wall shows no hits.
    if (init.bHit || init.nHitResID != 0) Listen(VoEventID::Obj, VoEventType::ObjHitBorder);
}

bool ObjViewComWall::OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    if (nEventID == VoEventID::Obj) {
        // The next wall fires the same event, and shows its own hits.
        if (m_hasEnded) return false;
        if (const auto* hit = As<SObjHitBorder>(context)) Execute(hit->nID);
        return true;
    }
    if (nSrcType == VoEventType::ViewEnd)
        TakeDown();
    else if (SceneObject* model = Base().mInnerObject())
        Build(*model);
    return false;
}

void ObjViewComWall::Build(SceneObject& model) {
    // The model is just the pattern for the copies, so it is hidden even when the wall has already
    // ended. AddSide switches the copies on once they are in place.
    model.SetActive(false);
    if (m_hasEnded) return;
    const SScpScene& pitch = *SceneView().Match().mSceneScheme;
    // The pitch starts at the origin, and whole division drops any part of a world unit.
    const int32_t width = pitch.nRightX / G::UNIT;
    const int32_t depth = pitch.nUpZ / G::UNIT;
    AddSide(model, {0, 1, 0}, width, true);
    AddSide(model, {0, 1, static_cast<float>(depth)}, width, true);
    AddSide(model, {0, 1, 0}, depth, false);
    AddSide(model, {static_cast<float>(width), 1, 0}, depth, false);
}

void ObjViewComWall::AddSide(const SceneObject& model, const Vector3& corner, int32_t length, bool isAlongX) {
    // A side of 17 gets pieces at 0, 7 and 14, the last cut to 3. A side of 14 gets two full ones,
    // and a length of 0 gets none.
    for (int32_t done = 0; done < length; done += wallSegmentLength) {
        SceneObject& segment = TheScene().Instantiate(model, Base().mMainObject());
        m_ObjList.emplace_back(segment);
        if (auto* marker = segment.Get<VoMedia::VoResCacheMono>()) marker->DestroyNow();
        segment.SetLocalPosition(corner + (isAlongX ? Axis3::right : Axis3::forward) * static_cast<float>(done));
        segment.SetLocalEuler({0, isAlongX ? 0.f : -90.f, 0});
        if (length - done < wallSegmentLength) ShortenSegment(segment, static_cast<float>(length - done));
        segment.SetActive(true);
    }
}

void ObjViewComWall::TakeDown() {
    m_hasEnded = true;
    // The list is emptied first, so a second ViewEnd finds nothing to destroy. A handle may be
    // empty if its copy has already gone.
    for (const Handle<SceneObject>& segment : std::exchange(m_ObjList, {}))
        if (segment) segment->Destroy();
}

}  // namespace VoView
