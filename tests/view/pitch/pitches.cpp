// The game's pitches show their boards, goals, penalty areas and obstacles where the rules have them.

#include <gtest/gtest.h>

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "base/text/convert.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "game_folder.h"
#include "scheme/play/scenes.h"
#include "support/view/view_stage.h"
#include "world/hero/growth.h"
#include "world/pitch/goal.h"
#include "world/pitch/pitch.h"
#include "world/scene/scene_objects_creator.h"

namespace VoView {
namespace {

// What is drawn, as one sees it from straight above.
class Relief {
public:
    // The height of -1 means that nothing is drawn there, which keeps a hole apart from flat
    // ground at height 0.
    struct Top {
        float height = -1;
        Pixel color;
    };

    explicit Relief(const std::vector<MeshRenderer*>& renderers) {
        for (const MeshRenderer* renderer : renderers) {
            const Mesh& mesh = *renderer->GetMesh();
            // Follows the index list, so that each three corners in a row form one triangle. The
            // corners are copied in world coordinates, so a model that moves later needs a new
            // Relief.
            for (const uint32_t index : mesh.mIndices) {
                Vertex& corner = m_corners.emplace_back(mesh.mVertices[index]);
                corner.position = renderer->Object().ToWorld(corner.position);
            }
        }
    }

    Top At(float x, float z) const {
        Top top;
        // Twice the signed area of the triangle between the point and the edge from p to q, seen
        // from above.
        const auto area = [x, z](const Vector3& p, const Vector3& q) {
            return (p.x - x) * (q.z - z) - (q.x - x) * (p.z - z);
        };
        for (size_t first = 0; first < m_corners.size(); first += 3) {
            const Vector3& a = m_corners[first].position;
            const Vector3& b = m_corners[first + 1].position;
            const Vector3& c = m_corners[first + 2].position;
            // The three areas are the weights of the corners. For a = (0, 0), b = (2, 0), c = (0,
            // 2) and the point (0.5, 0.5) they are 2, 1 and 1 of 4; with corner heights 0, 4 and 8
            // the height there is (4 + 8) / 4 = 3.
            const Vector3 parts{area(b, c), area(c, a), area(a, b)};
            const float whole = parts.x + parts.y + parts.z;
            // An upright triangle has no area from above and would divide by zero. Dividing by the
            // whole makes the signs independent of the winding, so a negative share means that the
            // point lies outside.
            if (std::abs(whole) < 1e-6f || parts.x / whole < 0 || parts.y / whole < 0 || parts.z / whole < 0) continue;
            const float height = Dot(parts, Vector3{a.y, b.y, c.y}) / whole;
            // The highest triangle wins, and the first one among equals. The colour is that of one
            // corner and is not blended.
            if (height > top.height) top = {height, m_corners[first].color};
        }
        return top;
    }
    // Flat ground and places where nothing is drawn both count as open.
    bool IsSolid(float x, float z) const { return At(x, z).height > 0.3f; }
    bool IsChalk(float x, float z) const { return At(x, z).color.b > 180; }

private:
    std::vector<Vertex> m_corners;
};

class GamePitch : public testing::TestWithParam<uint32_t> {
protected:
    // How far to either side of an edge the checks look; a part may be off its place by less than
    // this.
    static constexpr float slack = 0.07f;

    void CheckBoards(const Relief& relief) const {
        // Half a unit beside the goal, where there must still be a board. Mirrored with width -
        // post, it serves both sides of the goal.
        const float post = G::Int2Float(row.nGoalDownZ) - 0.5f;
        // A positive step lies on the pitch and must be open, a negative one lies outside it and
        // must hit a board.
        for (const float inward : {slack, -slack}) {
            for (const float x : {1.f, length / 2 + 1, length - 1})
                for (const float z : {inward, width - inward})
                    EXPECT_EQ(relief.IsSolid(x, z), inward < 0) << "touch line at " << x << ", " << z;
            for (const float x : {inward, length - inward})
                for (const float z : {1.f, post, width - post, width - 1})
                    EXPECT_EQ(relief.IsSolid(x, z), inward < 0) << "end line at " << x << ", " << z;
        }
    }

    // Seen from above, the mouth is where the bar is high and no board stands in the way.
    void CheckGoals(const Relief& relief, const Relief& boards) const {
        // Just behind each end line, where the bar is. There 0.07 inside the posts must be mouth
        // and 0.4 outside them must not.
        for (const float x : {-0.13f, length + 0.13f}) {
            for (const float inward : {slack, -0.4f}) {
                for (const float z : {G::Int2Float(row.nGoalDownZ) + inward, G::Int2Float(row.nGoalUpZ) - inward}) {
                    EXPECT_EQ(relief.At(x, z).height > 2 && !boards.IsSolid(x, z), inward > 0) << x << ", " << z;
                }
            }
        }
    }

    void CheckPenaltyAreas(const Relief& ground) const {
        for (const auto& goal : match.mGroundManager->mGoals) {
            // The goal at negative x opens towards growing x and the other one the opposite way,
            // so the arc is followed into the pitch on both sides.
            const float toMiddle = goal->mPosition.x < 0 ? 1 : -1;
            // Radians from the goal's axis: nearly along the end line on either side, and almost
            // straight ahead.
            for (const float angle : {-1.3f, 0.1f, 1.3f}) {
                for (const float inward : {slack, -slack}) {
                    // Just within the radius there must be chalk and just beyond it none: a radius
                    // of 8000 would be looked at on 7.93 and 8.07.
                    const float radius = G::Int2Float(row.nPenaltyRadius) - inward;
                    const float x = G::Int2Float(goal->mPosition.x) + toMiddle * radius * std::cos(angle);
                    const float z = G::Int2Float(goal->mPosition.z) + radius * std::sin(angle);
                    EXPECT_EQ(ground.IsChalk(x, z), inward > 0) << "penalty area at " << x << ", " << z;
                }
            }
        }
    }

    void CheckMaze(const Relief& relief, const SScpSceneObjects& thing) const {
        const SScpMazeMap& maze = *match.Scp<SchemeMazeMap>().Get(std::stoul(thing.paramDic.at("map")));
        for (int32_t cell = 0; cell < maze.nCount * maze.nCount; ++cell) {
            // Cells run along z first and are centred on the thing. With 5 cells a side, cell 7
            // has 7 / 5 = 1 and 7 % 5 = 2, so it lies one side length towards negative x and in
            // the middle along z.
            const float x = G::Int2Float(thing.mPos.x + (cell / maze.nCount - maze.nCount / 2) * maze.nSide);
            const float z = G::Int2Float(thing.mPos.z + (cell % maze.nCount - maze.nCount / 2) * maze.nSide);
            // The small offsets keep the point off the exact middle of a cell, where edges of
            // triangles may meet. A '0' in the map is an open cell, anything else a wall.
            EXPECT_EQ(relief.IsSolid(x + 0.01f, z + 0.02f), maze.nMapInfo[static_cast<size_t>(cell)] != '0') << cell;
        }
    }

    // Puts it on the pitch anew, so that also what only the tutorial or a pitch's skill brings is seen.
    void CheckThing(const SScpSceneObjects& thing) {
        SCOPED_TRACE(thing.nID);
        const uint32_t nID = SceneObjectsCreator::Create(thing.nID, match, false)->mID;
        // The view has to exist before Model may be asked, as Model goes through the view to its
        // inner object, which can still be missing then.
        stage.RunUntil([&] { return stage.sceneView.GetObjView(nID) && Model(nID); }, 2);
        // Built from this thing's meshes alone, so that nothing else on the pitch can pass for it.
        const Relief relief(Model(nID)->GetAllBelow<MeshRenderer>());
        if (thing.nType == SScpSceneObjects::MazeMap) return CheckMaze(relief, thing);
        if (thing.nType == SScpSceneObjects::PortalRect) {
            // The second mouth's place is a text with '-' between its numbers. Something must be
            // drawn there, above height 0.
            KyVector2 exit;
            StrConvert::ToKyVector2(thing.paramDic.at("pos2"), exit, '-');
            EXPECT_GT(relief.At(G::Int2Float(exit.x), G::Int2Float(exit.z)).height, 0);
        }
        if (thing.nType != SScpSceneObjects::WallCircle) return;
        // Looks at the rim along x: solid just within the length, open just beyond it.
        for (const float inward : {slack, -slack}) {
            const float x = G::Int2Float(thing.mPos.x + thing.nLength) - inward;
            EXPECT_EQ(relief.IsSolid(x, G::Int2Float(thing.mPos.z) + 0.01f), inward > 0);
        }
    }

    void CheckShadowsReachTheCorners() const {
        const SceneObject& shadow = *stage.scene.Find("Atmosphere")->Find("Shadow");
        // The shadow projector has to point the same way as the pitch's own sun, or shadows would
        // not match the light.
        EXPECT_LT(Angle(shadow.Forward(), pitch.Find("Sun")->Forward()), 1);
        const Matrix beam = shadow.Get<Projector>()->mLens.WorldToClip(shadow, 1);
        for (const float x : {0.f, length}) {
            for (const float z : {0.f, width}) {
                // What the projector covers lies between -1 and 1 on all three axes, so a corner
                // beyond that would get no shadow.
                const Vector3 corner = TransformPoint(beam, {x, 0, z});
                EXPECT_LT(std::max({std::abs(corner.x), std::abs(corner.y), std::abs(corner.z)}), 1);
            }
        }
    }

    // From where that side's camera stands while its hero is near the far corner.
    void PhotographAs(const std::string& side, const Vector3& position, float yaw) const {
        // Leaves on just the part of the pitch made for the side that is looking.
        for (const std::string name : {"Home", "Away"})
            pitch.Find(name)->SetActive(name == side);
        Camera::Main()->Object().SetPosition(position);
        Camera::Main()->Object().SetEuler({52, yaw, 0});
        const Picture picture = Stage::Photograph("pitch_" + std::to_string(row.nID) + "_" + side);
        const Pixel background = Pixel::Of(Camera::Main()->mBackground);
        int gaps = 0;
        // Samples every eighth pixel both ways. A sample in the background colour has hit nothing
        // drawn, and fewer than 20 of those are let through.
        for (int y = 0; y < picture.Height(); y += 8)
            for (int x = 0; x < picture.Width(); x += 8)
                gaps += picture.At(x, y) == background;
        EXPECT_LT(gaps, 20) << "the ground has a hole";
    }

    MeshRenderer* Part(const std::string& name) const { return pitch.Find(name)->Get<MeshRenderer>(); }
    SceneObject* Model(uint32_t nID) const { return stage.View(nID).mViewComBase->mInnerObject(); }

    // The order of these members matters, since each is initialised from those above it: the match
    // needs the stage, the row needs the match, and the scene is looked up after the kick-off.
    ViewStage stage;
    Dungeon& match = stage.KickOff(VersusType::_1VS1, GetParam());
    const SScpScene& row = *match.mSceneScheme;
    SceneObject& pitch = *stage.scene.Find("Scene");
    const float length = G::Int2Float(row.nRightX);
    const float width = G::Int2Float(row.nUpZ);
};

TEST_P(GamePitch, LooksAsTheRulesHaveIt) {
    // The boards get a relief of their own, because in that of the whole scene the bar covers the
    // mouth and would look like a board.
    const Relief boards({Part("LeftBoards"), Part("RightBoards")});
    CheckBoards(boards);
    CheckGoals(Relief(stage.scene.GetAll<MeshRenderer>()), boards);
    CheckPenaltyAreas(Relief(std::vector{Part("Ground")}));
    CheckShadowsReachTheCorners();
    EXPECT_FALSE(VoWorld::CombatPropGrow::Instance) << "the soak and the digests can't see them";

    for (const SScpSceneObjects& thing : match.Scp<SchemeSceneObjects>().m_DataList)
        if (thing.nID / 1000 == row.nID) CheckThing(thing);
    PhotographAs("Home", {length - 8, 14, width - 15}, 0);
    PhotographAs("Away", {length - 8, 14, 15}, 180);
}

// Runs the test once for each pitch ID, so a pitch added to that list is checked without a change
// here.
INSTANTIATE_TEST_SUITE_P(All, GamePitch, testing::ValuesIn(PitchIDs()));

}  // namespace
}  // namespace VoView
