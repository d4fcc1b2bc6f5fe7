#pragma once

#include <cstdint>

#include "engine/scene/object.h"
#include "view/object/view_com.h"

namespace VoView {

struct SObjViewComMazeMapInit {
    uint32_t nMapID = 0;  // a row of MazeMap.csv
    KyVector2 mPos;       // the centre, in logic units
};

// Lays a copy of the built-in "ddab/spell_fx/O_UnWalkable", which is 10 world units wide, on each wall cell of a maze.
// As for the rules, every character but 0 is a wall. A row that is missing or has a text of the wrong length is logged,
// and gives no tiles. The view needs no Base component, and ends with ViewEnd.
class ObjViewComBulletMazeMap final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletMazeMap;

    ObjViewComBulletMazeMap(ObjView& owner, const SObjViewComMazeMapInit& init);
    ~ObjViewComBulletMazeMap() override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

private:
    Handle<SceneObject> m_UnWalkable;
};

}  // namespace VoView
